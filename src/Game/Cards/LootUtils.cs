using QV.Config;
using QV.Profile;

namespace QV;

public static class LootUtils
{
    /// <summary>
    /// Merges rewards of the same item. Heroes and relics are not merged. The given rewards are not modified.
    /// </summary>
    /// <param name="itemTypes">The order of the types when sorting; other types come last.</param>
    public static List<Reward> CoalesceRewards(IEnumerable<Reward>? rewards, bool sortByType, List<LootItemType>? itemTypes)
    {
        var merged = new List<Reward>();
        foreach (var reward in rewards ?? [])
        {
            var same = reward.Type is LootItemType.Hero or LootItemType.Relic ? null : merged.Find(other => (other.Type, other.Id) == (reward.Type, reward.Id));
            if (same is null) merged.Add(reward.Copy());
            else same.AddToAmount(reward.Amount);
        }
        return sortByType ? [.. merged.OrderBy(reward => itemTypes?.IndexOf(reward.Type) is >= 0 and var place ? place : int.MaxValue)] : merged;
    }

    /// <summary>Returns a small card, for rows of rewards. Heroes and relics show fewer details.</summary>
    /// <returns>Null for types without a card.</returns>
    public static ItemCard? SmallCardForReward(Reward reward, bool track = true)
    {
        var (data, cards) = (ConfigManager.Data, ChromeManager.Instance.Cards);
        if (HeroOf(reward) is { } hero) return cards.MediumCardForHero(hero, track: track);
        if (reward.GetRelic(data) is { } relic) return cards.MediumCardForRelic(relic, track: track);
        return CardForReward(reward, track: track);
    }

    /// <summary>Returns the card that presents a reward to the player, for places where its name and rarity don't matter.</summary>
    /// <returns>Null for types without a card.</returns>
    public static ItemCard? PresentationCardForReward(Reward reward, bool track = true)
    {
        if (!HasCard(reward.Type)) return null;
        return RewardCard.HasOwnCard(reward.Type) ? CardForReward(reward, track: track) : PlainCard(reward, track);
    }

    private static RewardCard PlainCard(Reward reward, bool track)
    {
        var card = ChromeManager.Instance.Cards.MakeCard<RewardCard>(track);
        card.Setup(reward);
        return card;
    }

    /// <summary>Returns a card for an entry of the configuration, which counts the levels of heroes and relics from 1.</summary>
    /// <returns>Null for types without a card.</returns>
    public static ItemCard? CardForLootItem(LootItemType type, string id, long amount, bool scrim = false, bool track = true) =>
        CardForReward(Reward.FromConfig(type, id, amount), scrim, track);

    /// <summary>Whether there is a card for that type. The server may know more types than this version.</summary>
    public static bool HasCard(LootItemType type) => type != LootItemType.Nothing && Enum.IsDefined(type);

    /// <summary>Whether there is a card for the reward. A release that has arrived since the player won it may lack the item.</summary>
    public static bool HasCard(Reward reward) => ItemOf(reward) is not null;

    /// <summary>
    /// Returns a card of the type that fits the reward, or a plain one if a new release lacks the item. The caller has to return it to its pool.
    /// </summary>
    /// <returns>Null for types without a card.</returns>
    public static ItemCard? CardForReward(Reward reward, bool scrim = false, bool track = true)
    {
        if (HasCard(reward.Type) && !HasCard(reward)) return PlainCard(reward, track);
        var (data, cards) = (ConfigManager.Data, ChromeManager.Instance.Cards);
        var (id, amount) = (reward.Id, reward.Amount);
        return reward.Type switch
        {
            LootItemType.Hero => cards.CardForHero(HeroOf(reward)!, scrim, track),
            LootItemType.Relic => cards.CardForRelic(reward.GetRelic(data)!, scrim, track),
            LootItemType.Catalyst => cards.CardForCatalyst(data.Catalysts[id], amount, 0, scrim, track),
            LootItemType.Currency => cards.CardForCurrency(data.Currencies[id], amount, scrim, track),
            LootItemType.Gift => cards.CardForGift(data.Gifts[id], amount, isReceived: false, scrim, track),
            LootItemType.Scroll => cards.CardForScroll(data.Scrolls[id], amount, scrim, track),
            LootItemType.Crate => cards.CardForCrate(data.Crates[id], amount, scrim, track),
            LootItemType.InboxCampaign => cards.CardForInboxCampaign(data.InboxCampaigns[id], amount, scrim, track),
            LootItemType.Skin => cards.CardForSkin(data.Skins[id], scrim, track),
            _ => null,
        };
    }

    /// <summary>Returns the player's own hero if the reward names one, with its level and skin; otherwise a sample.</summary>
    private static Profile.Hero? HeroOf(Reward reward) => reward.Type != LootItemType.Hero ? null
        : ProfileManager.Player?.Heroes?.GetValueOrDefault(reward.ProfileId ?? "") ?? reward.GetHero(ConfigManager.Data);

