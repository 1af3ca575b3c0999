using QV.Config;
using QV.Content;
using QV.Protocol.Debug;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>The list of raid bosses while others fight them.</summary>
public sealed class RaidBossListTests : ScreenTest
{
    private const string Dragon = "raid_paper_dragon";

    [Fact]
    public void A_strike_changes_one_of_sixty_rows_and_polls_leave_nothing_behind()
    {
        Game.Change(static player =>
        {
            for (var i = 0; i < 60; i++) RaidSpawns.Spawn(player, Dragon, level: i % 5);
        });
        PollingManager.Instance.Add(new RaidBossPoll());
        Open(new MainMenuSceneModel());
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        var rows = Assert.IsType<RaidBossListModel>(SceneManager.Instance.CurrentSceneModel).RaidBossRows.ToList();
        Assert.Equal(60, rows.Count);
        var changed = new List<RaidBossListRow>();
        foreach (var row in rows) row.Observable.Changed += (_, _) => changed.Add(row);
        var views = Views();
        Assert.InRange(views.Count, 3, 12);

        Strike(rows[1].Boss.Id);
        Driver.Until(() =>
        {
            Driver.Pass(1);
            return changed.Count > 0;
        }, "the strike");
        Assert.Equal([rows[1]], changed);
        Assert.Equal(views, Views());
        Assert.True(Shows("87,490 / 87,500"));

        // The memory of the whole process would also count what other tests allocate meanwhile.
        var objects = CountObjects();
        for (var i = 0; i < 200; i++)
        {
            if (i % 10 == 0) Strike(rows[1].Boss.Id);
            PollingManager.Instance.ForcePollAll();
            Driver.Pass(0.1);
        }
        Assert.Equal(views, Views());
        Assert.InRange(CountObjects(), 0, objects + 20);
    }

    [Fact]
    public void A_ball_that_has_ended_without_the_player_was_not_won_by_others()
    {
        // From Thursday to Saturday, when she dances, and to Monday.
        Game.Sleep(TimeSpan.FromDays(2));
        Driver.Pass(1);
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        Assert.True(Shows("Moth Queen's Ball"));
        Game.Sleep(TimeSpan.FromDays(1.6));
        Driver.Pass(1);
        Assert.True(Shows("It's over"));
        Assert.False(Shows("Defeated by others"));
    }

    /// <param name="hasBegun">Whether the player has left a battle without damage.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_ball_that_the_player_has_missed_makes_room_for_the_next_one(bool hasBegun)
    {
        // From Thursday to Friday, when the matinee begins, and to its third day.
        Game.Sleep(TimeSpan.FromHours(13));
        Game.Send(new Protocol.RB.RBListRequest());
        var first = Ball();
        if (hasBegun) Game.Send(new Protocol.RB.RBBattleStartRequest(first.Id, isPowerAttack: false) { TeamIndex = 0, GroupIndex = 0 });
        Game.Sleep(TimeSpan.FromHours(49));
        Game.Send(new Protocol.RB.RBListRequest());
        Assert.NotEqual(first.Id, Ball().Id);
        Assert.True(Ball().IsOngoing);

        Profile.RaidBoss Ball() => Assert.Single(Me.RaidBosses!, static boss => boss.ConfigId == Raids.MothQueen);
    }

    [Fact]
    public void The_log_mentions_a_boss_without_templates_once()
    {
        Game.Change(static player =>
        {
            for (var i = 0; i < 3; i++) RaidSpawns.Spawn(player, Dragon, level: i);
        });
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        Assert.Equal([$"Info: the raid boss {Dragon} has no ListTemplateIds"],
            Game.Log.FindAll(static line => line.Contains("ListTemplateIds", StringComparison.Ordinal)));
    }

    [Fact]
    public void An_activity_can_bring_its_own_heading()
    {
        Data.Assets["heading"] = new() { AssetId = "heading", AssetPath = "templates/gallery/raidHeader" };
        Data.RaidBossActivities["paper_dragon"].ListHeaderAssetId = "heading";
        Game.Send(new SpawnRaidBossRequest(Dragon, 1) { State = $"{Profile.RaidBoss.State.Escaped}" });
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        Assert.True(Shows("The dragon's matinee") && Shows("At the matinee, the dragon wants the stage, and the Moth Queen wants a dance."));
        Assert.False(Shows("AVAILABLE BOSSES"));
        Press("Clear Escaped Bosses");
        Driver.Pass(2);
        Assert.Empty(Me.RaidBosses!);
        Assert.Empty(Views());
    }

