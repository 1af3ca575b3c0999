using Vantorial.Engine;
using static QV.TabBar.TabBarButton;

namespace QV.Tests;

public sealed class TabBarTests : ChromeTest
{
    private sealed class Details : SceneModel
    {
        public override Scene Scene => Scene.Leaderboard;
        public override BackgroundLayout BackgroundLayout => BackgroundLayout.VictoryLayout();
        public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
        public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleOnly;
    }

    [Fact]
    public void A_tab_remembers_its_screens_but_for_those_that_belong_to_none()
    {
        Press(Team);
        Assert.Equal("TeamManagement", History);
        World.Tap(Chrome.NavigationBar.SegmentedBar.Buttons[2].Object);
        Settle();
        var gear = Screens.CurrentSceneModel;
        Screens.PushScene(new Details());
        Settle();
        Assert.Equal("TeamManagement GearList Leaderboard", History);
        Assert.Equal(Team, Tabs.SelectedButton);
        Assert.False(Tabs.Object.ActiveInTree);

        // No finger reaches the tabs now.
        Tabs.OnButtonPressed(Guild);
        Settle();
        Assert.Equal("GuildLanding", History);
        Press(Team);
        Assert.Equal("TeamManagement GearList", History);
        Assert.Same(gear, Screens.CurrentSceneModel);
    }

    [Fact]
    public void The_open_tab_leads_back_to_its_beginning_and_from_there_nowhere()
    {
        var home = Screens.CurrentSceneModel;
        Press(Home);
        Assert.Same(home, Screens.CurrentSceneModel);
        Screens.PushScene(new PlayerProfileSceneModel());
        Settle();
        Press(Home);
        Assert.Equal("MainMenu", History);
        Assert.NotSame(home, Screens.CurrentSceneModel);
    }

    [Fact]
    public void A_tab_left_on_a_screen_that_it_does_not_keep_begins_anew()
    {
        Screens.LoadSceneRecordStack([new(new Details())]);
        Settle();
        Tabs.OnButtonPressed(Inbox);
        Settle();
        Press(Home);
        Assert.Equal("MainMenu", History);
    }

    [Fact]
    public void Badges_count_what_is_new_on_both_looks_of_a_tab()
    {
        string[] Shown() => [.. Tabs.Object.GetAllBelow<Label>().Where(label => label.Object.Parent!.Get<Image>() is { Enabled: true } && label.Object.GetAbove<TemplateAssetView>() is null).Select(label => label.Text)];
        Assert.Equal(["3"], Shown());
        Press(Inbox);
        Assert.Equal(["3"], Shown());
        ConfigManager.Data.InboxCampaigns["trunk"] = new() { InboxCampaignId = "trunk", BadgeType = Config.BadgeType.Store, TotalClaims = 1 };
        ProfileManager.Instance.ApplyUpdate(new() { InboxMessages = [], NewHeroes = ["ada", "bob"], InboxCampaignClaims = new() { ["trunk"] = new() { InboxCampaignId = "trunk" } } });
        Frames(70);
        Assert.Equal(["!", "2"], Shown());
    }

    [Fact]
    public void What_hangs_on_the_home_tab_is_there_on_both_of_its_looks_and_only_once()
    {
        string[] Ribbons() => [.. Tabs.Object.GetAllBelow<TemplateAssetView>().Select(ribbon => ribbon.Object.GetBelow<Label>()!.Text)];
        Assert.Equal(["FAIR"], Ribbons());
        Press(Guild);
        Assert.Equal(["FAIR"], Ribbons());
        ConfigManager.Data.Templates["ribbon"][0].Replacement = "SALE";
        Press(Home);
        Assert.Equal(["SALE"], Ribbons());
    }

    [Fact]
    public void A_lesson_points_at_the_tab_once_until_the_player_goes_there()
    {
        const string lesson = "herodetails_2_highlight";
        ConfigManager.Data.TutorialStates[lesson] = new(lesson, Config.TutorialPriority.Main, starting: false, "");
        ProfileManager.Instance.ApplyUpdate(new() { TutorialStates = [lesson] });
        TutorialManager.Instance.StartRoutine(TutorialManager.Instance.SetupScene());
        Assert.True(Tabs.SetupTabTutorials());
        Assert.True(Tabs.SetupTabTutorials());
        Assert.Single(Tabs.Object.GetAllBelow<TabBar.ButtonHighlight>());
        Press(Team);
        Assert.Empty(Tabs.Object.GetAllBelow<TabBar.ButtonHighlight>());
        Assert.False(Tabs.SetupTabTutorials());
    }
}
