using QV.Config;
using QV.Profile;
using QV.Server;

namespace QV.Content;

/// <summary>
/// Finds what would stop stores, packs, events, campaigns and recipes from working: missing conditions, chains that lead back to
/// themselves, schedules that cut off their own phases, offers that nobody can buy, and recipes that nobody can make.
/// </summary>
internal static class EconomyCheck
{
    public static IEnumerable<string> Check(Data data, Rules rules) =>
    [
        .. Conditions(data), .. Chains(data), .. Schedules(data), .. Stores(data, rules), .. Packs(data, rules), .. Campaigns(data, rules),
        .. Vip(data), .. RecipeLists(data), .. Recipes(data, rules),
    ];

    /// <summary>The client evaluates these conditions without asking whether there are any.</summary>
    private static IEnumerable<string> Conditions(Data data) =>
        from entry in Members.Walk(data)
        where entry.Record is Store or StoreInventoryItem or CardOffer or GachaOffer or GemOffer or GemPassOffer or InboxCampaignOffer
            or InboxCampaign or CraftingRecipe && entry.Record["Gate2"] is null
        select $"{entry.Place}: it has no condition; write new() {{ NoOp = new() }} if it is always open";

    private static IEnumerable<string> Chains(Data data) =>
    [
        .. Loops(nameof(data.CardOffers), data.CardOffers, offer => offer.UnlockCardOfferId),
        .. Loops(nameof(data.GachaOffers), data.GachaOffers, offer => offer.UnlockGachaOfferId),
        .. Loops(nameof(data.LootBoxes), data.LootBoxes, box => box.PrereqLootBoxId),
        .. Loops(nameof(data.GuildWarActivities), data.GuildWarActivities, war => war.PreviousGuildWarActivityId),
        .. Loops(nameof(data.Events), data.Events, at => at.ParentEventId),
        .. BundleManager.FindEndless(data).Select(static id => $"AndroidBundles[{id}]: it depends on itself, or on bundles that do"),
    ];

    private static IEnumerable<string> Loops<T>(string table, OrderedMap<string, T> records, Func<T, string?> next) where T : class
    {
        foreach (var id in records.Keys)
        {
            var seen = new HashSet<string>();
            for (var at = id; !string.IsNullOrEmpty(at) && records.TryGetValue(at, out var record); at = next(record))
                if (!seen.Add(at))
                {
                    // Records that only lead into a loop are not part of it.
                    if (at == id) yield return $"{table}[{id}]: it depends on itself";
                    break;
                }
        }
    }

    /// <summary>
    /// Countdowns also promise the part of a phase that the next repetition cuts off. Without its recap, a leaderboard never shows the
    /// final places.
    /// </summary>
    private static IEnumerable<string> Schedules(Data data)
    {
        foreach (var (id, at) in data.Events)
        {
            DateTime[] times = [at.PreviewStartTime.ToDateTime(), at.MainStartTime.ToDateTime(), at.MainEndTime.ToDateTime(), at.RecapEndTime.ToDateTime()];
            var (phases, period) = (times[^1] - times[0], TimeSpan.FromSeconds(at.RepeatSeconds));
            if (!times.SequenceEqual(times.Order())) yield return $"Events[{id}]: a phase ends before it begins";
            else if (period > TimeSpan.Zero && phases > period) yield return $"Events[{id}]: its phases last {phases}, but it repeats after {period}";
        }
    }

