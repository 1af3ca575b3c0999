using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>The maps of the campaign's second world, which are paged.</summary>
public sealed class CampaignMapTests : ScreenTest
{
    private const string World2 = "upstairs", Boss = "thorn_garden_14";

    private CampaignMapSceneModel? Shown => SceneManager.Instance.SceneController?.SceneModel as CampaignMapSceneModel;

    [Fact]
    public void The_next_region_is_accessible_after_the_previous_one_is_completed()
    {
        Data.Worlds[World2].Gate2 = null;
        Open(NavigationUtil.Need($"World/{World2}"));
        Assert.Equal("thorn_garden", Shown!.RegionId);
        Assert.True(Shows("Adventure 1 OF 3"));
        Assert.False(Screen.NextQuestButton.Object.ActiveInTree);

        // After the last battle of a region, its story ends, and the map shows the next region.
        SceneManager.Instance.PushScene(NavigationUtil.Need("Settings"));
        Settle();
        Game.Change(player =>
        {
            foreach (var mission in Data.RegionMissionIdsLookup["thorn_garden"].MissionIds) (player.Profile.CompletedMissionMoves ??= [])[mission] = 3;
            (player.Profile.HighestCompletedMissionIds ??= [])[World2] = Boss;
        });
        SceneManager.Instance.PopScene();
        Driver.Until(() => ModalManager.Instance.ModalController?.SceneModel is TutorialAnimaticModalModel { AnimaticGroupID: "thorn_garden" },
            "the end of the region's story");
        ModalManager.Instance.ClearAllModals();
        Driver.Until(() => !Screen.TouchPrevention.Active, "a map that can be touched");
        Settle();
        Assert.Equal("attic_of_stars", Shown!.RegionId);

        World.Tap(Screen.PreviousQuestButton.Object);
        Driver.Until(() => Shows("Adventure 1 OF 3") && Screen.NextQuestButton.Object.ActiveInTree, "the first region");
        Assert.True(Shows("42/42"));
    }

    [Fact]
    public void A_tap_beside_the_details_of_a_mission_makes_room_for_others()
    {
        Data.Worlds[World2].Gate2 = null;
        Open(NavigationUtil.Need($"World/{World2}"));
        Driver.Until(() => !Screen.TouchPrevention.Active, "a map that can be touched");
        var mission = Driver.Below<QuestMapMissionButton>().MinBy(static button => button.Transform.Position.Y)!;
        for (var visit = 0; visit < 2; visit++)
        {
            World.Tap(mission.Object);
            Settle();
            Assert.NotEmpty(Driver.Below<TemplateMissionView>());
            World.Tap(new Vector2(20, World.Screen.Height * 0.6f));
            Driver.Until(() => Driver.Below<TemplateMissionView>().Count == 0, "a map without details");
        }
        var cloud = Driver.Below<MistStepper>()[0].Object.Children[0].Rect;
        var place = cloud.AnchoredPosition;
        Driver.Until(() => cloud.AnchoredPosition != place, "clouds that drift again");
    }

    [Fact]
    public void The_name_of_a_region_stays_until_the_player_scrolls()
    {
        Data.Worlds[World2].Gate2 = null;
        Open(NavigationUtil.Need($"World/{World2}"));
        Driver.Until(() => !Screen.TouchPrevention.Active, "a map that can be touched");
        Driver.Pass(1);
        Assert.Equal(1, Screen.AnimatedQuestName.Color.A);
        World.Pointer.Push(new InputEvent.Wheel(World.Pointer.PlaceOf(Screen.ScrollRect.Object), new(0, 1)));
        Driver.Pass(1.5);
        Assert.False(Screen.AnimatedQuestName.Object.Active);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_mission_that_a_new_release_removes_from_the_map_has_no_details(bool isInRelease)
    {
        var mission = OpenDetails();
        if (isInRelease) Data.Missions[mission.MissionId].DisplayOrder = -1;
        else
        {
            Assert.True(Data.Missions.Remove(mission.MissionId));
            Data.RegionMissionIdsLookup["thorn_garden"].MissionIds.Remove(mission.MissionId);
        }
        ConfigManager.Instance.Use(Data);
        Driver.Until(() => Driver.Below<TemplateMissionView>().Count == 0, "a map without details");
        World.Tap(mission.Object);
        Settle();
        Assert.Empty(Driver.Below<TemplateMissionView>());
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void The_details_of_a_mission_stay_open_when_a_new_release_arrives()
    {
        OpenDetails();
        ConfigManager.Instance.Use(Data);
        Driver.Pass(1);
        Assert.NotEmpty(Driver.Below<TemplateMissionView>());
    }

    [Fact]
    public void A_new_release_may_arrive_while_the_map_opens()
    {
        Data.Worlds[World2].Gate2 = null;
        SceneManager.Instance.PushScene(NavigationUtil.Need($"World/{World2}"));
        Driver.Until(static () => SceneManager.Instance.SceneController is CampaignMapController, "the screen");
        ConfigManager.Instance.Use(Data);
        Settle();
        Assert.True(Shows("Adventure 1 OF 3"));
        Assert.Empty(Game.Errors());
    }

    /// <summary>Opens the map, and the details of its first mission.</summary>
    private QuestMapMissionButton OpenDetails()
    {
        Data.Worlds[World2].Gate2 = null;
        Open(NavigationUtil.Need($"World/{World2}"));
        Driver.Until(() => !Screen.TouchPrevention.Active, "a map that can be touched");
        var mission = Driver.Below<QuestMapMissionButton>().MinBy(static button => button.Transform.Position.Y)!;
        World.Tap(mission.Object);
        Settle();
        Assert.NotEmpty(Driver.Below<TemplateMissionView>());
        return mission;
    }

    private static CampaignMapController Screen => (CampaignMapController)SceneManager.Instance.SceneController!;
}
