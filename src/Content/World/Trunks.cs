using System.Globalization;
using System.Numerics;
using QV.Config;
using QV.Profile;
using QV.Server;
using static QV.Content.Gates;

namespace QV.Content;

/// <summary>Packs with random contents. Players see the chances before they buy.</summary>
public sealed class Trunks : Chapter
{
    public const string Sunrise = "sunrise_trunk", Masquerade = "masquerade_cabinet", Hatbox = "hatbox", Props = "prop_pack", Attic = "attic_trunk", Wardrobe = "guild_wardrobe", Welcome = "welcome_trunk";

    public const string Parade = "grand_parade", MothBall = "moth_ball", DragonBasket = "dragon_basket", TideChest = "tide_chest", RoyalTrunk = "royal_trunk", StarTrunk = "star_trunk", Picnic = "picnic_basket";

    /// <summary>The messages when the best piece of a cabinet is found, and when the cabinet is empty.</summary>
    public const string MayLeave = "cabinet_may_leave", Emptied = "cabinet_emptied", LastEmptied = "last_cabinet_emptied";

    /// <summary>The trunks for new players, who open one of them. Each has one hero, who is stronger than the team's own of that affinity.</summary>
    public static readonly (string Offer, string Hero, string Gift)[] FirstTrunks =
    [
        ("first_light", "r2_light_zealot", "Draws the night aside, and heals the whole team."),
        ("first_earth", "r2_earth_warden", "Takes many blows, and cuts through any armour."),
        ("first_dark", "r2_dark_warden", "Hits hardest, and holds enemies on her strings."),
    ];

    private const int Percent = 100;

    /// <summary>For players with a seat in the Royal Box.</summary>
    public static Gate2 Seated => new() { VipSubscription = new(VipStatus.Active) { Unlock = 1 } };

    public static Gate2 Standing => Not(new() { VipSubscription = new(VipStatus.Active) });

