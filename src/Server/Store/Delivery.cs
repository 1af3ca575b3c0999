using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>A reward that a purchase has granted.</summary>
/// <param name="Highlight">Whether the reveal makes more of it.</param>
/// <param name="Group">The group of the loot box from which it came.</param>
internal sealed record Delivery(Reward Reward, bool Highlight, string? Group)
{
    /// <summary>Returns what the reveal shows. It finds new heroes by their id in the profile.</summary>
    public PurchaseReward AsPurchaseReward()
    {
        var shown = Reward.AsPurchaseReward();
        if (Reward.Type == LootItemType.Hero) shown.ItemId = Reward.ProfileId!;
        if (Highlight) shown.HighlightReward = true;
        if (Group is not null) shown.LootBoxGroupId = Group;
        return shown;
    }
}
