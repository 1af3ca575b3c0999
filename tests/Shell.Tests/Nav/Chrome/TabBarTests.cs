using Vantorial.Engine;
using static QV.TabBar.TabBarButton;

namespace QV.Tests;

public sealed class TabBarTests : ChromeTest
{
    private sealed class Details : SceneModel
    {
        public override Scene Scene => Scene.__DEPRECATED__PvpTower;
        public override string SceneFile => "SampleScreen";
        public override BackgroundLayout BackgroundLayout => BackgroundLayout.VictoryLayout();
        public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
        public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleOnly;
    }

    [Fact]
    public void A_tab_keeps_its_screens_except_those_without_a_tab()
    {
        Press(Team);
        Assert.Equal("TeamManagement", History);
        World.Tap(Chrome.NavigationBar.SegmentedBar.Buttons[2].Object);
        Settle();
        var gear = Screens.CurrentSceneModel;
        Screens.PushScene(new Details());
        Settle();
        Assert.Equal("TeamManagement GearList __DEPRECATED__PvpTower", History);
        Assert.Equal(Team, Tabs.SelectedButton);
        Assert.False(Tabs.Object.ActiveInTree);

        // Touch input doesn't reach the tabs now.
        Tabs.OnButtonPressed(Guild);
        Settle();
        Assert.Equal("GuildLanding", History);
        Press(Team);
        Assert.Equal("TeamManagement GearList", History);
        Assert.Same(gear, Screens.CurrentSceneModel);
    }

    [Fact]
    public void Pressing_the_open_tab_returns_to_its_first_screen()
    {
        var mainMenu = Screens.CurrentSceneModel;
        Press(Home);
        Assert.Same(mainMenu, Screens.CurrentSceneModel);
        Screens.PushScene(new SamplePlaceModel(Scene.PlayerProfile));
        Settle();
        Press(Home);
        Assert.Equal("MainMenu", History);
        Assert.NotSame(mainMenu, Screens.CurrentSceneModel);
    }

    [Fact]
    public void Two_quick_presses_on_a_tab_open_its_first_screen()
    {
        Press(Team);
        World.Tap(Chrome.NavigationBar.SegmentedBar.Buttons[2].Object);
        Settle();
        Press(Guild);
        World.Tap(Tabs.Tabs[Team].NormalButton.Object);
        Settle();
        Assert.Equal("TeamManagement GearList", History);
        World.Tap(Tabs.Tabs[Team].PressedButton.Object);
        Settle();
        Assert.Equal("TeamManagement", History);
    }

    [Fact]
    public void A_tab_that_was_left_on_an_unkept_screen_restarts()
    {
        Screens.LoadSceneRecordStack([new(new Details())]);
        Settle();
        Tabs.OnButtonPressed(Inbox);
        Settle();
        Press(Home);
        Assert.Equal("MainMenu", History);
    }

    [Fact]
    public void Badges_are_shown_on_selected_and_unselected_tabs()
    {
        string[] Shown() => [.. Tabs.Object.GetAllBelow<Label>().Where(label =>
            label.Object.Parent!.Get<Image>() is { Enabled: true } && label.Object.GetAbove<TemplateAssetView>() is null).Select(label => label.Text)];
        Assert.Equal(["3"], Shown());
        Press(Inbox);
        Assert.Equal(["3"], Shown());
        ConfigManager.Data.InboxCampaigns["trunk"] = new() { InboxCampaignId = "trunk", BadgeType = Config.BadgeType.Store, TotalClaims = 1 };
        ProfileManager.Instance.ApplyUpdate(new()
        {
            InboxMessages = [],
            NewHeroes = ["ada", "bob"],
            InboxCampaignClaims = new() { ["trunk"] = new() { InboxCampaignId = "trunk" } }
        });
        Frames(70);
        Assert.Equal(["!", "2"], Shown());
    }

    [Fact]
    public void The_view_on_the_home_tab_exists_once_and_moves_with_the_selection()
    {
        string[] Ribbons() => [.. Tabs.Object.GetAllBelow<TemplateAssetView>().Select(ribbon => ribbon.Object.NeedBelow<Label>().Text)];
        Assert.Equal(["FAIR"], Ribbons());
        Press(Guild);
        Assert.Equal(["FAIR"], Ribbons());
        ConfigManager.Data.Templates["ribbon"][0].Replacement = "SALE";
        Press(Home);
        Assert.Equal(["SALE"], Ribbons());
    }

    [Fact]
    public void A_tutorial_highlights_the_tab_until_the_player_opens_it()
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
