using QV.Config;
using QV.Profile;
using QV.Server;
using Loot = QV.Config.LootItemType;

namespace QV.Content;

/// <summary>The materials for crafting, the recipes for them and for relics, and what can be found in which region.</summary>
public sealed partial class Treasures : Chapter
{
    private const string Silk = "thread_silk", Glue = "glue_pot", Glass = "glass_clear", Opal = "glass_opal";
    public const string GoldThread = "thread_gold", OldCrate = "old_crate", QueensTrunk = "queens_trunk";

    private const string Panel = "templates/items/recipe", AllPanel = "templates/items/workshop", PackRow = "templates/items/pack", Nothing = "no_recipe", Haberdasher = "haberdasher", PropCrate = "prop_crate";

    private const int MaterialPercent = 25, ScrollPercent = 8, RelicPercent = 12, ShardPercent = 35;

    /// <summary>What all missions of a region drop, and what only its boss has.</summary>
    private static readonly (string Region, string Material, string? Scroll, string[] Relics, string Skin)[] Finds =
    [
        ("moonlit_meadow", Silk, null, ["clockwork_mouse", "glass_marble"], "r2_fire_warden_meadow"),
        ("ember_bazaar", Glue, null, ["bent_spoon", "brave_pawn"], "r2_fire_warden_frost"),
        ("tide_pool", Glass, null, ["snow_globe", "three_cups"], "r4_water_tamer_coral"),
        ("thorn_garden", Silk, "scroll_health", ["needle_sword", "spinning_top", "pinball_table"], "r1_earth_nomad_autumn"),
        ("attic_of_stars", Glass, "scroll_crown", ["brass_key", "trump_card"], "r1_dark_moth_luna"),
        ("grand_theatre", Glue, "scroll_mask", ["velvet_ticket", "last_domino"], "r4_dark_herald_ember"),
    ];

