namespace QV;

/// <summary>The second line of a sign.</summary>
/// <param name="Text">The text, with {0} for the remaining time.</param>
/// <param name="Until">The end of the countdown, or null.</param>
public sealed record ActivityStatus(string Text, string Color, DateTime? Until = null, ActivityStatus.Marks Mark = ActivityStatus.Marks.None)
{
    public enum Marks { None, Lock, Vip, Reward }

    public const string Open = "#bfe8dc", Closed = "#a9bcbc", Ends = "#ffd873", Starts = "#a8e0ff", Reward = "#9af0a0", VipOnly = "#d9b4ff";
}
