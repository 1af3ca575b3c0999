using QV.Config;
using QV.Protocol;

namespace QV.Profile;

public partial class Reward
{
    private bool IsCounted =>
        Type is LootItemType.Catalyst or LootItemType.Currency or LootItemType.Gift or LootItemType.Scroll or LootItemType.Crate
            or LootItemType.InboxCampaign;

    /// <summary>Changes nothing for heroes, relics and skins: their amount is no count.</summary>
    public void AddToAmount(long amount) => Amount += IsCounted ? amount : 0;

    public Reward Copy() => new(Id, Type, Amount) { Amount2 = Amount2 };

    public PurchaseReward AsPurchaseReward() => new(Type, Id, (int)Amount);
}
