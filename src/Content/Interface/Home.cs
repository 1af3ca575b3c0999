using QV.Config;
using static QV.Content.Gates;

namespace QV.Content;

/// <summary>The main menu: banners that turn, and the sections below them. Those that beginners can't use yet appear from a certain rank on.</summary>
public sealed partial class Home : Chapter
{
    public const int VeteranRank = 10;

    private const string FirstHeroes = "first_heroes";

    /// <summary>The texts around the time until an event begins or ends.</summary>
    private static readonly (string, string)[] Times = [("soon", "in {0}"), ("left", "{0} left"), ("over", "over")];

    /// <summary>The same in two lines, for rows with long titles.</summary>
    private static readonly (string, string)[] StackedTimes = [("soon", "in<br>{0}"), ("left", "{0}<br>left"), ("over", "over")];

    public override void Write()
    {
        Data.Settings.MainMenuCarouselAutoScrollSeconds = 5;
        Data.Settings.TutorialMainMenuSectionId = FirstHeroes;
        Data.Settings.MainMenuTabPrefabId = Tile("home_tab", "ribbon", ("word", "LIVE"), ("event", Festivals.Tide));

        Banner("masquerade", "bannerLive", Festivals.Masquerade, "The Moth Queen's", "Masquerade", "JOIN", $"Leaderboard/{Leaderboards.Masquerade}", Picture("home/masquerade"), Figure("enemies/moth_queen"));
        Banner("sunrise_trunk", "banner", "", "The Sunrise", "Trunk", "OPEN", $"GachaDetails/{Trunks.Sunrise}", Picture("packs/sunrise_trunk"));
        Banner("dragon_parade", "banner", Festivals.Matinee, "The Dragon's", "Matinee", "WATCH", "RaidBossList/paper_dragon", Picture("packs/dragon_parade"));
        Banner("tide_festival", "banner", Festivals.Tide, "Tide", "Festival", "SAIL", $"GachaDetails/{Trunks.TideChest}", Picture("packs/tide_festival"));

        Section("story", "Your story", "story", null, ("go", "CONTINUE"));
        Section("quests", "", "quests", null);
        Standing(Leaderboards.Masquerade, "Masquerade League", "Thirty masks, one week. Missions and raid bosses count.", Festivals.Masquerade, heading: "Best of the house");
        Standing(Leaderboards.KitchenRush, "Kitchen Rush", "Who wins the most before the soup is cold?", Festivals.Interval);
        Standing(Leaderboards.MothBall, "The Moth Queen's Ball", "One dance with her decides.", Festivals.Matinee, best: Leaderboards.HallOfMasks,
            gate: Any(FromRank(4), During(Festivals.Matinee)));
        Standing(Leaderboards.Troupes, "Masquerade of the Troupes", "All bows of a guild count.", Festivals.Masquerade, template: "guildSection",
            gate: Any(FromRank(5), new() { InGuild = new() }));
        Section("tonight", "On the playbill", "notice", FromRank(4), Notice("The programme", "What is on tonight, and who is on tour.", "calendar", "", "DownloadableScene/programme"));
        Section("today", "Fresh today", "tiles", FromRank(2), ("tiles", $"<{Jar()},{Star()}>"));
        Section("orders", "For the prop master", "items/order", Treasures.HasOrder, Treasures.OrderSymbols);
        Section("house", "Around the house", "places", null, ("collection", "Collection"), ("friends", "Friends"), ("shop", "Shop"), ("settings", "Settings"));
        Section("arcade", "In the arcade", "list", Any(FromRank(2), Trunks.Seated), ("tiles", $"<{string.Join(',', Arcade())}>"));
        Section("foyer", "From the foyer", "links", null, ("1", "news"), ("2", "invite"), ("3", "support"), ("4", "credits"));
        Section("veterans", "For old hands", "notice", new() { Rank = new() { Unlock = VeteranRank } },
            Notice("The upper circle", "Seats for those who know every line.", "trophy", "", "DownloadableScene/upper_circle"));
        Section(FirstHeroes, "Who shall come with you?", "list", null, ("tiles", $"<{string.Join(',', Companions())}>"));
        Data.MainMenuSections[FirstHeroes].DisplayOrder = -1;

        Screen("programme", "The programme", "", "list", [Currencies.Honor], scrolls: true, ("tiles", $"<{string.Join(',', Programme())}>"));
        Screen("workshop", "The Workshop", "Ten cordials fill a large bottle", "list", [], scrolls: true,
            ("tiles", $"<{string.Join(',', Currencies.Cordials.Select(static affinity => Treasures.FillingOf(Currencies.LargePotionOf(affinity))))}>"));
        Screen("upper_circle", "The upper circle", "The best view of the house", "upperCircle", [], scrolls: false,
            ("text", "From here one sees everything: who forgets a line, and who cuts a star out of the sky."));
    }

