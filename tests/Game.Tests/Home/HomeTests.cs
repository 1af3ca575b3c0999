using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class HomeTests : ScreenTest
{
    private CarouselView Carousel => SceneManager.Instance.SceneController!.SceneObject.NeedBelow<CarouselView>(inactiveToo: true);

    [Fact]
    public void Sections_appear_and_disappear_with_their_events()
    {
        Data.MainMenuSections.Clear();
        Section("always", 2, new() { NoOp = new() });
        Section("soon", 1, During("concert", begins: 20, ends: 50));
        Section("hidden", -1, null);
        Section("twin", 2, null);
        Open(new MainMenuSceneModel());
        Assert.Equal("always twin", Sections());

        Wait(21);
        Driver.Until(() => Sections() == "soon always twin", "the concert to begin");
        Wait(30);
        Driver.Until(() => Sections() == "always twin", "the concert to end");
    }

    [Fact]
    public void Sections_in_view_stay_in_place_when_one_above_opens_or_closes()
    {
        Data.MainMenuSections.Clear();
        Section("soon", 1, During("concert", begins: 20, ends: 50));
        for (var i = 2; i < 14; i++) Section($"{i}", i, null);
        Open(new MainMenuSceneModel());
        var list = SceneManager.Instance.SceneController!.SceneObject.NeedBelow<SceneSectionAnchor>().Object;
        var page = list.GetAbove<ScrollView>()!;
        page.VerticalNormalizedPosition = 0.2f;
        Driver.Pass(1);
        float Y() => list.Find("MainMenuSectionView-10")!.Transform.Position.Y;
        var (y, height) = (Y(), list.Rect.Height);
        Wait(21);
        Driver.Until(() => list.Rect.Height > height, "the concert to begin");
        Assert.Equal(y, Y(), tolerance: 1f);
        Wait(30);
        Driver.Until(() => list.Rect.Height == height, "the concert to end");
        Assert.Equal(y, Y(), tolerance: 1f);
    }

    [Fact]
    public void The_end_of_a_long_list_appears_at_once_when_the_player_returns_to_it()
    {
        Data.MainMenuSections.Clear();
        for (var i = 0; i < 40; i++) Section($"{i}", i, null);
        Open(new MainMenuSceneModel());
        SceneManager.Instance.SceneController!.SceneObject.NeedBelow<SceneSectionAnchor>().Object.GetAbove<ScrollView>()!.VerticalNormalizedPosition = 0;
        LookAway();
        Driver.Pass(1);
        var list = SceneManager.Instance.SceneController!.SceneObject.NeedBelow<SceneSectionAnchor>().Object;
        Assert.Equal(1, list.Find("MainMenuSectionView-39")!.Need<Group>().Opacity);
    }

    [Fact]
    public void A_tile_disappears_as_soon_as_its_offer_is_sold_out()
    {
        Game.Change(static player =>
        {
            player.Stats.Level = 1;
            player.Grant(new Profile.Reward("gold", LootItemType.Currency, 9_000));
        });
        Open(new MainMenuSceneModel());
        Assert.True(Shows("Jar of Prisms"));
        Game.Send(new Protocol.PurchaseOfferRequest("jar_of_prisms", OfferType.Card));
        Settle();
        Assert.False(Shows("Jar of Prisms"));
        Assert.True(Shows("MEET HER"));
    }

    [Fact]
    public void More_rows_open_with_each_of_the_first_ranks()
    {
        Open(new MainMenuSceneModel());
        string[] newest = ["Masquerade League", "Oriel Dawn", "The Haberdasher", "The programme", "The Workshop", "The Royal Box"];
        for (var rank = 0; rank < newest.Length; rank++)
        {
            Game.Change(player => player.Stats.Level = rank);
            SceneManager.Instance.RefreshCurrentScene();
            Settle();
            Assert.Equal(newest[..(rank + 1)], newest.Intersect(Texts()));
        }
    }

    [Fact]
    public void Beginners_who_try_the_subscription_see_its_shop()
    {
        Game.Send(new Protocol.Vip.VipActivateTrialRequest());
        Open(new MainMenuSceneModel());
        Assert.True(Shows("The Royal Box"));
    }

    [Fact]
    public void Sections_and_banners_without_a_template_are_left_out()
    {
        const string missing = "templates/home/newer";
        Data.Assets[missing] = new() { AssetId = missing, AssetPath = missing, AssetType = AssetType.Prefab };
        (Data.MainMenuSections, Data.MainMenuBanners) = ([], []);
        foreach (var id in new[] { "first", "second", "third" })
        {
            Section(id, Data.MainMenuSections.Count, null);
            Banner(id, null);
        }
        (Data.MainMenuSections["second"].AssetId, Data.MainMenuBanners["first"].AssetId) = (missing, missing);
        Data.SetupData(Data.MainMenuSections.Values);
        Data.SetupData(Data.MainMenuBanners.Values);
        Open(new MainMenuSceneModel());
        Driver.Until(() => Carousel.ActualItems == 2, "the other banners");
        Assert.Equal("first third", Sections());
        // The banners are checked again every few seconds.
        Wait(12);
        Assert.Equal(2, Carousel.ActualItems);
    }

    [Fact]
    public void A_release_that_arrives_while_the_menu_opens_is_shown()
    {
        Data.MainMenuSections.Clear();
        Section("old", 1, null);
        Section("older", 2, null);
        SceneManager.Instance.PushScene(new MainMenuSceneModel());
        Driver.Until(() => SceneManager.Instance.SceneController is MainMenuSceneController menu
            && menu.SectionsStartAnchor.Object.Children.Any(section => section.Name == "MainMenuSectionView-old"), "the first section");
        Section("new", 3, null);
        SceneManager.Instance.ConfigChanged();
        Settle();
        Driver.Until(() => Sections() == "old older new", "the new section", standstill: 5);
    }

    [Fact]
    public void The_back_key_asks_before_the_game_ends()
    {
        Open(new MainMenuSceneModel());
        SceneManager.Instance.SceneController!.BackButtonCallback();
        Press("STAY");
        Assert.False(ModalManager.Instance.ModalIsActive);
        Assert.DoesNotContain(Game.Log, line => line.Contains("the game ends"));
        SceneManager.Instance.SceneController.BackButtonCallback();
        Press("LEAVE");
        Assert.Contains(Game.Log, line => line.Contains("the game ends"));
    }

    [Fact]
    public void The_banner_in_view_stays_in_view_when_another_one_leaves()
    {
        Data.MainMenuBanners.Clear();
        Banner("first", During("short", begins: -5, ends: 20));
        Banner("second", null);
        Banner("third", null);
        Open(new MainMenuSceneModel());
        Driver.Until(() => Carousel.ActualItems == 3, "all banners");
        Carousel.AUTO_SCROLL_THRESHOLD = 1000;
        Carousel.GoToActualIndex(2);
        Wait(21);
        Driver.Until(() => Carousel.ActualItems == 2, "the first one to leave");
        Assert.Equal(1, Carousel.ActualIndexFromPage);
        Assert.Contains("third", Texts());
    }

    [Fact]
    public void A_lonely_banner_is_joined_by_the_next_one()
    {
        Data.MainMenuBanners.Clear();
        Banner("first", null);
        Banner("second", During("later", begins: 20, ends: 1_000));
        Open(new MainMenuSceneModel());
        Wait(21);
        Driver.Until(() => Carousel.ActualItems == 2, "the second one");
    }

    [Fact]
    public void Dismissed_banners_stay_hidden_and_leave_no_gap()
    {
        Me.MainMenuBannersBlacklist = [.. Data.MainMenuBanners.Keys];
        Open(new MainMenuSceneModel());
        Assert.Null(SceneManager.Instance.SceneController!.SceneObject.GetBelow<CarouselView>());
    }

    [Fact]
    public void A_lesson_shows_its_heroes_alone_and_lights_each_of_them_once()
    {
        Data.TutorialStates["gacha_1_open"] = new("gacha_1_open", TutorialPriority.Main, starting: false, "");
        Me.TutorialStates = ["gacha_1_open"];
        Open(new MainMenuSceneModel());
        var packs = Data.Templates[Data.Settings.TutorialMainMenuSectionId].Single(word => word.SymbolId == "tiles").Replacement.Split(',').Length;
        for (var i = 0; i < 3; i++)
        {
            SceneManager.Instance.RefreshCurrentScene();
            Driver.Pass(0.5);
            Assert.Equal(Data.Settings.TutorialMainMenuSectionId, Sections());
            Assert.Null(SceneManager.Instance.SceneController!.SceneObject.GetBelow<CarouselView>());
            Assert.Equal(packs, SceneManager.Instance.SceneController!.SceneObject.GetAllBelow<TemplateAssetView>()
                .Sum(view => view.Object.Children.Count(child => child.IsAlive() && child.Name == "highlight")));
        }
    }

    /// <summary>Banners, notices, tiles and messages: everything whose button opens a place. Slow, since it visits them all.</summary>
    [Fact]
    public void Each_advert_leads_to_a_screen_that_speaks_of_it()
    {
        Open(new ActivityMapModel());
        foreach (var festival in Data.Events.Keys.ToList()) During(festival, begins: -10, ends: 100_000);
        Game.Change(static player => player.Stats.Level = 30);
        List<string> lost = [];
        foreach (var (id, symbols) in Data.Templates)
        {
            string Read(string symbol) => symbols.Find(word => word.SymbolId == symbol)?.Replacement ?? "";
            var location = Read("location");
            if (location == "" || Read("title") == "") continue;
            NavigationUtil.Open(NavigationUtil.Need(location));
            Driver.Pass(0.3);
            Settle();
            // The question about downloads.
            if (Shows("GOOD")) Press("GOOD");
            var texts = TextsOnScreen();
            foreach (var list in Driver.Below<TableRect>()) list.VerticalNormalizedPosition = 0;
            Driver.Pass(0.3);
            texts += TextsOnScreen();
            var promises = Words($"{Read("title")} {Read("accent")}", longest: 3).Concat(Words($"{Read("text")} {Read("soon")}", longest: 4));
            if (!promises.Any(word => texts.Contains(word, StringComparison.OrdinalIgnoreCase))) lost.Add($"{id} -> {location}: {texts}");
            if (ModalManager.Instance.ModalIsActive) ModalManager.Instance.PopModal();
            else SceneManager.Instance.PopScene();
            Settle();
        }
        Assert.True(lost.Count == 0, string.Join("\n", lost));

        string TextsOnScreen() => string.Join(' ', Driver.Below<Label>().Select(static label => label.Text));

        // Short words say nothing.
        static IEnumerable<string> Words(string text, int longest) =>
            text.Split([' ', '.', ',', ':', '!', '\'', '’']).Where(word => word.Length > longest);
    }

    [Theory]
    [InlineData(BadgeType.Store, false, null, true)]
    [InlineData(BadgeType.Store, true, null, false)]
    [InlineData(BadgeType.Inbox, false, null, false)]
    [InlineData(BadgeType.Inbox, false, BadgeType.Nothing, true)]
    [InlineData(BadgeType.Inbox, false, BadgeType.Store, false)]
    public void The_home_tab_shows_a_badge_for_new_offers(BadgeType badge, bool isSeen, BadgeType? linked, bool shows)
    {
        Data.Stores["shop"] = new() { StoreId = "shop" };
        Data.StoreInventories["shop"] = [new() { StoreId = "shop", OfferType = OfferType.Gacha, OfferId = "trunk" },
            new() { StoreId = "shop", OfferType = OfferType.Gacha, OfferId = "gone" }];
        Data.GachaOffers["trunk"] = new() { BadgeType = badge, LinkedGachaOfferId = linked is null ? null : "twin" };
        if (linked is { } other) Data.GachaOffers["twin"] = new() { BadgeType = other };
        Data.MainMenuBadgingCriteria = new() { StoreIds = ["closed", "shop"] };
        (Me.SeenOfferIds, Me.InboxCampaignClaims) = (isSeen ? ["trunk"] : [], []);
        Assert.Equal(shows, HomeBadge.HasClaimable());
    }

    [Fact]
    public void The_shop_button_has_a_badge_until_the_player_has_seen_the_new_offers()
    {
        Open(new MainMenuSceneModel());
        Assert.True(HasBadge());
        Open(NavigationUtil.Need("Store/prop_room"));
        Open(new MainMenuSceneModel());
        Assert.False(HasBadge());

        bool HasBadge() => Driver.Below<ShopBadge>().Single().Badge.Active;
    }

    /// <summary>Advances the clocks of client and server, since the client adopts the server's time.</summary>
    private void Wait(double seconds)
    {
        Game.Server.Clock.Shift += TimeSpan.FromSeconds(seconds);
        Driver.Pass(seconds);
    }

    private static string Sections() => string.Join(' ', SceneManager.Instance.SceneController!.SceneObject.NeedBelow<SceneSectionAnchor>().Object.Children
        .Where(child => child.IsAlive() && child.Active && child.Name.StartsWith("MainMenuSectionView-", StringComparison.Ordinal))
        .Select(child => child.Name.Split('-')[1]));

    private static void Section(string id, int order, Gate2? gate)
    {
        Data.MainMenuSections[id] = new()
        {
            MainMenuSectionId = id, Display = LocalizedString.CreateString(""), DisplayOrder = order, AssetId = "templates/home/places",
            TemplateIds = [], Gate2 = gate,
        };
        Data.SetupData(Data.MainMenuSections[id]);
    }

    private static void Banner(string id, Gate2? gate)
    {
        Data.Templates[id] = [.. Data.Templates["sunrise_trunk"].Select(word =>
            new TemplateReplacement { SymbolId = word.SymbolId, Replacement = word.SymbolId == "action" ? id : word.Replacement })];
        Data.MainMenuBanners[id] = new()
        {
            MainMenuBannerId = id, DisplayOrder = Data.MainMenuBanners.Count, AssetId = "templates/home/banner", TemplateIds = [id], Gate2 = gate,
            TemplatePrefetch = [new(TemplateSymbolType.Sprite, "pictures/packs/sunrise_trunk")],
        };
        Data.SetupData(Data.MainMenuBanners[id]);
    }
}