    private static IEnumerable<string> Stores(Data data, Rules rules)
    {
        foreach (var (place, record) in Members.Walk(data))
        {
            if (record is GemOffer { StoreProductId: "" } or GemPassOffer { StoreProductId: "" } or LegacyStoreProductOffer { StoreProductId: "" })
                yield return $"{place}.StoreProductId: it sells nothing";
            // Products that aren't sold any more may still pay those who have bought them.
            if (record is StoreProduct { Disabled: false, IapProductId: "", BillingCurrencyId: "" }
                or (CardOffer or GachaOffer or InboxCampaignOffer or SubscriptionOffer) and IOffer { IapProductId: "", CurrencyId: "" })
                yield return $"{place}: nobody can buy it, since it has neither a currency nor a product of the platform";
            if (record is (CardOffer or GachaOffer) and IOffer { IapProductId: "", CurrencyCost: < 0 }) yield return $"{place}: it costs less than nothing";
        }
        foreach (var (id, offer) in data.SubscriptionOffers)
            if (data.IapProducts.GetValueOrDefault(offer.IapProductId) is { } product
                && rules.BillingPrices.GetValueOrDefault(product.VendorProductId) is { Days: <= 0 })
                yield return $"SubscriptionOffers[{id}]: its price needs a number of days";
        // Receipts of the platform only name this id.
        foreach (var same in data.IapProducts.GroupBy(static product => product.Value.VendorProductId))
            foreach (var (id, _) in same.Skip(1))
                yield return $"IapProducts[{id}]: who buys it gets {same.First().Key}, which has the same id at the platform";
        foreach (var (shop, items) in data.StoreInventories)
            foreach (var twice in items.GroupBy(item => (item.StoreId, item.OfferId, item.DisplayOrder)).Where(group => group.Count() > 1))
                yield return $"StoreInventories[{shop}]: {twice.Key.OfferId} stands twice in the same place";
        var settings = data.StoreSettings;
        var stores = new[]
        {
            (nameof(settings.StaminaStore), settings.StaminaStore),
            (nameof(settings.GemsStore), settings.GemsStore),
            (nameof(settings.BattleGemsStore), settings.BattleGemsStore),
        };
        foreach (var (name, id) in stores)
            if (!data.Stores.ContainsKey(id)) yield return $"StoreSettings.{name}: there is no store \"{id}\"";
        // Such an item is shown on other pages, but the server sells only what is on the shelf of its store.
        var lists = new[]
        {
            data.RelicWhereToFindCardItems, data.RelicWhereToFindGachaItems, data.CatalystWhereToFindCardItems,
            data.CatalystWhereToFindGachaItems, data.HeroWhereToFindCardItems ?? [], data.HeroWhereToFindGachaItems ?? [],
        };
        foreach (var list in lists)
            foreach (var (id, items) in list)
                foreach (var item in items)
                    if (!data.StoreInventories.Values.Any(shelf => shelf.Exists(other =>
                        other.StoreId == item.StoreId && other.OfferType == item.OfferType && other.OfferId == item.OfferId)))
                        yield return $"{id} can't be bought where it says: {item.StoreId} doesn't sell {item.OfferId}";
    }

    private static IEnumerable<string> Packs(Data data, Rules rules)
    {
        foreach (var (id, offer) in data.GachaOffers)
        {
            if ($"{offer.BannerText}" != "" && offer.BannerColorHex == "") yield return $"GachaOffers[{id}]: its banner needs a colour";
            if (!string.IsNullOrEmpty(offer.LootBoxId))
            {
                if (!rules.LootBoxes.TryGetValue(offer.LootBoxId, out var box) || box.Contents.Sum(stock => stock.Count) == 0)
                    yield return $"GachaOffers[{id}]: the loot box {offer.LootBoxId} is empty";
                if (offer.TotalLootBoxDraws <= 0) yield return $"GachaOffers[{id}]: it draws nothing";
                continue;
            }
            if (offer.GachaPackIds.Count == 0 || offer.GachaPackIds.Count != offer.GachaPackSpins.Count || offer.GachaPackSpins.Sum() <= 0)
                yield return $"GachaOffers[{id}]: each pack needs a number of spins";
            foreach (var pack in offer.GachaPackIds)
                if (!rules.LootTables.TryGetValue(pack, out var table) || table.Entries.Sum(entry => entry.Weight) <= 0)
                    yield return $"GachaOffers[{id}]: the pack {pack} is empty";
        }
        foreach (var id in data.Crates.Keys)
            if (rules.Crates.GetValueOrDefault(id) <= 0 || !rules.LootTables.ContainsKey(id)) yield return $"Crates[{id}]: it is empty";
        foreach (var (id, table) in rules.LootTables)
            if (table.Entries.Exists(entry => entry.Weight < 0)) yield return $"LootTables[{id}]: a weight is negative";
    }

    private static IEnumerable<string> Campaigns(Data data, Rules rules)
    {
        foreach (var (id, campaign) in data.InboxCampaigns)
        {
            if (campaign.TotalClaims == 0) yield return $"InboxCampaigns[{id}]: it is over before it begins; set TotalClaims, or -1 for an endless one";
            if (!rules.CampaignSteps.TryGetValue(id, out var steps) || steps.Count == 0 || steps.Count < campaign.TotalClaims)
                yield return $"InboxCampaigns[{id}]: there is no reward for each claim";
        }
    }