    public override void Write()
    {
        AssetOf(Panel);
        AssetOf(AllPanel);
        AssetOf(PackRow);
        Data.CraftingRecipeSettings = new(Nothing);
        Data.CraftingRecipes[Nothing] = Recipe("", "", [(Loot.Currency, Currencies.Gold, 1)], (Loot.Currency, Currencies.Gold, 1));
        Data.CraftingRecipes[Nothing].Gate2 = new() { Operator = new(GateOp.OR, []) };
        Data.Templates[Nothing] = [];

        Material(Silk, "Silk Thread", stars: 2, "Spun by moths with a steady hand.");
        Material(Glue, "Glue Pot", stars: 2, "Whatever breaks in the second act is whole in the third.");
        Material(Glass, "Clear Glass", stars: 2, "So clear that it is mostly known by its edges.");
        Material(GoldThread, "Golden Thread", stars: 4, "Holds anything together, even a bad third act.");
        Material(Opal, "Opal Glass", stars: 4, "Remembers every lamp that ever shone through it.");

        Crate(PropCrate, "Box of Props", "Somebody has packed in a hurry.", stars: 2, draws: 3,
            new(30, new(Silk, Loot.Catalyst, 2)), new(30, new(Glass, Loot.Catalyst, 2)), new(20, new("scroll_health", Loot.Scroll, 1)), new(10, new(Currencies.Dust, Loot.Currency, 2)),
            new(5, new("paper_boat", Loot.Relic, 0)), new(5, new("walnut_bed", Loot.Relic, 0)));
        Crate(OldCrate, "Crate of Old Props", "Somebody has packed in a hurry.", stars: 1, draws: 2,
            new(40, new(Glue, Loot.Catalyst, 1)), new(30, new(Silk, Loot.Catalyst, 1)), new(30, new(Currencies.Gold, Loot.Currency, 800)));
        Crate(QueensTrunk, "The Moth Queen's Trunk", "She packed it herself. Something in there is still humming.", stars: 5, draws: 3,
            new(30, new("paint_dark", Loot.Catalyst, 4)), new(30, new(Currencies.Gold, Loot.Currency, 4_000)), new(20, new(Currencies.Masks, Loot.Currency, 40)), new(15, new(Opal, Loot.Catalyst, 1)), new(5, new("moth_wing_fan", Loot.Relic, 0)));

        WriteOrders();
        Data.StoreInventories[Haberdasher] = [];
        Data.Stores[Haberdasher] = Members.Complete(new Store { StoreId = Haberdasher, Display = Text("The Haberdasher"), CurrencyIds = [Currencies.Dust, Currencies.Honor], RestockTimerMinutes = 24 * 60, Gate2 = new() { NoOp = new() } });
        Data.WhereToFindSettings = Members.Complete(new WhereToFindSettings { WhereToFindStore = Haberdasher });
        Sell(Silk, "Silk Thread x5", Loot.Catalyst, 5, Currencies.Gold, 2_000, limit: 3);
        Sell(Glue, "Glue Pot x3", Loot.Catalyst, 3, Currencies.Gold, 2_000, limit: 3);
        Sell(Glass, "Clear Glass x5", Loot.Catalyst, 5, Currencies.Gold, 2_000, limit: 3);
        Sell(GoldThread, "Golden Thread", Loot.Catalyst, 1, Currencies.Gems, 15, limit: 2);
        Sell(Opal, "Opal Glass", Loot.Catalyst, 1, Currencies.Gems, 15, limit: 2);
        Sell("shard_r2_fire_warden_frost", "Frost Wick Shard", Loot.Catalyst, 1, Currencies.Dust, 4, limit: 5);
        Sell("shard_r2_fire_warden_dusk", "Dusk Wick Shard", Loot.Catalyst, 1, Currencies.Dust, 4, limit: 5);
        Sell("shard_r2_fire_warden_honey", "Honey Wick Shard", Loot.Catalyst, 1, Currencies.Gold, 3_000, limit: 2);
        Sell("shard_r4_dark_herald_ember", "Ember Quill Shard", Loot.Catalyst, 1, Currencies.Dust, 6, limit: 5);
        // For players who own these costumes. Thread can't be sold, and relics rebuilt with it sell for less than the work costs.
        Sell(GoldThread, "Golden Thread", Loot.Catalyst, 1, Currencies.Dust, 5, limit: 3, offer: "haberdasher_dusty_thread");
        Sell("moth_wing_fan", "Moth Wing Fan", Loot.Relic, 1, Currencies.Gold, 9_000, limit: 1);
        Sell("star_lantern", "Star Lantern", Loot.Relic, 1, Currencies.Gold, 9_000, limit: 1);
        // Raids and guild wars pay honour, and these relics are made for them.
        Sell("thunder_sheet", "Thunder Sheet", Loot.Relic, 1, Currencies.Honor, 120, limit: 1);
        Sell("white_glove", "White Glove", Loot.Relic, 1, Currencies.Honor, 120, limit: 1);
        Sell("trapdoor", "Trapdoor", Loot.Relic, 1, Currencies.Honor, 120, limit: 1);
        Sell("cork_cannon", "Cork Cannon", Loot.Relic, 1, Currencies.Honor, 400, limit: 1);
        Sell("safety_curtain", "Safety Curtain", Loot.Relic, 1, Currencies.Honor, 400, limit: 1);
    }

