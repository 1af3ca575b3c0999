namespace QV;

/// <summary>The sections of the inbox.</summary>
public enum InboxSegmentedBar { Messages, Friends, Total }
