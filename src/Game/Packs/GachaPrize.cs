using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV;

/// <summary>Something that was in a pack.</summary>
/// <param name="IsBest">The best ones get a larger entrance.</param>
/// <param name="Group">The group of the loot box that it comes from. Null for packs without groups.</param>
/// <param name="EffectId">The effect with which it appears.</param>
public sealed record GachaPrize(Reward Reward, bool IsBest, LootBoxGroup? Group, string EffectId)
{
    private static Data Data => ConfigManager.Data;

    public Config.Hero? Hero => Reward.Type == LootItemType.Hero ? Data.Heroes.GetValueOrDefault(Reward.Id) : null;

    /// <summary>Whether it is the player's first hero or relic of its kind.</summary>
    public bool IsNew { get; private init; }

    /// <summary>Returns the contents of a pack that the player has received. Hidden currencies are left out.</summary>
    public static IReadOnlyList<GachaPrize> Of(GachaOffer offer, PurchasePack pack)
    {
        List<GachaPrize> prizes =
        [
            .. from reward in pack.Rewards ?? []
               where reward.ItemType != LootItemType.Currency || Data.Currencies.GetValueOrDefault(reward.ItemId) is { HideInUi: false }
               let drawer = Data.LootBoxGroups.GetValueOrDefault(reward.LootBoxGroupId ?? "")
               select new GachaPrize(AsReward(reward), reward.HighlightReward, drawer, EffectOf(offer, reward, drawer)),
        ];
        var (numbers, seen) = (prizes.CountBy(KindOf).ToDictionary(), new HashSet<(LootItemType, string)>());
        // A kind is new if all that the player owns of it comes from this pack.
        return prizes.ConvertAll(prize => prize with { IsNew = seen.Add(KindOf(prize)) && numbers[KindOf(prize)] == CountOwned(prize.Reward) });

        static (LootItemType, string) KindOf(GachaPrize prize) => (prize.Reward.Type, prize.Reward.Id);
    }

    /// <summary>Heroes in packs are named by their id in the profile.</summary>
    public static Reward AsReward(PurchaseReward reward) =>
        reward.ItemType == LootItemType.Hero && ProfileManager.Player.Heroes?.GetValueOrDefault(reward.ItemId) is { } hero
            ? new(hero.ConfigHeroId, LootItemType.Hero, hero.Level) { Amount2 = hero.AwakeningLevel, ProfileId = reward.ItemId }
            : new(reward.ItemId, reward.ItemType, reward.ItemAmount);

    /// <summary>Returns how many of a hero's or relic's kind the player has, and 0 for everything else.</summary>
    private static int CountOwned(Reward reward) => reward.Type switch
    {
        LootItemType.Hero => ProfileManager.Player.Heroes?.Values.Count(hero => hero.ConfigHeroId == reward.Id) ?? 0,
        LootItemType.Relic => ProfileManager.Player.Relics?.Values.Count(relic => relic.ConfigRelicId == reward.Id) ?? 0,
        _ => 0,
    };

    /// <summary>Packs and groups needn't name an effect, since each kind of reward has one. A reward without any is only listed.</summary>
    private static string EffectOf(GachaOffer offer, PurchaseReward reward, LootBoxGroup? group) =>
        new[] { reward.RevealFXOverride, group is null ? offer.ModernRevealFxAssetId : group.RevealFXAssetId,
            LootUtils.RevealEffectOf(AsReward(reward))?.AssetId }.FirstOrDefault(static id => !string.IsNullOrEmpty(id)) ?? "";
}
