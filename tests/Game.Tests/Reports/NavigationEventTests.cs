using Vantorial.Engine;

namespace QV.Tests;

public sealed class NavigationEventTests : ScreenTest
{
    [Fact]
    public void A_press_on_a_place_of_a_team_is_reported_with_what_it_opens()
    {
        var presses = new List<string>();
        Analytics.Instance.Add(new PressRecorder(presses));
        Analytics.Instance.Setup();
        Open(new BattlePreparationSceneModel("moonlit_meadow_1"));
        World.Tap(Driver.Below<ScrollableTeamView>().Single().CurrentHeroes!.LeaderCardRoot.Object);
        Settle();
        Open(new DefenderTeamManagementModel(Data.GuildWarActivities.GetAt(0).Key));
        World.Tap(((DefenderTeamManagementController)SceneManager.Instance.SceneController!).Relics[1].Button.Object);
        Settle();
        Assert.Equal(
            [
                $"BattlePreparation TeamViewTap|0 > HeroDetails {Me.Heroes![Me.LeaderHeroId!].ConfigHeroId}",
                "DefenderTeamManagement TeamViewTap|1 > TeamAddHeroSelection ",
            ],
            presses);
    }

    [Fact]
    public void The_filter_window_is_reported_with_what_its_screen_shows()
    {
        var presses = new List<string>();
        Analytics.Instance.Add(new PressRecorder(presses));
        Analytics.Instance.Setup();
        Open(new HelperSelectionModel("moonlit_meadow_1"));
        World.Tap(Driver.Below<NavigationBar>().Single().SortFilterButton.Object);
        Settle();
        Assert.Equal(["HelperSelection moonlit_meadow_1 > CardFilterModal "], presses);
    }
}
