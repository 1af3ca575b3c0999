using Vantorial.Engine;

namespace QV.Tests;

/// <summary>The cards of worlds outside of their maps.</summary>
public sealed class WorldTests : ScreenTest
{
    [Fact]
    public void A_world_tells_how_far_the_player_is_and_opens_its_map()
    {
        Game.Change(player => (player.Profile.HighestCompletedMissionIds ??= [])["theatre"] = "moonlit_meadow_3");
        Open(new ActivityMapModel());
        Assert.True(Shows("Lantern Meadow  3/14"));
        Press("The Paper Theatre");
        Assert.IsType<RegionMapSceneModel>(SceneManager.Instance.SceneController?.SceneModel);
    }

    [Fact]
    public void A_closed_world_names_the_rank_that_opens_it()
    {
        Open(NavigationUtil.Need("Settings"));
        Show("upstairs");
        Assert.True(Shows("Unlocks Rank 8"));
    }

    [Fact]
    public void A_world_shows_its_event_and_goes_with_it()
    {
        Data.Worlds["upstairs"].Gate2 = During("masks", begins: -10, ends: 10);
        Open(NavigationUtil.Need("Settings"));
        var view = Show("upstairs");
        Assert.Equal(("YES", "Ends: {0}"), (view.GetReplacement("{world.phase.main}", false), view.GetReplacement("{world.countdown.format}", true)));
        Assert.True(Shows("Behind the Scenes"));
        Driver.Pass(12);
        Assert.False(Shows("Behind the Scenes"));
    }

    [Fact]
    public void The_story_continues_in_the_next_world()
    {
        Assert.IsType<RegionMapSceneModel>(NavigationUtil.Need("CampaignMap"));
        Data.Worlds["upstairs"].Gate2 = null;
        Game.Change(player => (player.Profile.HighestCompletedMissionIds ??= [])["theatre"] = "tide_pool_14");
        Assert.Equal("thorn_garden", Assert.IsType<CampaignMapSceneModel>(NavigationUtil.Need("CampaignMap")).RegionId);
    }

    private WorldView Show(string id)
    {
        var (world, loader) = (Data.Worlds[id], new AssetLoader());
        TemplateUtilities.PrefetchAssets(loader, world.TotemTemplatePrefetch);
        SceneManager.Instance.SceneController!.SceneObject.GetOrAdd<Group>().StartRoutine(loader.WaitForLoad());
        Driver.Until(() => loader.Done, "the pictures of the world");
        var view = SceneManager.Instance.SceneController.MainPanel!.Object.Make("map/totem").Need<WorldView>();
        view.Setup(world, loader, world.TotemTemplateIds);
        Driver.Pass(0.1);
        return view;
    }
}