    public override void Write()
    {
        (Data.Settings.GachaShowcaseRefreshIntervalSeconds, Data.Settings.GachaShowcaseLevelToggleSeconds) = (6, 3);
        (Data.Settings.GachaExpirationTextFadeIntervalSeconds, Data.Settings.GachaExpirationTextFadeDurationSeconds) = (4, 0.5);
        // All heroes of a rarity have the same chance. Everybody has the common ones early, so they are rare here.
        Table("trunk_hero", "trunk_closed",
            (20, [.. Heroes("r1_dark_moth", "r1_earth_nomad", "r1_fire_seer", "r1_light_guardian", "r1_water_mage")]),
            (70, [.. Heroes("r2_dark_warden", "r2_earth_warden", "r2_fire_warden", "r2_light_zealot", "r2_water_warden")]),
            (10, [.. Heroes("r4_dark_herald", "r4_earth_elder", "r4_fire_artificer", "r4_light_duellist", "r4_water_tamer")]));
        Table("trunk_luggage", "trunk_closed",
            (50, [Currency(Currencies.Gold, 1000)]),
            (35, [.. Potions(3)]),
            (15, [Currency(Currencies.RaidTickets, 1)]));
        var sunrise = Pack(Sunrise, "Sunrise Trunk", "One hero, and three pieces of luggage.", Currencies.Gems, 50, ("trunk_hero", 1), ("trunk_luggage", 3));
        (sunrise.BadgeType, sunrise.GachaEnvironmentAssetId, sunrise.TopRewardsDisplay) = (BadgeType.Store, "grand_theatre", Text("Top rewards: Marisol Reef and friends"));
        Show(sunrise, ("r2_light_zealot", "Draws the night aside, and heals the whole team."), ("r4_fire_artificer", "Has a spare part for everything."), ("r4_water_tamer", "Her dragon only bites critics."));
        Data.Showcases[$"{Sunrise}_r4_fire_artificer"][0].HeroMode = ShowcaseHeroMode.Animated;
        Data.Showcases["sunrise_luggage"] = [Members.Complete(new Showcase { ShowcaseId = "sunrise_luggage", HeroMode = ShowcaseHeroMode.Hide, MessageTitle = Text("And luggage"), MessageBody = Text("Gold, cordials, and sometimes a raid ticket in a side pocket."), TemplatePrefabId = "luggage", FadeTransition = true })];
        // No record names this template, but views can use it to present showcases.
        AssetOf("templates/packs/showcase");
        Data.TemplatePrefabs["luggage"] = Members.Complete(new TemplatePrefab { AssetId = AssetOf("templates/store/luggage") });
        sunrise.ShowcaseIds.Add("sunrise_luggage");

        Table("hatbox", "gifts/gift_hatbox",
            (70, [.. Potions(5)]),
            (20, [Currency(Currencies.RaidTickets, 2)]),
            (10, [Currency(Currencies.Gems, 15)]));
        var hatbox = Pack(Hatbox, "The Hatbox", "Two surprises. It rattles.", Currencies.Gold, 6000, ("hatbox", 2));
        LookLike("hatbox", hatbox);
        (hatbox.MaxSpins, hatbox.BannerText, hatbox.BannerColorHex) = (3, Text("3 A DAY"), "#e0702c");

        Table("props", "crates/crate_2_closed",
            (75, [.. new[] { "bent_spoon", "clockwork_mouse", "glass_marble", "opera_glasses", "paper_boat", "walnut_bed" }.Select(static id => new Reward(id, LootItemType.Relic, 0))]),
            (25, [.. new[] { "brass_key", "needle_sword", "snow_globe", "spinning_top" }.Select(static id => new Reward(id, LootItemType.Relic, 0))]));
        Table("sewing_box", "chest_closed", (Percent, [.. new[] { "thread_silk", "glue_pot", "glass_clear" }.Select(static id => new Reward(id, LootItemType.Catalyst, 3))]));
        var props = Pack(Props, "Prop Room Pack", "A relic, and something to mend it.", Currencies.Gems, 40, ("props", 1), ("sewing_box", 2));
        LookLike("props", props);
        props.GachaEnvironmentAssetId = "thorn_garden";
        (props.BannerText, props.BannerColorHex, props.Glow) = (Text("RELIC!"), "#8a4ad8", true);

        Table(Welcome, "trunk_closed", (Percent, [Hero("r2_water_warden")]));
        Table("welcome_gems", "chest_closed", (Percent, [Currency(Currencies.Gems, 30)]));
        var welcome = Pack(Welcome, "Welcome Trunk", "A friend, and 30 gems. Only once.", "", 0, (Welcome, 1), ("welcome_gems", 1));
        welcome.MaxSpins = 1;
        welcome.DoesNotRestock = true;
        welcome.Glow = true;
        welcome.IapProductId = Welcome;
        Show(welcome, ("r2_water_warden", "Has packed for the whole company."));

        Table("attic", "crates/crate_1_closed",
            (60, [.. new[] { "bent_spoon", "clockwork_mouse", "glass_marble", "moth_wing_fan", "star_lantern" }.Select(static id => new Reward(id, LootItemType.Relic, 0))]),
            (40, [.. new[] { "button_shield", "music_box", "snow_globe", "spinning_top" }.Select(static id => new Reward(id, LootItemType.Relic, 0))]));
        Table("attic_dust", "chest_closed", (65, [Currency(Currencies.Dust, 3)]), (30, [Currency(Currencies.Masks, 2)]), (5, [new("r2_fire_warden_ash", LootItemType.Skin, 1), new("shard_r2_fire_warden_ash", LootItemType.Catalyst, 2)]));
        AtticTrunk(Attic, cost: 15_000, limit: 1).UnlockGachaOfferId = AtticTrunk("attic_trunk_2", cost: 30_000, limit: 2).GachaOfferId;

        WriteParade();
        WriteFestivals();
        WriteMasquerade();
        foreach (var (offer, hero, gift) in FirstTrunks)
        {
            Table(offer, "trunk_closed", (Percent, [Hero(hero)]));
            var first = Pack(offer, "A first companion", "Somebody is knocking from the inside.", Currencies.Gems, 0, (offer, 1));
            first.MaxSpins = 1;
            Show(first, (hero, gift));
        }
        Data.TutorialOverrides.TutorialGachaOfferIds = [.. FirstTrunks.Select(trunk => trunk.Offer)];
    }

