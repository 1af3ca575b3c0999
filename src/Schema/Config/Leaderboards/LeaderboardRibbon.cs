namespace QV.Config;

public partial class LeaderboardRibbon : ILeaderboardRibbon;