    /// <summary>Runs after the chapters that add paints, relics, missions and shops.</summary>
    public override void Revise()
    {
        Make(GoldThread, "Spin Golden Thread", (Loot.Catalyst, Silk, 5), (Loot.Catalyst, Glue, 2), (Loot.Currency, Currencies.Gold, 500));
        Make(Opal, "Melt Opal Glass", (Loot.Catalyst, Glass, 5), (Loot.Catalyst, Glue, 2), (Loot.Currency, Currencies.Gold, 500));
        string[] paints = ["paint_fire", "paint_earth", "paint_water", "paint_light", "paint_dark"];
        for (var i = 0; i < paints.Length; i++) Make(paints[i], $"Mix {Data.Catalysts[paints[i]].Display}", (Loot.Catalyst, paints[(i + 1) % paints.Length], 2), (Loot.Currency, Currencies.Gold, 200));

        Data.CraftingRecipes[PropCrate] = Recipe("Pack a Box of Props", "It is heavier than it looks.", [(Loot.Catalyst, Glue, 2), (Loot.Currency, Currencies.Gold, 4_000)], (Loot.Crate, PropCrate, 1));

        // The page of a material shows what is made of it.
        var (spin, melt) = (PrefabOf($"make_{GoldThread}"), PrefabOf($"make_{Opal}"));
        (Data.Catalysts[Silk].CatalystTemplatePrefabIds, Data.Catalysts[Glass].CatalystTemplatePrefabIds) = ([spin], [melt]);
        Data.Catalysts[Glue].CatalystTemplatePrefabIds = [spin, melt, PrefabOf(PropCrate), Workshop("workshop_materials", "Busy hands", "One thread, one glass.", [spin, melt])];
        Data.Catalysts[GoldThread].CatalystTemplatePrefabIds = Data.Catalysts[Opal].CatalystTemplatePrefabIds = [PrefabOf(Strings)];

        foreach (var affinity in Currencies.Cordials) FillBottle(Currencies.PotionOf(affinity), Currencies.LargePotionOf(affinity));

        Rebuild("star_lantern", "jack_in_the_box", GoldThread);
        Rebuild("moth_wing_fan", "puppet_cross", GoldThread);
        Rebuild("opera_glasses", "paper_moon", Opal);
        Rebuild("button_shield", "mended_mask", Opal);
        Rebuild("music_box", "thimble_crown", GoldThread);
        Rebuild("clockwork_mouse", "music_box", GoldThread);
        Rebuild("bent_spoon", "needle_sword", GoldThread);
        Rebuild("glass_marble", "snow_globe", Opal);
        Rebuild("paper_boat", "paper_moon", Opal);
        Rebuild("walnut_bed", "velvet_ticket", GoldThread);

        AddRevealEffects();
        foreach (var (region, material, scroll, relics, skin) in Finds) Hide(region, material, scroll, relics, $"shard_{skin}");
        FindOffers();
        var missions = Campaign.MissionsInOrder(Data).Select(static mission => mission.MissionId).ToList();
        foreach (var catalyst in Data.Catalysts.Keys)
            Data.CatalystMissionIdsLookup[catalyst] = new(catalyst, [.. missions.Where(id => Rules.Missions.GetValueOrDefault(id)?.Drops.Exists(drop => drop.Reward.Type == Loot.Catalyst && drop.Reward.Id == catalyst) == true)]);
    }

    /// <summary>Adds an offer, which the page of the item shows too.</summary>
    /// <param name="offer">The offer's id. Only needed for a second offer of the same item.</param>
    private void Sell(string id, string name, Loot type, int amount, string currency, int cost, int limit, string offer = "")
    {
        if (offer == "") offer = $"haberdasher_{id}";
        Data.CardOffers[offer] = Members.Complete(new CardOffer
        {
            CardOfferId = offer, Name = Text(name), BadgeType = BadgeType.Nothing, CurrencyId = currency, CurrencyCost = cost, MaxInventory = limit,
            ProductType = type, ProductId = id, ProductAmount = amount, DisplayPrePurchaseDialog = currency == Currencies.Gems, DisplayRewardsReceived = true, Gate2 = new() { NoOp = new() },
        });
        Data.StoreInventories[Haberdasher].Add(Members.Complete(new StoreInventoryItem { StoreId = Haberdasher, OfferType = OfferType.Card, OfferId = offer, DisplayOrder = Data.StoreInventories[Haberdasher].Count, Gate2 = new() { NoOp = new() } }));
    }

    /// <summary>Lets rewards that have no effect of their own glitter when they come out of a pack. Heroes need their own.</summary>
    private void AddRevealEffects()
    {
        const string Effect = nameof(Config.Currency.GachaRevealFXAssetId);
        var glint = AssetOf("templates/reveals/glint");
        foreach (var (_, record) in Members.Walk(Data))
            if (record is not Config.Hero && record.Shape.IndexOf(Effect) >= 0 && record[Effect] is null or "") record[Effect] = glint;
    }