    /// <summary>Ten heroes at once, for the price of eight.</summary>
    private void WriteParade()
    {
        Table("parade", "chest_closed",
            (20, [.. Heroes("r1_dark_moth", "r1_earth_nomad", "r1_fire_seer", "r1_light_guardian", "r1_water_mage")]),
            (70, [.. Heroes("r2_dark_warden", "r2_earth_warden", "r2_fire_warden", "r2_light_zealot", "r2_water_warden")]),
            (10, [.. Heroes("r4_dark_herald", "r4_earth_elder", "r4_fire_artificer", "r4_light_duellist", "r4_water_tamer")]));
        var parade = Pack(Parade, "The Grand Parade", "Ten heroes for the price of eight.", Currencies.Gems, 360, ("parade", 10));
        LookLike("theatre", parade);
        (parade.GachaRevealType, parade.TopRewardsDisplay, parade.Glow) = (GachaRevealType.Classic, Text("Top rewards: Lucien Sparrow and friends"), true);
        Show(parade, ("r4_light_duellist", "Leads the parade. Nobody has asked him to."), ("r4_dark_herald", "Announces everybody, at length."), ("r4_earth_elder", "Walks at the end, and picks things up."));
    }

    /// <summary>A pack for each festival, which is shown before it begins and until it is cleared away, and three for every day.</summary>
    private void WriteFestivals()
    {
        Festival(MothBall, "The Great Moth Ball", "Somebody from the dark, and three masks.", Festivals.Masquerade, "moths", "lamp_tower", "crates/crate_6_closed", Currency(Currencies.Masks, 3),
            ["r1_dark_moth"], ["r2_dark_warden"], "r4_dark_herald", "Dances until the lamps go out.");
        Festival(DragonBasket, "The Dragon's Hamper", "Somebody brave, and a horn for the next fight.", Festivals.Matinee, "dragon", "ember_bazaar", "crates/crate_3_closed", Currency(Currencies.RaidHorns, 1),
            ["r1_fire_seer", "r1_earth_nomad"], ["r2_fire_warden", "r2_earth_warden"], "r4_fire_artificer", "Has built the dragon. It was meant to be a kettle.");
        Festival(TideChest, "The Tide Chest", "Somebody wet, and what the water has left.", Festivals.Tide, "tide", "tide_pool", "crates/crate_4_closed", Currency(Currencies.Gold, 1500),
            ["r1_water_mage"], ["r2_water_warden"], "r4_water_tamer", "Comes with the tide, and goes when she likes.");

        // Players see one of the two.
        Pair(RoyalTrunk, "The King's Luggage", "Two heroes, delivered to your seat.", 60, "cabinet", "crates/crate_5_closed", Seated, other: StarTrunk);
        Pair(StarTrunk, "A Trunk of Stars", "Two heroes. They came on foot.", 90, "trunk", "trunk_closed", Standing, other: RoyalTrunk);

        Table("picnic", "crates/crate_2_closed", (60, [Currency(Currencies.Gold, 700)]), (30, [.. Potions(2)]), (10, [Currency(Currencies.RaidTickets, 1)]));
        var picnic = Pack(Picnic, "The Picnic", "Carry it up the hill. Two things inside.", Currencies.Stamina, 5, ("picnic", 2));
        LookLike("props", picnic);
        picnic.MaxSpins = 3;
    }