    /// <summary>Returns the entries of the programme, in their order.</summary>
    private List<string> Programme() =>
    [
        Tile("play_masquerade", "notice", Notice("The Moth Queen's Masquerade", "Come as somebody else. Leave as yourself.", "event_token", Festivals.Masquerade, $"Leaderboard/{Leaderboards.Masquerade}")),
        Tile("play_matinee", "notice", Notice("The dragon's matinee", "The paper dragon dances for large and small.", "flag", Festivals.Matinee, "RaidBossList/paper_dragon")),
        .. TourPlaces(),
        Tile("play_season", "notice", Notice("Opening season", "The Paper Theatre plays every night.", "calendar", "", "ActivityMap")),
    ];

    /// <summary>Returns the shops beside the Prop Room, in the order in which they open.</summary>
    private List<string> Arcade() =>
    [
        Tile("arcade_luggage", "notice", Notice("The Luggage Office", "Trunks left behind. Some of them sing.", "shop", "", $"Store/{Shops.LuggageOffice}")),
        // The first order of the prop master needs silk from the haberdasher.
        While(FromRank(3), Tile("arcade_haberdasher", "notice", Notice("The Haberdasher", "Thread, glass and glue for old relics.", "items/catalysts/thread_gold", "", "Store/haberdasher"))),
        While(FromRank(3), Tile("arcade_green_room", "notice", Notice("The Green Room", "The artists trade for honour.", "honour", "", $"Store/{Shops.GreenRoom}"))),
        While(Any(FromRank(4), new() { Currency = new([Currencies.Masks]) { Min = 1 } }),
            Tile("arcade_masks", "notice", Notice("The Mask Stall", "Open during the Masquerade.", "event_token", Festivals.Masquerade, $"Store/{Shops.MaskStall}", opening: Festivals.Masquerade))),
        While(FromRank(5), Tile("arcade_workshop", "notice", Notice("The Workshop", "Ten cordials fill a large bottle.", "items/potions/potion_fire_large", "", "DownloadableScene/workshop"))),
        // Beginners can try the subscription, and then need the way to its shop.
        While(Any(FromRank(6), Trunks.Seated), Tile("arcade_royal_box", "notice", Notice("The Royal Box", "The best seats, and a shop of their own.", "crown", "", "VipDetails"))),
    ];

    /// <summary>Adds a section that shows a place on a leaderboard, and opens it.</summary>
    /// <param name="best">The leaderboard of all times, for which new records are announced.</param>
    private void Standing(string leaderboard, string title, string join, string festival, string heading = "", string template = "section", string best = "", Gate2? gate = null) =>
        Section(leaderboard, heading, $"leaderboards/{template}", gate,
            [("title", title), ("join", join), ("leaderboard", leaderboard), ("best", best), ("event", festival), .. Times]);

    /// <param name="opening">The festival during which the place is open. Empty if it always is.</param>
    private (string, string)[] Notice(string title, string text, string icon, string festival, string location, string opening = "") =>
        [("title", title), ("text", text), ("icon", Picture($"icons/{icon}")), ("event", festival), ("location", location), ("opening", opening), .. StackedTimes];

    private void Screen(string id, string title, string subtitle, string template, List<string> currencies, bool scrolls, params (string Symbol, string Text)[] symbols)
    {
        AddTemplate(id, symbols);
        Data.DownloadableScenes[id] = Members.Complete(new DownloadableScene
        {
            DownloadableSceneID = id, Title = Text(title), Subtitle = Text(subtitle), AssetId = View(template), TemplateIds = [id], TemplatePrefetch = Prefetch(symbols),
            Scrollable = scrolls, ShowHud = true, ShowTab = true, ShowNav = true, CurrencyIds = currencies,
        });
    }

    private string Jar() => Tile("jar_of_prisms", "offer",
        ("title", "Jar of Prisms"), ("background", Picture("home/rays")), ("picture", Picture("home/jar")), ("icon", Picture("icons/gold")), ("action", "9,000"), ("sign", ""), ("bonus", "+50%"), ("location", $"Store/Gem"), ("offer", Shops.Jar));