    private static IEnumerable<string> Vip(Data data)
    {
        var (settings, curve) = (data.VipSettings, data.VipLevelCurve);
        if (curve.Zip(curve.Skip(1)).Any(pair => pair.Second.Xp <= pair.First.Xp))
            yield return "VipLevelCurve: each level needs more experience than the one before";
        if (settings.HideVipUI) yield break;
        if (curve.Count == 0 || data.VipBenefitDisplays.Count < curve.Count) yield return "VipBenefitDisplays: each level needs a row";
        if (!data.Currencies.ContainsKey(settings.VipXpCurrencyId)) yield return $"VipSettings: there is no currency \"{settings.VipXpCurrencyId}\"";
        var prefabs = new[]
        {
            settings.VipActivePrefabId, settings.VipNonActivePrefabId, settings.VipExclusiveModalPrefab, settings.VipLevelUpModalPrefab,
            settings.VipActivatedModalPrefab, settings.VipTrialModalPrefab, settings.InboxActivatePrefab, settings.InboxLapsedPrefab,
        };
        foreach (var id in prefabs)
            if (!data.VipPrefabs.ContainsKey(id)) yield return $"VipSettings: there is no \"{id}\" in VipPrefabs";
    }

    private static IEnumerable<string> RecipeLists(Data data) =>
        from entry in data.CraftingRecipes
        let recipe = entry.Value
        where recipe.IngredientTypes.Count != recipe.IngredientIds.Count || recipe.IngredientAmounts.Count != recipe.IngredientIds.Count
            || recipe.HighlightedTypes.Count != recipe.HighlightedIds.Count || recipe.HighlightedAmounts.Count != recipe.HighlightedIds.Count
        select $"CraftingRecipes[{entry.Key}]: each ingredient and each result needs a type, an id and an amount";

    /// <summary>Collects what players can get, and adds the results of all recipes that this allows, until nothing more is added.</summary>
    private static IEnumerable<string> Recipes(Data data, Rules rules)
    {
        var found = Sold(data).Concat(Paid(rules)).Select(item => (item.Type, item.Id))
            .Concat(rules.NewPlayer.Heroes?.Values.Select(hero => (LootItemType.Hero, hero.ConfigHeroId)) ?? []).ToHashSet();
        var left = data.CraftingRecipes.Where(recipe => recipe.Key != data.CraftingRecipeSettings?.FakeCraftingRecipe).ToList();
        for (var count = -1; count != left.Count;)
        {
            count = left.Count;
            foreach (var makeable in left.Where(recipe => Missing(recipe.Key, recipe.Value) is null).ToList())
            {
                var recipe = makeable.Value;
                found.UnionWith(recipe.HighlightedTypes.Zip(recipe.HighlightedIds));
                if (!string.IsNullOrEmpty(recipe.PrimaryResultId)) found.Add((recipe.PrimaryType, recipe.PrimaryResultId));
                left.Remove(makeable);
            }
        }
        return left.Select(recipe => $"CraftingRecipes[{recipe.Key}]: nobody can make it, since there is no way to get {Missing(recipe.Key, recipe.Value)}");

        string? Missing(string id, CraftingRecipe recipe) => recipe.IngredientTypes.Zip(recipe.IngredientIds)
            .FirstOrDefault(item => !found.Contains(item) && data.CraftingRecipeAlternatives.GetValueOrDefault(id)?.Exists(other =>
                other.IngredientId == item.Second && other.AlternativeIds.Exists(each => found.Contains((item.First, each)))) != true).Second;
    }

    /// <summary>Returns what the configuration sells or pays.</summary>
    private static IEnumerable<(string Place, LootItemType Type, string Id)> Sold(Data data) =>
    [
        .. data.CardOffers.Select(offer => ($"CardOffers[{offer.Key}]", offer.Value.ProductType, offer.Value.ProductId)),
        .. data.StoreProducts.Select(product => ($"StoreProducts[{product.Key}]", product.Value.ItemType, product.Value.ItemId)),
        .. Members.Walk(data).Where(static entry => entry.Record is ILeaderboardReward)
            .Select(static entry => (entry.Place, ((ILeaderboardReward)entry.Record).RewardType, ((ILeaderboardReward)entry.Record).RewardId)),
        .. data.Quests.SelectMany(quest => quest.Value.ItemTypes.Zip(quest.Value.ItemIds).Select(item => ($"Quests[{quest.Key}]", item.First, item.Second))),
    ];

    /// <summary>Returns the rewards that only the server knows.</summary>
    private static IEnumerable<(string Place, LootItemType Type, string Id)> Paid(Rules rules) =>
        Members.Walk(rules).Where(entry => entry.Record is Reward).Select(entry => (entry.Place, ((Reward)entry.Record).Type, ((Reward)entry.Record).Id));
}