    private void Festival(string id, string name, string description, string festival, string view, string room, string picture, Reward extra, string[] common, string[] rare, string best, string text)
    {
        Table(id, picture, (20, [.. Heroes(common)]), (68, [.. Heroes(rare)]), (12, [Hero(best)]));
        Table($"{id}_extra", picture, (Percent, [extra]));
        var pack = Pack(id, name, description, Currencies.Gems, 45, (id, 1), ($"{id}_extra", 1));
        LookLike(view, pack);
        (pack.GachaEnvironmentAssetId, pack.Gate2) = (room, Around(festival));
        Show(pack, (best, text));
    }

    private void Pair(string id, string name, string description, int cost, string view, string picture, Gate2 gate, string other)
    {
        Table(id, picture, (20, [.. Heroes("r1_dark_moth", "r1_earth_nomad", "r1_fire_seer", "r1_light_guardian", "r1_water_mage")]), (65, [.. Heroes("r2_earth_warden", "r2_light_zealot")]), (15, [Hero("r4_earth_elder")]));
        var pack = Pack(id, name, description, Currencies.Gems, cost, (id, 2));
        LookLike(view, pack);
        (pack.Gate2, pack.LinkedGachaOfferId) = (gate, other);
        Show(pack, ("r4_earth_elder", "Older than the village that he carries."));
    }

    /// <param name="view">The lid, the light and the sounds with which the pack opens.</param>
    private void LookLike(string view, GachaOffer pack) => pack.AnimAssetId = AssetOf($"templates/packs/{view}");

    /// <summary>Two cabinets with fixed contents. The second one opens when the first is empty.</summary>
    private void WriteMasquerade()
    {
        (string, string, string)[] groups = [("cabinet_main", "In the secret drawer", "crown"), ("cabinet_fine", "On the shelf", "event_token"), ("cabinet_small", "On the floor", "gold")];
        foreach (var (order, (id, name, icon)) in groups.Index())
            Data.LootBoxGroups[id] = Members.Complete(new LootBoxGroup { LootBoxGroupId = id, Display = Text(name), IconAssetId = AssetOf($"pictures/icons/{icon}"), DisplayOrder = order, DisplayType = order == 0 ? LootBoxGroupSummaryDisplayType.Medium : LootBoxGroupSummaryDisplayType.Small });
        Data.LootBoxGroups["cabinet_main"].SummaryHeaderPrefabId = "secret_drawer";
        Data.TemplatePrefabs["secret_drawer"] = Members.Complete(new TemplatePrefab
        {
            AssetId = AssetOf("templates/packs/secretHeader"), TemplateIds = [AddTemplate("secret_drawer", ("title", "In the secret drawer"))],
        });
        Cabinet("cabinet_1", "The Moth Queen's Cabinet", before: "", Hero("r2_dark_warden"), Currency(Currencies.Gems, 20));
        Cabinet("cabinet_2", "The Moth Queen's Other Cabinet", before: "cabinet_1", Hero("r4_dark_herald"), Currency(Currencies.Gems, 40));
        var first = Draw(Masquerade, "Moth Cabinet", "cabinet_1");
        first.UnlockGachaOfferId = Draw("other_cabinet", "Other Cabinet", "cabinet_2").GachaOfferId;

        Cabinet("guild_box", "The Company's Wardrobe", before: "", new("brass_key", LootItemType.Relic, 0), Currency(Currencies.Gems, 30));
        (Data.LootBoxes["guild_box"].BoxType, Data.LootBoxes["guild_box"].GuildMemberPurchaseLimit) = (LootBoxType.Guild, 3);
        var shared = Draw(Wardrobe, "Company Wardrobe", "guild_box");
        (shared.CurrencyId, shared.CurrencyCost) = (Currencies.Honor, 40);
        shared.Description = Text("1 of 20 at first: Brass Key. 3 a week, and again from Monday on.");
        Data.LootBoxes["cabinet_2"].CompletedBoxPopupId = Data.LootBoxes["guild_box"].CompletedBoxPopupId = LastEmptied;
    }

