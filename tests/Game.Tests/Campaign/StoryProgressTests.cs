using Vantorial.Engine;

namespace QV.Tests;

/// <summary>How the story goes on after the last mission of a region, of a world, and of the whole campaign.</summary>
public sealed class StoryProgressTests : ScreenTest
{
    private const string WhaleMission = "tide_pool_14", LastMission = "grand_theatre_14";

    [Fact]
    public void Home_names_the_rank_that_the_next_chapter_needs()
    {
        Finish("theatre", WhaleMission);
        Open(NavigationUtil.Need("MainMenu"));
        Driver.Until(() => Shows("UNLOCKS AT RANK 8"), "the rank of the next chapter");
        Press("CONTINUE");
        Assert.IsType<ActivityMapModel>(SceneManager.Instance.SceneController?.SceneModel);
    }

    [Fact]
    public void After_the_last_boss_home_stays_in_the_last_region()
    {
        Data.Worlds["upstairs"].Gate2 = null;
        Finish("theatre", WhaleMission);
        Finish("upstairs", LastMission);
        Assert.Equal("grand_theatre", Assert.IsType<CampaignMapSceneModel>(NavigationUtil.Need("CampaignMap")).RegionId);
        Open(NavigationUtil.Need("MainMenu"));
        Driver.Until(() => Shows("CHAPTER 6"), "the last chapter");
    }

    [Fact]
    public void After_the_end_of_the_story_home_leads_to_missing_stars()
    {
        Data.Worlds["upstairs"].Gate2 = null;
        Finish("theatre", WhaleMission);
        Finish("upstairs", LastMission);
        World.Service<StoredSettings>().Set($"story_{Me.BasicInfo!.GamerId}_grand_theatre", 1);
        Game.Change(static player => player.Profile.CompletedMissionMoves!["ember_bazaar_3"] = 99);
        Open(NavigationUtil.Need("MainMenu"));
        Driver.Until(() => Shows("STARS WANTED") && Shows("40/42"), "the region that lacks stars");
        Press("CONTINUE");
        Assert.Equal("ember_bazaar_3", Assert.IsType<RegionMapSceneModel>(SceneManager.Instance.SceneController?.SceneModel).MissionId);
    }

    [Fact]
    public void After_the_last_star_home_leads_to_other_places_without_a_price()
    {
        Data.Worlds["upstairs"].Gate2 = null;
        Finish("theatre", WhaleMission);
        Finish("upstairs", LastMission);
        Open(NavigationUtil.Need("MainMenu"));
        Driver.Until(() => Shows("CHAPTER 6"), "the last chapter");
        Assert.False(Driver.Below<StoryStage>().Single().CostImage.Active);
        // The player has seen the end of the story.
        World.Service<StoredSettings>().Set($"story_{Me.BasicInfo!.GamerId}_grand_theatre", 1);
        Press("CONTINUE");
        Assert.IsType<ActivityMapModel>(SceneManager.Instance.SceneController?.SceneModel);
    }

    [Fact]
    public void A_closing_story_that_was_missed_is_shown_once_on_the_next_map()
    {
        Finish("theatre", "moonlit_meadow_14");
        Open(NavigationUtil.Need("CampaignMap"));
        Driver.Until(() => ModalManager.Instance.ModalController?.SceneModel is TutorialAnimaticModalModel { AnimaticGroupID: "moonlit_meadow" },
            "the end of the region's story");
        ModalManager.Instance.PopModal();
        Settle();
        SceneManager.Instance.PopScene();
        Settle();
        Open(NavigationUtil.Need("CampaignMap"));
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    [Theory]
    [InlineData("theatre", "moonlit_meadow_14", "CampaignMap")]
    [InlineData("upstairs", "thorn_garden_14", "World/upstairs")]
    public void A_map_can_be_touched_after_a_link_has_removed_its_story(string world, string mission, string map)
    {
        Data.Worlds["upstairs"].Gate2 = null;
        Finish(world, mission);
        Open(NavigationUtil.Need(map));
        Driver.Until(() => ModalManager.Instance.ModalController?.SceneModel is TutorialAnimaticModalModel, "the end of the region's story");
        ModalManager.Instance.KillAllModals();
        Driver.Pass(10);
        Assert.True(SceneManager.Instance.SceneController is RegionMapController { TouchPrevention.Active: false }
            or CampaignMapController { TouchPrevention.Active: false });
    }

    [Fact]
    public void The_reward_for_all_stars_of_a_region_is_shown_once()
    {
        World.Service<AutomaticModals>().Muted.Remove(ModalOrder.RegionReward);
        var missions = Data.RegionMissionIdsLookup["moonlit_meadow"].MissionIds;
        Open(new HeroBookSceneModel());
        Game.Change(player =>
        {
            foreach (var id in missions) (player.Profile.CompletedMissionMoves ??= [])[id] = 1;
        });
        Open(new ActivityMapModel());
        Driver.Until(() => Shows("Not one is missing in Lantern Meadow."), "the reward");
        Press("BRAVO");
        Open(new HeroBookSceneModel());
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    [Fact]
    public void Missions_of_the_second_world_show_their_details_before_the_battle()
    {
        Data.Worlds["upstairs"].Gate2 = null;
        Finish("theatre", WhaleMission);
        World.Service<StoredSettings>().Set($"story_{Me.BasicInfo!.GamerId}_tide_pool", 1);
        Open(NavigationUtil.Need("World/upstairs"));
        var map = (CampaignMapController)SceneManager.Instance.SceneController!;
        Driver.Until(() => !map.TouchPrevention.Active, "a map that can be touched");
        World.Tap(map.SceneObject.NeedBelow<QuestMap>().ButtonForMission("thorn_garden_1")!.Object);
        Driver.Until(() => Shows($"{Data.Missions["thorn_garden_1"].Details}"), "the details of the mission");
        Press("PLAY");
        Assert.Equal(Scene.HelperSelection, SceneManager.Instance.CurrentScene);
    }

    private void Finish(string world, string mission) => Game.Change(player =>
    {
        var next = Data.Missions[mission].Region!.NextRegion?.RegionId;
        foreach (var region in Data.WorldRegionIdsLookup[world].RegionIds.TakeWhile(region => region != next))
            foreach (var id in Data.RegionMissionIdsLookup[region].MissionIds) (player.Profile.CompletedMissionMoves ??= [])[id] = 3;
        (player.Profile.HighestCompletedMissionIds ??= [])[world] = mission;
    });
}
