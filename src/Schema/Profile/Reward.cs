using QV.Config;
using QV.Protocol;

namespace QV.Profile;

public partial class Reward
{
    private Hero? _hero;
    private Relic? _relic;

    private bool IsCounted =>
        Type is LootItemType.Catalyst or LootItemType.Currency or LootItemType.Gift or LootItemType.Scroll or LootItemType.Crate
            or LootItemType.InboxCampaign;

    /// <summary>
    /// Makes a reward of what a record of the configuration lists. There the levels of heroes and relics count from 1, and in
    /// rewards from 0.
    /// </summary>
    public static Reward FromConfig(LootItemType type, string id, long amount) =>
        new(id, type, type is LootItemType.Hero or LootItemType.Relic ? amount - 1 : amount);

    /// <summary>Changes nothing for heroes, relics and skins: their amount is no count.</summary>
    public void AddToAmount(long amount) => Amount += IsCounted ? amount : 0;

    /// <summary>To be shown; it stays the same one.</summary>
    public Hero? GetHero(Data data) => Type == LootItemType.Hero ? _hero ??= Hero.TempHero(data, Id, xp: 0, (int)Amount, (int)Amount2, skin: null) : null;

    /// <summary>To be shown; it stays the same one.</summary>
    public Relic? GetRelic(Data data) => Type == LootItemType.Relic ? _relic ??= Relic.TempRelic(data, Id, xp: 0, (int)Amount) : null;

    public Reward Copy() => new(Id, Type, Amount) { Amount2 = Amount2 };

    public PurchaseReward AsPurchaseReward() => new(Type, Id, (int)Amount);
}