    private void Cabinet(string id, string name, string before, Reward main, Reward fine)
    {
        Data.LootBoxes[id] = Members.Complete(new LootBox { LootBoxId = id, PrereqLootBoxId = before, Display = Text(name), SkipBoxPopupId = MayLeave, CompletedBoxPopupId = Emptied, SummaryHeaderText = Text("One piece less in there.") });
        var footer = Data.LootBoxes[id].SummaryFooterPrefabId = $"{id}_footer";
        Data.TemplatePrefabs[footer] = Members.Complete(new TemplatePrefab
        {
            AssetId = AssetOf("templates/packs/cabinetFooter"),
            TemplateIds = [AddTemplate(footer, ("first", $"{id}, cabinet_main"), ("second", $"{id}, cabinet_fine"), ("third", $"{id}, cabinet_small"))],
        });
        Rules.LootBoxes[id] = new([new("cabinet_main", 1, main), new("cabinet_fine", 3, fine), new("cabinet_small", 6, Currency(Currencies.Gold, 800)), .. Potions(4).Select(potion => new LootBoxStock("cabinet_small", 2, potion))]) { SkipGroup = "cabinet_main" };
    }

    /// <summary>Adds an offer that draws once from a cabinet.</summary>
    private GachaOffer Draw(string id, string name, string box)
    {
        var all = Rules.LootBoxes[box].Contents;
        var best = all[0].Reward;
        Data.GachaPacks[id] = new(id, AssetOf("pictures/icons/items/crates/crate_5_closed"), AssetOf("pictures/icons/items/crates/crate_5_open"));
        return Data.GachaOffers[id] = Members.Complete(new GachaOffer
        {
            GachaOfferId = id, Name = Text(name), Description = Text($"1 of {all.Sum(stock => stock.Count)} at first: {(best.Type == LootItemType.Hero ? Data.Heroes[best.Id].Display : Data.Relics[best.Id].Display)}"),
            DisplayOrder = Data.GachaOffers.Count, BadgeType = BadgeType.Nothing, CurrencyId = Currencies.Gems, CurrencyCost = 8, GachaRevealType = GachaRevealType.Modern, LootBoxId = box, TotalLootBoxDraws = 1, GachaPackIds = [id], GachaPackSpins = [0],
            DoesNotRestock = true, AnimAssetId = AssetOf("templates/packs/cabinet"), BoxButtonsAssetId = AssetOf("templates/packs/cabinetButtons"), Gate2 = new() { NoOp = new() }, InfoSceneLocation = OddsOf(id, "What is inside at first", all.Select(stock => ((Reward?)stock.Reward, $"{stock.Count} x"))),
        });
    }

    /// <summary>Adds a pack with its chances. Within a line, all rewards have the same chance.</summary>
    private void Table(string id, string picture, params (int Percent, Reward[] Rewards)[] lines)
    {
        if (lines.Sum(line => line.Percent) != Percent) throw new MistakeException(this, new ArgumentException($"the chances of {id} don't add up to {Percent}%"));
        var shares = lines.Aggregate(1, (product, line) => product * line.Rewards.Length / (int)BigInteger.GreatestCommonDivisor(product, line.Rewards.Length));
        Rules.LootTables[id] = new([
            .. from line in lines
               from reward in line.Rewards
               select new LootEntry(line.Percent * shares / line.Rewards.Length, reward) { Highlight = line.Percent <= 10 },
        ]);
        Data.GachaPacks[id] = new(id, AssetOf($"pictures/icons/items/{picture}"), AssetOf($"pictures/icons/items/{picture.Replace("closed", "open", StringComparison.Ordinal)}"));
    }

    private GachaOffer AtticTrunk(string id, int cost, int limit)
    {
        var offer = Pack(id, "Attic Trunk", "One relic, and whatever lies on it.", Currencies.Gold, cost, ("attic", 1), ("attic_dust", 1));
        offer.MaxSpins = limit;
        LookLike("attic", offer);
        offer.GachaEnvironmentAssetId = "attic_of_stars";
        return offer;
    }

