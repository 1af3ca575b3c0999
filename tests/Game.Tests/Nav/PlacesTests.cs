using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests navigation from views that the configuration defines.</summary>
public sealed class PlacesTests : ScreenTest
{
    [Fact]
    public void A_popover_is_as_large_as_what_the_configuration_puts_into_it()
    {
        var page = new SceneObject("page", World.AddScene("Map").Root, layout: true);
        page.Add<Canvas>();
        var loader = new AssetLoader();
        TemplateUtilities.PrefetchAssets(loader, [new(TemplateSymbolType.TemplatePrefab, "play_season")]);
        var loading = SceneManager.Instance.StartRoutine(loader.WaitForLoad());
        Driver.Until(() => loading.Ended, "the template");
        var mission = Data.Missions.Values.First();
        (mission.PopoverAssetId, mission.PopoverTemplateIds) = ("templates/home/notice", ["play_season"]);
        var node = new SceneObject("node", page);
        foreach (var popover in new[] { PopoverUtil.PresentPopover("play_season", node, loader),
            PopoverUtil.CreateMissionPopover(mission, node, PopoverDirection.Top, loader) })
        {
            Driver.Pass(0.1);
            Assert.Equal(58, popover.Rect.Height);
            Assert.Contains("Opening season", popover.Object.GetAllBelow<Label>().Select(label => label.Text));
        }
    }

