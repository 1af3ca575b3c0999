namespace QV;

/// <summary>The second line of a sign.</summary>
/// <param name="Text">With {0} for the time that is left.</param>
/// <param name="Until">Null where nothing counts down.</param>
public sealed record ActivityStatus(string Text, string Color, DateTime? Until = null, ActivityStatus.Marks Mark = ActivityStatus.Marks.None)
{
    public enum Marks { None, Lock, Vip, Reward }

    public const string Open = "#bfe8dc", Closed = "#a9bcbc", Ends = "#ffd873", Starts = "#a8e0ff", Reward = "#9af0a0", VipOnly = "#d9b4ff";
}