    private GachaOffer Pack(string id, string name, string description, string currency, int cost, params (string Table, int Spins)[] packs) => Data.GachaOffers[id] = Members.Complete(new GachaOffer
    {
        GachaOfferId = id, Name = Text(name), Description = Text(description), DisplayOrder = Data.GachaOffers.Count, BadgeType = BadgeType.Nothing, CurrencyId = currency, CurrencyCost = cost, GachaRevealType = GachaRevealType.Modern,
        AnimAssetId = AssetOf("templates/packs/trunk"), GachaPackIds = [.. packs.Select(pack => pack.Table)], GachaPackSpins = [.. packs.Select(pack => pack.Spins)], InfoSceneLocation = OddsOf(id, "What is inside", Chances(packs)), Gate2 = new() { NoOp = new() },
    });

    /// <summary>Returns each reward with its chance, from the tables that the server draws from.</summary>
    private IEnumerable<(Reward? Reward, string Chance)> Chances((string Table, int Spins)[] packs)
    {
        foreach (var (table, spins) in packs)
        {
            var entries = Rules.LootTables[table].Entries;
            var total = entries.Sum(entry => entry.Weight);
            yield return (null, $"{spins}");
            foreach (var entry in entries) yield return (entry.Reward, string.Create(CultureInfo.InvariantCulture, $"{(double)Percent * entry.Weight / total:0.##}%"));
        }
    }

    /// <summary>Writes a page about the contents of a pack.</summary>
    /// <param name="lines">A line without a reward says how many of the following ones are drawn.</param>
    /// <returns>The place of that page.</returns>
    private string OddsOf(string id, string title, IEnumerable<(Reward? Reward, string Chance)> lines)
    {
        var page = $"odds_{id}";
        Data.Assets["templates/store/odds"] = Members.Complete(new Asset { AssetId = "templates/store/odds", AssetPath = "templates/store/odds", AssetType = AssetType.Prefab });
        Data.Templates[page] = [new("items", string.Join("<br>", lines.Select(line => line.Reward is null ? line.Chance : $"{KeyOf(line.Reward)} {line.Chance}")))];
        Data.DownloadableScenes[page] = Members.Complete(new DownloadableScene
        {
            DownloadableSceneID = page, Title = Text(title), AssetId = "templates/store/odds", TemplateIds = [page], Scrollable = true, ShowHud = true, ShowNav = true,
        });
        return $"DownloadableScene/{page}";
    }

    private void Show(GachaOffer offer, params (string Hero, string Text)[] pages)
    {
        foreach (var (hero, text) in pages)
        {
            var id = $"{offer.GachaOfferId}_{hero}";
            Data.Showcases[id] = [Members.Complete(new Showcase { ShowcaseId = id, HeroIds = [hero], MessageTitle = Text(Data.Heroes.GetValueOrDefault(hero)?.Display?.ToString() ?? hero), MessageBody = Text(text) })];
            offer.ShowcaseIds.Add(id);
        }
        offer.ShowcaseType = GachaOfferShowcaseType.FirstFixed;
    }

    /// <summary>Returns the key of the reward's card. Levels count from 1 there.</summary>
    private static string KeyOf(Reward reward) => string.Create(CultureInfo.InvariantCulture,
        $"{reward.Type}/{reward.Id}/{(reward.Type is LootItemType.Hero or LootItemType.Relic ? reward.Amount + 1 : reward.Amount)}");

    private static IEnumerable<Reward> Heroes(params string[] heroes) => heroes.Select(Hero);

    private static IEnumerable<Reward> Potions(int amount) =>
        new[] { AffinityID.Fire, AffinityID.Earth, AffinityID.Water, AffinityID.Light, AffinityID.Dark }.Select(affinity => Currency(Currencies.PotionOf(affinity), amount));
}
