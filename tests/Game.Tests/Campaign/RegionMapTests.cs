using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>The map of a region as players use it, between the home screen and the battles.</summary>
public sealed class RegionMapTests : ScreenTest
{
    private const string First = "moonlit_meadow_1", Second = "moonlit_meadow_2", Boss = "moonlit_meadow_14";

    private RegionMapSceneModel? Shown => SceneManager.Instance.SceneController?.SceneModel as RegionMapSceneModel;

    [Fact]
    public void The_story_leads_from_home_to_the_first_mission_and_back_to_the_next_mission()
    {
        Open(NavigationUtil.Need("MainMenu"));
        Press("CONTINUE");
        Driver.Until(() => Shows("First Light"), "the popover of the first mission");
        Press("PLAY");
        Assert.Equal(Scene.HelperSelection, SceneManager.Instance.CurrentScene);

        Win(First);
        SceneManager.Instance.PopScene();
        Settle();
        Driver.Until(() => Shows("Odd Socks"), "the popover of the next mission");
        Assert.Equal(Second, Shown!.MissionId);
        // The path to the mission is still being drawn.
        Press("PLAY");
        Assert.Equal(Scene.HelperSelection, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void A_mission_shows_all_that_a_victory_can_bring()
    {
        foreach (var (id, rules) in Content.Book.Write().Rules.Missions)
        {
            if (Data.Missions[id] is not { Region: not null } mission) continue;
            string[] rewards = ["gold", "xp", .. rules.Drops.Select(static drop => drop.Reward.Id)];
            Assert.Equal(rewards.Order(), mission.FeaturedRewardIds!.Order());
            Assert.Equal(rules.FirstVictory.Select(static reward => reward.Id).Order(), (mission.FeaturedFirstVictoryRewardIds ?? []).Order());
        }
        Open(NavigationUtil.Need("Region/moonlit_meadow"));
        Driver.Until(() => Shows("First Light"), "the popover of the first mission");
        var first = Data.Missions[First];
        Assert.Equal([first.FeaturedFirstVictoryRewardIds!.Count, first.FeaturedRewardIds!.Count],
            Driver.Below<MissionNodeRewardList>().Select(static list => list.Object.Children.Count));
    }

    [Fact]
    public void The_first_rewards_of_a_mission_come_with_each_victory()
    {
        foreach (var (id, rules) in Content.Book.Write().Rules.Missions)
        {
            if (Data.Missions[id].Region is null) continue;
            var rare = rules.Drops.Where(static drop => drop.Percent < 100).Select(static drop => drop.Reward.Id);
            Assert.Empty(Data.Missions[id].FeaturedRewardIds!.Take(2).Intersect(rare));
        }
    }

    [Fact]
    public void After_its_boss_a_region_shows_its_story_and_the_next_region_opens()
    {
        foreach (var mission in Data.RegionMissionIdsLookup["moonlit_meadow"].MissionIds.SkipLast(1)) Win(mission);
        Open(NavigationUtil.Need("Region/moonlit_meadow"));
        Assert.Equal(Boss, Shown!.MissionId);
        SceneManager.Instance.PushScene(NavigationUtil.Need("Settings"));
        Settle();
        Win(Boss);
        SceneManager.Instance.PopScene();
        Driver.Until(() => ModalManager.Instance.ModalController?.SceneModel is TutorialAnimaticModalModel, "the end of the region's story");
        ModalManager.Instance.ClearAllModals();
        Driver.Until(() => Shown is { RegionId: "ember_bazaar" }, "the next region");
        Assert.DoesNotContain(SceneManager.Instance.NavigationStack,
            record => record.Model is RegionMapSceneModel { RegionId: "moonlit_meadow", RemoveFromStack: false });
    }

    [Theory]
    [InlineData("CampaignMap", "ember_bazaar_1")]
    [InlineData("Region/moonlit_meadow", Boss)]
    public void A_map_opens_on_its_mission_after_a_story_that_was_missed_when_the_game_closed(string place, string expected)
    {
        foreach (var mission in Data.RegionMissionIdsLookup["moonlit_meadow"].MissionIds) Win(mission);
        SceneManager.Instance.PushScene(NavigationUtil.Need(place));
        Driver.Until(() => ModalManager.Instance.ModalController?.SceneModel is TutorialAnimaticModalModel, "the end of the region's story");
        Settle();
        Press("LET'S GO");
        Driver.Until(() => Map is { TouchPrevention.Active: false } && Shows($"{Data.Missions[expected].Display}"), "the popover of the mission");
        Assert.InRange(World.Pointer.PlaceOf(Map!.AnchorForMission(expected)!.Object).Y, 0, World.Screen.Height);
    }

    [Fact]
    public void The_story_of_a_region_waits_until_a_new_rank_was_celebrated()
    {
        foreach (var mission in Data.RegionMissionIdsLookup["moonlit_meadow"].MissionIds) Win(mission);
        SceneManager.Instance.PushScene(NavigationUtil.Need("CampaignMap"));
        Game.Change(static player => player.Grant(new Profile.Reward("xp", Config.LootItemType.Currency, Data.PlayerLevelCurve[1].Xp)));
        Driver.Until(() => ModalManager.Instance.ModalController?.SceneModel is PlayerRankUpModel, "the celebration");
        var celebration = ModalManager.Instance.ModalController;
        Settle();
        Driver.TapBeside();
        Driver.Pass(3);
        Assert.Same(celebration, ModalManager.Instance.ModalController);
        Press("CONTINUE");
        Driver.Until(() => ModalManager.Instance.ModalController?.SceneModel is TutorialAnimaticModalModel, "the story");
    }

    [Fact]
    public void PLAY_works_while_the_map_still_scrolls_and_the_map_then_stands_at_the_mission()
    {
        foreach (var mission in Data.RegionMissionIdsLookup["moonlit_meadow"].MissionIds.SkipLast(1)) Win(mission);
        Open(NavigationUtil.Need("Region/moonlit_meadow"));
        Driver.Until(() => Map is { TouchPrevention.Active: false }, "a map that can be touched");
        var node = Map!.GetMissionNode("moonlit_meadow_7")!.NeedBelow<MissionNodePopoverButton>();
        World.Tap(node.Object);
        var play = node.Popover!.Object.NeedBelow<MissionNodeButton>();
        Driver.Until(() => World.Pointer.PlaceOf(play.Object).Y > World.Screen.Height * 0.12f, "the popover");
        Assert.True(Map.TouchPrevention.Active);
        // A slow press near the lower edge.
        var lower = World.Pointer.PlaceOf(play.Object) - new Vector2(0, play.Rect.Height * World.Screen.Scale * 0.4f);
        World.Press(lower);
        World.Run(12);
        World.Release(lower);
        Settle();
        Assert.Equal(Scene.HelperSelection, SceneManager.Instance.CurrentScene);
        SceneManager.Instance.PopScene();
        Settle();
        var place = World.Pointer.PlaceOf(Map!.AnchorForMission("moonlit_meadow_7")!.Object);
        Assert.Equal(World.Pointer.PlaceOf(Map.ScrollRect.Object).Y, place.Y, World.Screen.Height * 0.05f);
    }

    [Fact]
    public void A_map_that_does_not_scroll_accepts_touches_immediately()
    {
        Open(NavigationUtil.Need("Region/moonlit_meadow"));
        Driver.Until(() => Map is { TouchPrevention.Active: false }, "a map that can be touched");
        Map!.ScrollRect.Horizontal = Map.ScrollRect.Vertical = false;
        SceneManager.Instance.RefreshCurrentScene(Map.GetMissionNode(First)!.NeedBelow<MissionNodePopoverButton>());
        var start = World.Clock.RealTime;
        Driver.Until(() => !Map.TouchPrevention.Active, "a map that can be touched again");
        Assert.InRange(World.Clock.RealTime - start, 0, 0.2);
    }

    [Fact]
    public void Without_enough_stamina_the_player_can_buy_some_before_a_mission()
    {
        Game.Change(player => player.Profile.Currencies!["stamina"].Amount = 0);
        Open(NavigationUtil.Need("CampaignMap"));
        Driver.Until(() => Shows("First Light"), "the popover of the first mission");
        Press("PLAY");
        Assert.True(Shows("BUY STAMINA?"));
        var gems = Me.Currencies!["gems"].Amount;
        Game.Server.Faults.Inject(Protocol.ErrorReason.RequestSpecific, "store/purchase");
        Press("10");
        Assert.False(ModalManager.Instance.ModalIsActive);
        Assert.True(Shows("OFFER CHANGED"));
        Press("OK");
        Assert.Equal(gems, Me.Currencies["gems"].Amount);

        Driver.Until(() => Shows("PLAY"), "the popover");
        Press("PLAY");
        Game.Server.Faults.Inject(Server.FaultKind.Break, "store/purchase", times: 3);
        Press("10");
        Assert.True(Shows("Purchasing..."));
        Press("RETRY");
        Assert.Equal((30, gems - 10), (Me.Currencies["stamina"].Amount, Me.Currencies["gems"].Amount));
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    [Fact]
    public void A_map_can_have_a_viewport_a_header_and_a_drawing_order_of_its_own()
    {
        var region = Data.Regions["moonlit_meadow"];
        var usual = region.MapAssetId;
        Data.Assets["map"] = new() { AssetId = "map", AssetPath = "templates/samples/regionMap" };
        region.MapAssetId = "map";
        Open(NavigationUtil.Need("Region/moonlit_meadow"));
        var screen = (RegionMapController)SceneManager.Instance.SceneController!;
        var own = screen.ScrollRect;
        Assert.Same(own, Driver.Below<ScrollRectParallax>().Single().ScrollRect);
        // Otherwise there would be nothing to scroll.
        Assert.Equal(screen.UnmanagedRectRoot.Height, own.Rect.Height, 1f);
        Assert.True(own.Content.Height > own.Rect.Height);
        var places = own.Object.NeedBelow<MissionNodeView>().Object.Parent!.Parent!.Children;
        Assert.Equal(places.OrderByDescending(static place => place.Rect.AnchoredPosition.Y), places);
        Assert.Equal(40, screen.MapHeaderRoot.Object.Children.Single(static part => part.Name == "header").Rect.Height);

        region.MapAssetId = usual;
        SceneManager.Instance.RefreshCurrentScene();
        Driver.Until(() => screen.ScrollRect != own, "the usual map");
        Assert.True(screen.ScrollRect.Object.ActiveInTree);
        Assert.True(screen.AnchorForMission(First)!.Object.ActiveInTree);
    }

    [Fact]
    public void A_tap_ends_the_long_way_over_a_new_map()
    {
        SceneManager.Instance.PushScene(NavigationUtil.Need("Region/moonlit_meadow"));
        Driver.Until(() => Map is { TouchPrevention.Active: true } && SceneManager.Instance.InteractionEnabled, "the moving map");
        var begun = World.Clock.Time;
        World.Tap(Map!.TouchPrevention);
        Driver.Until(() => !Map.TouchPrevention.Active, "a map that can be touched");
        Assert.InRange(World.Clock.Time - begun, 0, 2);
        Assert.True(Shows("First Light"));
    }

    [Fact]
    public void A_mission_that_is_pressed_while_the_map_waits_to_refresh_stays_open()
    {
        Win(First);
        Open(NavigationUtil.Need("Region/moonlit_meadow"));
        SceneManager.Instance.PushScene(NavigationUtil.Need("Settings"));
        Settle();
        Win(Second);
        SceneManager.Instance.PopScene();
        var next = $"{Data.Missions["moonlit_meadow_3"].Display}";
        Driver.Until(() => Map is { TouchPrevention.Active: false } && Shows(next), "the popover of the next mission");
        SceneManager.Instance.RefreshCurrentScene();
        var old = Map!.GetMissionNode(First);
        World.Tap(old!.NeedBelow<MissionNodePopoverButton>().Object);
        Driver.Until(() => !old.IsAlive(), "the new map");
        Settle();
        Assert.True(Shows("First Light"));
        Assert.False(Shows(next));
    }

    [Fact]
    public void Taps_during_a_refresh_do_no_harm()
    {
        Win(First);
        Open(NavigationUtil.Need("Region/moonlit_meadow"));
        Driver.Until(() => Map is { TouchPrevention.Active: false }, "a map that can be touched");
        var old = Map!.GetMissionNode(First)!;
        SceneManager.Instance.RefreshCurrentScene();
        // A touch begins and ends within each frame.
        while (old.IsAlive())
        {
            var place = World.Pointer.PlaceOf(old.NeedBelow<MissionNodePopoverButton>().Object);
            World.Pointer.Push(new InputEvent.PointerDown(place));
            World.Pointer.Push(new InputEvent.PointerUp(place));
            World.Run();
        }
        Settle();
        Assert.Empty(Game.Errors());
        Assert.False(Map.TouchPrevention.Active);
    }

    [Fact]
    public void The_paths_between_missions_stay_when_a_modal_closes()
    {
        Win(First);
        Open(NavigationUtil.Need("Region/moonlit_meadow"));
        Driver.Until(() => Map is { TouchPrevention.Active: false }, "a map that can be touched");
        var dots = Places();
        Assert.NotEmpty(dots);
        var old = Map!.GetMissionNode(First);
        ModalManager.Instance.PushModal(NavigationUtil.Need("Store/Gem"));
        Settle();
        ModalManager.Instance.PopModal();
        Driver.Until(() => !old.IsAlive(), "the new map");
        Settle();
        Assert.Equal(dots, Places());

        List<(string, System.Numerics.Vector3)> Places() =>
            [.. Driver.Below<QuestMapMissionPathDot>().Select(static dot => (dot.Object.Name, dot.Transform.LocalPosition))];
    }

    private static RegionMapController? Map => SceneManager.Instance.SceneController as RegionMapController;

    /// <summary>Wins a mission as if on another device. It pays no experience, since rank-up screens would open first.</summary>
    private void Win(string mission) => Game.Change(player =>
    {
        (player.Profile.CompletedMissionMoves ??= [])[mission] = 3;
        (player.Profile.HighestCompletedMissionIds ??= [])["theatre"] = mission;
    });
}