    /// <summary>Marks the card of a hero that the player has received if it can awaken another one.</summary>
    public static void MarkCopy(ItemCard card, Reward reward)
    {
        if (HeroOf(reward) is not { } hero) return;
        var heroes = ProfileManager.Player?.Heroes?.Values ?? [];
        // Some rewards don't name the new hero.
        var copy = hero.HeroId == reward.ProfileId ? hero
            : heroes.Where(owned => owned.ConfigHeroId == hero.ConfigHeroId).MaxBy(static owned => owned.Acquired);
        card.ShowOverlay("copy", "cards/forAwakening", isShown: copy is not null
            && heroes.Any(other => other.AwakeningLevel < other.ConfigHero.AwakeningMaxLevel && other.IsAwakenedBy(copy)));
    }

    /// <summary>Returns the page of what the reward brings, or null if it has none.</summary>
    public static SceneModel? DetailsOf(Reward reward) => DetailsOf(KeyOf(reward));

    /// <summary>Returns the text form of a reward, which a <see cref="GenericCardSmall"/> shows.</summary>
    public static string KeyOf(Reward reward) =>
        CardUtil.KeyForLoot(reward.Type, reward.Id, reward.Amount + (reward.Type is LootItemType.Hero or LootItemType.Relic ? 1 : 0), (int)reward.Amount2);

    /// <param name="genericCardId">See <see cref="GenericCardId"/>.</param>
    public static SceneModel? DetailsOf(string genericCardId)
    {
        var details = CardUtil.DetailsOf(genericCardId);
        if (details is SkinDetailsModel skin) skin.ContextType = SkinDetailsModel.SkinContext.Reward;
        return details;
    }

    /// <summary>Makes a card open the page of its item, if it has one. The others can't be pressed.</summary>
    /// <param name="open">By default, the page opens above the current screen, without its modals.</param>
    public static void SetupDetails(ItemCard card, Reward reward, Action<SceneModel>? open = null)
    {
        var details = DetailsOf(reward);
        card.Button.Enabled = details is not null;
        if (details is not null) card.Button.Setup(_ => (open ?? CardUtil.Open)(details));
    }

    /// <summary>Plays the sound of a reward that arrives. Gold and gems have theirs in the bar at the top.</summary>
    public static void PlayArrival(LootItemType type, string id)
    {
        var settings = ConfigManager.Data.Settings;
        if (type != LootItemType.Currency || (id != settings.GoldCurrencyId && id != settings.HardCurrencyId))
            AudioManager.Instance.PlayInterface(InterfaceSound.Reward);
    }

    /// <summary>Returns the effect with which packs reveal the reward.</summary>
    public static Asset? RevealEffectOf(Reward reward) =>
        ConfigManager.Data.Assets.GetValueOrDefault(ItemOf(reward)?[nameof(Config.Currency.GachaRevealFXAssetId)] as string ?? "");

    private static Wire.Record? ItemOf(Reward reward)
    {
        var (data, id) = (ConfigManager.Data, reward.Id);
        return reward.Type switch
        {
            LootItemType.Hero => data.Heroes.GetValueOrDefault(id),
            LootItemType.Relic => data.Relics.GetValueOrDefault(id),
            LootItemType.Scroll => data.Scrolls.GetValueOrDefault(id),
            LootItemType.Skin => data.Skins.GetValueOrDefault(id),
            LootItemType.Catalyst => data.Catalysts.GetValueOrDefault(id),
            LootItemType.Currency => data.Currencies.GetValueOrDefault(id),
            LootItemType.Gift => data.Gifts.GetValueOrDefault(id),
            LootItemType.Crate => data.Crates.GetValueOrDefault(id),
            LootItemType.InboxCampaign => data.InboxCampaigns.GetValueOrDefault(id),
            _ => null,
        };
    }

    /// <summary>Returns the name of what the reward brings, or its id if this configuration lacks it.</summary>
    public static string NameOf(Reward reward)
    {
        var (data, id) = (ConfigManager.Data, reward.Id);
        string? name = reward.Type switch
        {
            LootItemType.Hero => data.Heroes.GetValueOrDefault(id)?.Display,
            LootItemType.Relic => data.Relics.GetValueOrDefault(id)?.Display,
            LootItemType.Catalyst => data.Catalysts.GetValueOrDefault(id)?.Display,
            LootItemType.Currency => data.Currencies.GetValueOrDefault(id)?.Display,
            LootItemType.Gift => data.Gifts.GetValueOrDefault(id)?.Display,
            LootItemType.Scroll => data.Scrolls.GetValueOrDefault(id)?.Display,
            LootItemType.Crate => data.Crates.GetValueOrDefault(id)?.Display,
            LootItemType.InboxCampaign => data.InboxCampaigns.GetValueOrDefault(id)?.Display,
            LootItemType.Skin => data.Skins.GetValueOrDefault(id)?.Display,
            _ => null,
        };
        return name ?? id;
    }
}
