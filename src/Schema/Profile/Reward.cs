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
    /// Creates a reward from an entry of the configuration. Levels of heroes and relics count from 1 in the
    /// configuration, and from 0 in rewards.
    /// </summary>
    public static Reward FromConfig(LootItemType type, string id, long amount) =>
        new(id, type, type is LootItemType.Hero or LootItemType.Relic ? amount - 1 : amount);

    /// <summary>Adds to the amount. Does nothing for heroes, relics and skins, whose amount has another meaning.</summary>
    public void AddToAmount(long amount) => Amount += IsCounted ? amount : 0;

    /// <summary>Returns the hero for display. Always returns the same instance.</summary>
    public Hero? GetHero(Data data) => Type == LootItemType.Hero ? _hero ??= Hero.TempHero(data, Id, xp: 0, (int)Amount, (int)Amount2, skin: null) : null;

    /// <summary>Returns the relic for display. Always returns the same instance.</summary>
    public Relic? GetRelic(Data data) => Type == LootItemType.Relic ? _relic ??= Relic.TempRelic(data, Id, xp: 0, (int)Amount) : null;

    public Reward Copy() => new(Id, Type, Amount) { Amount2 = Amount2 };

    public PurchaseReward AsPurchaseReward() => new(Type, Id, (int)Amount);
}
