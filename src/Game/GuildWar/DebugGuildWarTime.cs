namespace QV;

public enum DebugGuildWarTime { Current, Upcoming, Past }
