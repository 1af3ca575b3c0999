namespace QV;

public sealed partial class Analytics
{
    /// <summary>A reward of a won battle.</summary>
    /// <param name="ItemType">"currency", "catalyst" or "hero".</param>
    /// <param name="ItemAmount">For heroes, the level.</param>
    public sealed record RewardEntry(string ItemType, string ItemId, long ItemAmount);
}