    /// <summary>Lists the offers of all stores by what they sell.</summary>
    private void FindOffers()
    {
        foreach (var item in Data.StoreInventories.Values.SelectMany(static shelf => shelf).Where(item => !Data.Stores[item.StoreId].ExcludeFromWhereToFind))
        {
            var rewards = item.OfferType switch
            {
                // The check reports stores that sell unknown offers.
                OfferType.Card when Data.CardOffers.GetValueOrDefault(item.OfferId) is { } card => [(card.ProductType, card.ProductId)],
                OfferType.Gacha when Data.GachaOffers.GetValueOrDefault(item.OfferId) is { } pack =>
                    ContentsOf(pack).Select(static reward => (reward.Type, reward.Id)).Distinct().ToArray(),
                _ => Array.Empty<(Loot, string)>(),
            };
            foreach (var (type, id) in rewards)
            {
                var places = (type, item.OfferType) switch
                {
                    (Loot.Catalyst, OfferType.Card) => Data.CatalystWhereToFindCardItems,
                    (Loot.Catalyst, _) => Data.CatalystWhereToFindGachaItems,
                    (Loot.Relic, OfferType.Card) => Data.RelicWhereToFindCardItems,
                    (Loot.Relic, _) => Data.RelicWhereToFindGachaItems,
                    (Loot.Hero, OfferType.Card) => Data.HeroWhereToFindCardItems ??= [],
                    (Loot.Hero, _) => Data.HeroWhereToFindGachaItems ??= [],
                    _ => null,
                };
                if (places is null) continue;
                if (!places.TryGetValue(id, out var list)) places[id] = list = [];
                // The tiles of shops are too large for these pages.
                list.Add(Members.Complete(new StoreInventoryItem
                {
                    StoreId = item.StoreId, OfferType = item.OfferType, OfferId = item.OfferId, DisplayOrder = item.DisplayOrder, Display = item.Display, Gate2 = item.Gate2,
                    AssetId = item.OfferType == OfferType.Gacha ? PackRow : "",
                }));
            }
        }
    }

    private IEnumerable<Reward> ContentsOf(GachaOffer offer) => string.IsNullOrEmpty(offer.LootBoxId)
        ? offer.GachaPackIds.SelectMany(id => Rules.LootTables[id].Entries).Select(static entry => entry.Reward)
        : Rules.LootBoxes[offer.LootBoxId].Contents.Select(static stock => stock.Reward);

    /// <summary>Adds a box with random contents, which opens as soon as the player has it.</summary>
    private void Crate(string id, string name, string message, int stars, int draws, params LootEntry[] contents)
    {
        Data.Crates[id] = Members.Complete(new Crate
        {
            CrateID = id, Display = Text(name), IconAssetId = AssetOf($"pictures/icons/items/crates/crate_{stars}_closed"), DisplayOrder = Data.Crates.Count, RarityId = stars, RedeemMessage = Text(message), RedeemFXAssetId = AssetOf($"templates/reveals/crate_{stars}"),
        });
        (Rules.LootTables[id], Rules.Crates[id]) = (new([.. contents]), draws);
    }

    private void Material(string id, string name, int stars, string details) => Data.Catalysts[id] = Members.Complete(new Catalyst
    {
        CatalystId = id, Display = Text(name), Details = Text(details), IconAssetId = AssetOf($"pictures/icons/items/catalysts/{id}"), DisplayOrder = Data.Catalysts.Count, RarityId = stars,
    });

    /// <summary>Adds the recipe for a catalyst, which its page shows.</summary>
    private void Make(string catalystId, string name, params (Loot, string, int)[] ingredients)
    {
        var (catalyst, recipe) = (Data.Catalysts[catalystId], $"make_{catalystId}");
        Data.CraftingRecipes[recipe] = Recipe(name, $"{catalyst.Display}", ingredients, (Loot.Catalyst, catalystId, 1));
        (catalyst.CraftingRecipeId, catalyst.CraftAssetId, catalyst.CraftTemplateIds) = (recipe, Panel, [PanelOf(recipe)]);
        catalyst.CraftTemplatePrefetch = null;
    }