    [Fact]
    public void The_navigation_bar_explains_raid_bosses_if_their_header_does_not()
    {
        Data.RaidBossActivities["paper_dragon"].ListHeaderAssetId = "";
        Open(new MainMenuSceneModel());
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        World.Tap(ChromeManager.Instance.Chrome.NavigationBar.RightContainer.Children[0]);
        Settle();
        Assert.True(Shows("Too big for one"));
    }

    [Fact]
    public void A_press_on_a_row_that_comes_without_a_button_opens_the_boss()
    {
        Data.RaidBosses[Dragon].ListAssetId = Data.RaidBosses[Dragon].DetailsAssetId;
        Game.Change(static player => RaidSpawns.Spawn(player, Dragon, level: 0));
        Open(new MainMenuSceneModel());
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        Views().Single().Object.Need<DarkenButton>().HandleOnClick(trackAnalytics: false);
        Settle();
        Assert.Equal(Scene.RaidBossDetails, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void A_view_that_scrolls_away_during_a_strike_can_show_another_boss()
    {
        Game.Change(static player =>
        {
            for (var i = 0; i < 12; i++) RaidSpawns.Spawn(player, Dragon, level: 0);
        });
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        var rows = Assert.IsType<RaidBossListModel>(SceneManager.Instance.CurrentSceneModel).RaidBossRows;
        var isStruck = false;
        rows[0].Observable.Changed += (_, _) => isStruck = true;
        Strike(rows[0].Boss.Id, byOther: true);
        PollingManager.Instance.Add(new RaidBossPoll());
        PollingManager.Instance.ForcePollAll();
        Driver.Until(() => isStruck, "the strike");
        var table = Driver.Below<TableRect>().Single();
        for (var i = 0; i < 12; i++)
        {
            table.VerticalNormalizedPosition = i % 2;
            Driver.Pass(0.1);
        }
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void A_row_that_has_shown_a_series_has_no_lamps_for_another_boss()
    {
        Game.Send(new Protocol.RB.RBListRequest());
        Open(new MainMenuSceneModel());
        var row = SceneManager.Instance.SceneController!.SceneObject.Make("raidBosses/row").Need<RaidBossInstanceView>();
        row.Setup(Me.MultiBosses!.Single().Current, null, []);
        Assert.Equal(3, Lamps());
        Game.Change(static player => RaidSpawns.Spawn(player, Dragon, level: 0));
        row.Setup(Me.RaidBosses!.Single(static boss => boss.ConfigId == Dragon), null, []);
        Assert.Equal(0, Lamps());

        int Lamps() => row.MultiBossIcons.Count(static icon => icon.Object.Active);
    }

    [Fact]
    public void The_header_explains_raid_bosses_and_rewards_open_their_details()
    {
        Open(new MainMenuSceneModel());
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        World.Tap(Driver.Below<TemplateAssetSceneLocation>().Single(static it => it.Object.GetAbove<RaidBossActivityView>() is not null).Object);
        Settle();
        Press("ALL RIGHT");
        Game.Change(static player => RaidSpawns.Spawn(player, Dragon, level: 0));
        Data.RaidBossRewards.Values.SelectMany(static list => list).Single(static reward => reward.RewardItemId == "r1_fire_seer").RewardBaseAsDouble = 5;
        Open(new RaidBossRewardsModel { RaidBossObservable = new(Me.RaidBosses!.Find(static boss => boss.ConfigId == Dragon)!), UseNoScore = true });
        SceneManager.Instance.SceneController!.ScrollToVerticalPosition(0, animate: false);
        Settle();
        World.Tap(Driver.Below<GenericCardSmall>().Last().Object);
        Settle();
        var details = Assert.IsType<HeroDetailsSceneModel>(SceneManager.Instance.CurrentSceneModel);
        Assert.Equal(("r1_fire_seer", 4), (details.Heroes.Single().ConfigHeroId, details.Heroes.Single().Level));
    }

    [Fact]
    public void The_way_back_from_a_boss_skips_the_list_of_an_event_that_is_over()
    {
        Game.Change(static player => RaidSpawns.Spawn(player, Dragon, level: 0));
        Open(new MainMenuSceneModel());
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        Press("Paper Dragon");
        Data.RaidBossActivities["paper_dragon"].Gate2 = During("over", begins: -20, ends: -10);
        SceneManager.Instance.SceneController!.BackButtonCallback();
        Settle();
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void Bosses_are_listed_in_the_order_that_the_player_has_chosen()
    {
        Game.Change(static player =>
        {
            foreach (var (level, hours) in new[] { (7, 3), (2, 9), (4, 1) })
                RaidSpawns.Spawn(player, Dragon, level).Boss.EscapeTime = DateTimeUTC.FromDateTime(player.Game.Now.AddHours(hours));
            foreach (var boss in player.Profile.RaidBosses!.ToList()) player.Game.FindShared<SharedRaidBoss>(boss.Id)!.CopyTo(player);
        });
        Open(new MainMenuSceneModel());
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        Assert.Equal([8, 3, 5], Levels());
        Choose("Max Health");
        Assert.Equal([3, 5, 8], Levels());
        Choose("Time Remaining");
        Assert.Equal([5, 8, 3], Levels());

        void Choose(string order)
        {
            Driver.Below<NavigationBar>().First(static bar => bar.SortFilterButton.Object.ActiveInTree).SortFilterButton.HandleOnClick(trackAnalytics: false);
            Settle();
            Press("Sort By");
            Press(order);
            Press("APPLY");
        }
    }

    /// <param name="hours">When the hidden boss escapes.</param>
    [Theory]
    [InlineData(5, "Nothing matches these filters.")]
    [InlineData(-5, "No boss is here now. The next one is surely being wound up.")]
    public void An_empty_list_tells_whether_the_filters_hide_a_boss(int hours, string text)
    {
        Game.Change(player =>
        {
            var boss = RaidSpawns.Spawn(player, Dragon, level: 0);
            boss.Boss.EscapeTime = DateTimeUTC.FromDateTime(player.Game.Now.AddHours(hours));
            boss.CopyTo(player);
        });
        BossFilterHelper.SetFrenzyFilter(true);
        Open(new MainMenuSceneModel());
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        Assert.Empty(Levels());
        Assert.Equal(text, Assert.Single(((RaidBossListController)SceneManager.Instance.SceneController!).EmptyList.GetAllBelow<Label>()).Text);
    }

    [Fact]
    public void Bosses_that_appear_in_the_open_list_are_reported()
    {
        var listed = new List<int>();
        Analytics.Instance.Add(new ListRecorder(listed));
        PollingManager.Instance.Add(new RaidBossPoll());
        Open(new MainMenuSceneModel());
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        var before = listed[^1];
        Game.Change(static player => RaidSpawns.Spawn(player, Dragon, level: 0));
        PollingManager.Instance.ForcePollAll();
        Driver.Pass(1);
        Assert.Equal(before + 1, listed[^1]);
    }

    private static List<int> Levels() =>
        [.. Assert.IsType<RaidBossListModel>(SceneManager.Instance.CurrentSceneModel).RaidBossRows.Select(static row => row.Boss.Level + 1)];

    private void Strike(string id, bool byOther = false) => Game.Change(player =>
    {
        var boss = player.Game.FindShared<SharedRaidBoss>(id)!.Boss;
        boss.CurrentHealthAsDouble -= 10;
        boss.Revision++;
        if (byOther) boss.LastStrikeGamer = player.Game.Bots.First().Card;
    });

    private List<RaidBossInstanceView> Views() => Driver.Below<RaidBossInstanceView>();

    private int CountObjects()
    {
        Settle();
        return Driver.Below<Component>().Count;
    }

    private sealed class ListRecorder(List<int> listed) : AnalyticsModule
    {
        public override void RaidBossListView(RaidBossActivity activity, List<Profile.RaidBoss> raidBossList) => listed.Add(raidBossList.Count);
    }
}