    private string Star() => Tile("meet_oriel", "heroTile",
        ("title", "Oriel Dawn"), ("background", Picture("home/glass_light")), ("figure", Figure("heroes/r2_light_zealot")), ("icon", ""), ("action", "MEET HER"), ("sign", Picture("icons/affinity_light")), ("bonus", ""), ("location", "HeroDetails/r2_light_zealot/1"), ("offer", Trunks.Sunrise));

    private IEnumerable<string> Companions() =>
        from trunk in Trunks.FirstTrunks
        let affinity = trunk.Offer.Split('_')[1]
        select Tile(trunk.Offer, "companion",
            ("title", $"{Data.Heroes[trunk.Hero].Display}"), ("text", trunk.Gift), ("sign", Picture($"icons/affinity_{affinity}")),
            ("background", Picture($"home/glass_{affinity}")), ("figure", Figure($"heroes/{trunk.Hero}")),
            ("location", $"GachaDetails/{trunk.Offer}"), ("offer", trunk.Offer));

    private void Banner(string id, string template, string festival, string title, string accent, string action, string location, string picture, string figure = "")
    {
        AddTemplate(id, [("title", title), ("accent", accent), ("action", action), ("event", festival), ("location", location), ("picture", picture), ("figure", figure), .. Times]);
        Data.MainMenuBanners[id] = Members.Complete(new MainMenuBanner
        {
            MainMenuBannerId = id, DisplayOrder = Data.MainMenuBanners.Count, AssetId = View(template), TemplateIds = [id], TemplatePrefetch = Prefetch(("", picture), ("", figure)),
            Gate2 = festival == "" ? null : During(festival),
        });
    }

    private void Section(string id, string title, string template, Gate2? gate, params (string Symbol, string Text)[] symbols)
    {
        AddTemplate(id, symbols);
        Data.MainMenuSections[id] = Members.Complete(new MainMenuSection
        {
            MainMenuSectionId = id, Display = Text(title), DisplayOrder = Data.MainMenuSections.Count, AssetId = View(template), TemplateIds = [id], Gate2 = gate ?? new() { NoOp = new() },
            TemplatePrefetch = Prefetch(symbols),
        });
    }

    private string Tile(string id, string template, params (string Symbol, string Text)[] symbols)
    {
        AddTemplate(id, symbols);
        Data.TemplatePrefabs[id] = Members.Complete(new TemplatePrefab { TemplatePrefabId = id, AssetId = View(template), TemplateIds = [id], TemplatePrefetch = Prefetch(symbols) });
        return id;
    }

    private string While(Gate2 gate, string tile)
    {
        Data.TemplatePrefabs[tile].Gate2 = gate;
        return tile;
    }

    /// <summary>Returns the assets to load before a template is set up: pictures, figures, and nested templates.</summary>
    private List<TemplatePrefetch> Prefetch(params (string Symbol, string Text)[] symbols) =>
    [
        .. from symbol in symbols
           where Data.Assets.TryGetValue(symbol.Text, out var asset) && asset.AssetType != AssetType.Environment
           select new TemplatePrefetch(Data.Assets[symbol.Text].AssetType == AssetType.HeroAnimated ? TemplateSymbolType.Skeleton : TemplateSymbolType.Sprite, symbol.Text),
        .. from symbol in symbols
           where symbol.Symbol == "stage"
           from sheet in Data.Assets.Keys
           where sheet.StartsWith($"{symbol.Text}/", StringComparison.Ordinal)
           select new TemplatePrefetch(TemplateSymbolType.Sprite, sheet),
        .. from symbol in symbols
           where symbol.Symbol is "tiles" or "snow"
           from tile in symbol.Text.Trim('<', '>').Split(',')
           select new TemplatePrefetch(TemplateSymbolType.TemplatePrefab, tile),
    ];

    /// <param name="template">The name of a template in templates/home, or a path such as "tour/snow" in a bundle.</param>
    private string View(string template) => template.Contains('/') ? $"templates/{template}" : Asset($"templates/home/{template}", AssetType.Prefab);
    private string Picture(string name) => Asset($"pictures/{name}", AssetType.Image);
    private string Figure(string name) => Asset($"figures/{name}", AssetType.HeroAnimated);

    private string Asset(string path, AssetType type)
    {
        Data.Assets[path] = Members.Complete(new Asset { AssetId = path, AssetPath = path, AssetType = type });
        return path;
    }
}