    /// <summary>Adds a recipe that players repeat many times in a row, so it shows no message.</summary>
    private void FillBottle(string small, string large)
    {
        var name = $"{Data.Currencies[large].Display}";
        var recipe = Data.CraftingRecipes[FillingOf(large)] = Recipe(name, name, [(Loot.Currency, small, Currencies.SmallInLarge)], (Loot.Currency, large, 1));
        recipe.Popup = CraftingRecipePopup.NoPopup;
        PrefabOf(FillingOf(large));
    }

    /// <summary>Returns the recipe for a large potion, and the panel that shows it.</summary>
    public static string FillingOf(string largePotion) => $"fill_{largePotion}";

    /// <summary>Adds a recipe that makes a relic another one, which keeps its level. The relic's page shows it.</summary>
    private void Rebuild(string relicId, string resultId, string material)
    {
        var (relic, result, id) = (Data.Relics[relicId], Data.Relics[resultId], $"rebuild_{relicId}");
        var recipe = Data.CraftingRecipes[id] = Recipe($"Rebuild as {result.Display}", $"{result.Display}", [(Loot.Relic, relicId, 1), (Loot.Catalyst, material, result.RarityId), (Loot.Currency, Currencies.Gold, 1_000 * result.RarityId)], (Loot.Relic, resultId, 1));
        (recipe.PrimaryType, recipe.PrimaryIngredientId, recipe.PrimaryResultId) = (Loot.Relic, relicId, resultId);
        (relic.RelicTemplatePrefabIds, relic.DetailsFooterText) = ([PrefabOf(id)], Text("Workshop"));
    }

    /// <summary>Adds a panel with a button that makes each of these recipes once.</summary>
    private string Workshop(string id, string title, string text, string[] recipes)
    {
        AddTemplate(id, ("title", title), ("text", text), ("recipes", string.Join(',', recipes)));
        Data.TemplatePrefabs[id] = Members.Complete(new TemplatePrefab { AssetId = AllPanel, TemplateIds = [id] });
        return id;
    }

    /// <summary>Adds a panel with a recipe.</summary>
    private string PrefabOf(string recipe)
    {
        Data.TemplatePrefabs.TryAdd(recipe, Members.Complete(new TemplatePrefab { AssetId = Panel, TemplateIds = [PanelOf(recipe)] }));
        return recipe;
    }

    private string PanelOf(string recipe)
    {
        if (!Data.Templates.ContainsKey(recipe)) AddTemplate(recipe, ("recipe", recipe), ("panels", ""));
        return recipe;
    }

    private static CraftingRecipe Recipe(string name, string result, (Loot Type, string Id, int Amount)[] ingredients, (Loot Type, string Id, int Amount) made) => Members.Complete(new CraftingRecipe
    {
        Display = Text(name), CraftingRecipeType = CraftingRecipeType.ConsumeMany, Gate2 = new() { NoOp = new() },
        ResultTitle = Text("WELL MADE!"), ResultBody = Text(result), ResultButton = Text("BRAVO"),
        IngredientTypes = [.. ingredients.Select(static item => item.Type)], IngredientIds = [.. ingredients.Select(static item => item.Id)], IngredientAmounts = [.. ingredients.Select(static item => (long)item.Amount)],
        HighlightedTypes = [made.Type], HighlightedIds = [made.Id], HighlightedAmounts = [made.Amount],
    });

    /// <summary>Adds the finds of a region. The last mission is the boss's.</summary>
    private void Hide(string region, string material, string? scroll, string[] relics, string shard)
    {
        var missions = Data.RegionMissionIdsLookup[region].MissionIds;
        foreach (var id in missions)
        {
            Add(id, MaterialPercent, new(material, Loot.Catalyst, 1));
            if (scroll is not null) Add(id, ScrollPercent, new(scroll, Loot.Scroll, 1));
        }
        foreach (var relic in relics) Add(missions[^1], RelicPercent, new(relic, Loot.Relic, 0));
        Add(missions[^1], ShardPercent, new(shard, Loot.Catalyst, 1));
    }

    private void Add(string missionId, int percent, Reward reward)
    {
        Rules.Missions[missionId].Drops.Add(new(percent, reward));
        MissionChapter.Feature(Data.Missions[missionId], reward);
    }
}