    [Theory]
    [InlineData(GenericNavigationButton.SceneTarget.MessageCenter, Scene.MessageCenter)]
    [InlineData(GenericNavigationButton.SceneTarget.Guild, Scene.GuildLanding)]
    [InlineData(GenericNavigationButton.SceneTarget.Settings, Scene.Settings)]
    [InlineData(GenericNavigationButton.SceneTarget.Unknown, Scene.ActivityMap)]
    public void A_button_in_a_modal_leads_to_its_screen_and_not_behind_the_modal(GenericNavigationButton.SceneTarget target, Scene scene)
    {
        Open(new ActivityMapModel());
        ModalManager.Instance.PushModal(new SamplePlaceModel(Scene.__DEPRECATED__FriendAddModal));
        Settle();
        var modal = ModalManager.Instance.ModalController!.SceneObject;
        var button = new SceneObject("button", modal).Add(new GenericNavigationButton { Target = target });
        button.OnButtonPressed(null);
        Settle();
        Assert.False(ModalManager.Instance.ModalIsActive);
        Assert.Equal(scene, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void Places_are_found_by_name_and_invalid_ones_are_ignored()
    {
        var hero = Data.Heroes.Keys.First();
        var cases = new Dictionary<string, Scene?>
        {
            ["MainMenu/anything"] = Scene.MainMenu,
            ["mainmenu"] = null,
            [$"HeroDetails/{hero}/30"] = Scene.HeroDetails,
            [$"HeroDetails/{hero}/30:2"] = Scene.HeroDetails,
            [$"HeroDetails/{hero}/x"] = null,
            ["HeroDetails/nobody/1"] = null,
            ["Store/Gem"] = Scene.StoreGems,
            ["Store/prop_room"] = Scene.StoreCurrencies,
            ["Store/gem"] = null,
            ["CampaignMap"] = Scene.RegionMap,
            ["GuildChat"] = Scene.GuildLanding,
            ["GachaDetails/nothing"] = null,
        };
        Assert.Equal(cases.Values, cases.Keys.Select(place => NavigationUtil.ModelForSceneLocation(place)?.Scene));
        foreach (var name in NavigationUtil.Names)
            foreach (var argument in new[] { "", "/", "/////", "/a/b/c:d", "/../..", "/99999999999999999999" })
                NavigationUtil.ModelForSceneLocation(name + argument);
    }

    [Theory]
    [InlineData("HeroDetails", HeroDetailsButtonLayout.None)]
    [InlineData("AnimatedHeroDetails", HeroDetailsButtonLayout.None)]
    [InlineData("HeroCardDetails", HeroDetailsButtonLayout.ViewAllSkins)]
    public void Only_cards_open_the_page_of_a_hero_with_the_button_to_its_skins(string place, HeroDetailsButtonLayout buttons)
    {
        var page = Assert.IsType<HeroDetailsSceneModel>(NavigationUtil.ModelForSceneLocation($"{place}/r2_light_zealot/12:2"));
        Assert.Equal(("r2_light_zealot", 11, 2, buttons),
            (page.Heroes[0].ConfigHeroId, page.Heroes[0].Level, page.Heroes[0].AwakeningLevel, page.ButtonLayout));
        if (place == "HeroCardDetails")
            Assert.Equal(page.ButtonLayout, Assert.IsType<HeroDetailsSceneModel>(CardUtil.DetailsOf("hero/r2_light_zealot/12:2")).ButtonLayout);
    }

    [Fact]
    public void The_page_of_an_offer_stores_the_screen_that_opened_it()
    {
        var offer = NavigationUtil.ModelForSceneLocation($"GachaDetails/{Data.GachaOffers.Keys.First()}", Scene.MainMenu, "tile");
        Assert.Equal("MainMenu|tile", Assert.IsType<GachaDetailsSceneModel>(offer).Origin);
    }

    /// <summary>Checks all targets of banners, tiles, notices and other buttons in the configuration.</summary>
    [Fact]
    public void Every_place_that_content_names_exists()
    {
        var places = from template in Data.Templates
                     from word in template.Value
                     where word.SymbolId == "location" && NavigationUtil.ModelForSceneLocation(word.Replacement) is null
                     select $"{template.Key}: {word.Replacement}";
        Assert.Empty(places);
    }

    [Fact]
    public void Every_place_opens_a_screen()
    {
        BundleManager.Instance.AutomaticDownload = true;
        Open(new MainMenuSceneModel());
        foreach (var model in AllPlaces())
        {
            NavigationUtil.Open(model);
            // Changes of the profile can arrive at any time.
            Driver.Until(() =>
            {
                SceneManager.Instance.RefreshCurrentScene();
                return !SceneManager.Instance.ProcessingPendingSceneRecords;
            }, "the screen");
            Settle();
            var shown = model.IsModal ? ModalManager.Instance.ModalController?.SceneModel : SceneManager.Instance.SceneController?.SceneModel;
            Assert.Equal(model.Scene, shown?.Scene);
            ModalManager.Instance.ClearAllModals();
            Settle();
        }
        Assert.DoesNotContain(Game.Log, line => line.StartsWith("Error", StringComparison.Ordinal));
    }

    [Fact]
    public void Every_screen_keeps_its_scroll_position()
    {
        const float Place = 0.4f;
        BundleManager.Instance.AutomaticDownload = true;
        // On a short page, nearly all lists are longer than the view.
        World.Screen.Height = World.Screen.Width;
        Game.Change(static player =>
        {
            foreach (var id in player.Game.Config.Heroes.Keys.Take(20)) player.Grant(new Profile.Reward(id, LootItemType.Hero, 1));
            foreach (var id in player.Game.Config.Relics.Keys) player.Grant(new Profile.Reward(id, LootItemType.Relic, 1));
        });
        Open(new MainMenuSceneModel());
        var (found, lost) = (new HashSet<Scene>(), new List<string>());
        // Maps scroll to the current mission.
        foreach (var model in AllPlaces().Where(static model => !model.IsModal && model.Scene != Scene.RegionMap))
        {
            SceneManager.Instance.PushScene(model, forcePush: true);
            Settle();
            if (LongList() is not { } left) continue;
            left.VerticalNormalizedPosition = Place;
            Driver.Pass(0.1);
            SceneManager.Instance.PushScene(new HeroTestModel());
            Settle();
            SceneManager.Instance.PopScene();
            Settle();
            found.Add(model.Scene);
            if (LongList()?.VerticalNormalizedPosition is not { } now || Math.Abs(now - Place) > 0.02f) lost.Add($"{model.Scene}");
        }
        Assert.Empty(lost);
        Assert.Superset(new HashSet<Scene> { Scene.MainMenu, Scene.Collection, Scene.HeroBook, Scene.Settings, Scene.StoreCurrencies }, found);

        static ScrollView? LongList() => SceneManager.Instance.SceneController!.SceneObject.GetAllBelow<ScrollView>()
            .Find(static view => view.Vertical && view.Content.Height > view.Rect.Height + 50);
    }

    /// <summary>Leaves out those that only members of a guild can open.</summary>
    private static IEnumerable<SceneModel> AllPlaces()
    {
        var arguments = new Dictionary<string, string>
        {
            ["HeroDetails"] = $"{Data.Heroes.Keys.Last()}/1", ["AnimatedHeroDetails"] = $"{Data.Heroes.Keys.Last()}/1", ["World"] = Data.Worlds.Keys.First(),
            ["Region"] = Data.Regions.Keys.First(), ["DownloadableScene"] = Data.DownloadableScenes.Keys.Last(),
            ["TemplateAssetModal"] = Data.TemplatePrefabs.Keys.First(), ["GachaDetails"] = Data.GachaOffers.Keys.First(), ["Store"] = "prop_room",
        };
        return NavigationUtil.Names.Select(name => NavigationUtil.ModelForSceneLocation($"{name}/{arguments.GetValueOrDefault(name)}")).OfType<SceneModel>()
            .Where(static model => model.IsViewable());
    }
}
