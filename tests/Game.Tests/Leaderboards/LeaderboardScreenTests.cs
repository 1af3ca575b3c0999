using QV.Content;
using QV.Protocol;
using QV.Protocol.Leaderboard;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class LeaderboardScreenTests : ScreenTest
{
    /// <summary>Moves the clock into the main phase of a masquerade, which begins on Mondays at noon.</summary>
    public LeaderboardScreenTests()
    {
        var now = Game.Server.Clock.Source();
        var wednesday = now.Date.AddDays(((int)DayOfWeek.Wednesday - (int)now.DayOfWeek + 7) % 7).AddHours(12);
        Game.Server.Clock.Shift = wednesday - now;
        Game.Poll();
    }

    /// <param name="isOpen">Whether the screen is complete, or still requests its first page, whose response can bring the release.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_leaderboard_closes_when_a_new_release_lacks_it(bool isOpen)
    {
        Open(new MainMenuSceneModel());
        SceneManager.Instance.PushScene(LeaderboardSceneModel.Open(Leaderboards.HallOfMasks)!);
        if (isOpen) Settle();
        else Driver.Until(static () => SceneManager.Instance.SceneController is LeaderboardSceneController { SceneModel: not null }, "the first page");
        Data.Leaderboards.Remove(Leaderboards.HallOfMasks);
        SceneManager.Instance.ConfigChanged();
        Settle();
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void The_rewards_of_leagues_leave_out_heroes_that_a_new_release_lacks()
    {
        Open(NavigationUtil.Need("Leaderboard/masquerade_league"));
        Data.Heroes.Clear();
        Press("LEAGUES");
        Assert.Empty(Game.Errors());
    }

    /// <param name="isCovered">Whether another screen is open when the season changes.</param>
    [Theory]
    [InlineData("Leaderboard/masquerade_league", false)]
    [InlineData("Leaderboard/masquerade_league", true)]
    [InlineData("GuildLeaderboard/masquerade_troupes", false)]
    public void An_open_leaderboard_moves_on_to_the_next_season(string place, bool isCovered)
    {
        Game.Change(static player => player.Game.FindShared<Guild>("house_btns")!.Add(player, Config.GuildMemberType.Member1));
        Game.Change(static player => player.ScoreBattle(123_000_000, player.Game.Now));
        Open(new MainMenuSceneModel());
        Open(NavigationUtil.Need(place));
        Assert.True(ShowsScore());
        if (isCovered) Open(NavigationUtil.Need("Settings"));
        Game.Server.Clock.Shift += TimeSpan.FromDays(7);
        Game.SyncClock();
        if (isCovered) SceneManager.Instance.PopScene();
        Settle();
        Assert.IsAssignableFrom<StandingsSceneModel>(SceneManager.Instance.CurrentSceneModel);
        Assert.False(ShowsScore());
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);

        // The score of a guild includes that of its other members.
        bool ShowsScore() => Driver.Below<Label>().Any(static label => label.Text.StartsWith("123,", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_leaderboard_that_stays_open_for_hours_shows_the_present_scores(bool isCovered)
    {
        Game.Change(static player => player.ScoreBattle(123_000_000, player.Game.Now));
        Open(NavigationUtil.Need("Leaderboard/masquerade_league"));
        Game.Change(static player => player.ScoreBattle(333_000_000, player.Game.Now));
        if (isCovered) Open(NavigationUtil.Need("Settings"));
        Game.Sleep(TimeSpan.FromHours(2));
        Driver.Pass(1);
        if (isCovered) SceneManager.Instance.PopScene();
        Settle();
        Assert.Contains(Texts(), static text => text.StartsWith("456,", StringComparison.Ordinal));
    }

    [Fact]
    public void An_open_leaderboard_replaces_the_top_league_of_the_last_season_when_the_next_one_starts()
    {
        // The next season has been announced, and starts at noon.
        Game.Server.Clock.Shift += TimeSpan.FromDays(4.75);
        Game.SyncClock();
        Open(LeaderboardSceneModel.Open(Leaderboards.Masquerade)!);
        Press("OPAL");
        var last = BestScore();
        Game.Server.Clock.Shift += TimeSpan.FromDays(0.3);
        Game.SyncClock();
        Settle();
        Assert.InRange(BestScore(), 0, last / 2);

        static long BestScore()
        {
            var model = (LeaderboardSceneModel)SceneManager.Instance.CurrentSceneModel;
            Assert.Equal(LeaderboardTab.TopLeague, model.Mode);
            return model.TopLeagueDataSource!.PositionInfoForPosition(0, setAsUsed: false)!.Score;
        }
    }

    [Fact]
    public void A_guild_without_a_score_only_knows_the_name_of_its_leaderboard()
    {
        var label = new SceneObject("text", World.PersistentScene.Root, layout: true)
            .Add(new Label { Text = "{leaderboard.display}: {positionLabel} {topGuild0.display}" });
        label.Object.Add(new GuildLeaderboardText { LeaderboardId = "masquerade_troupes" });
        World.Run();
        Assert.Equal("Masquerade of the Troupes: - -", label.Text);
    }

    [Fact]
    public void A_text_shows_another_leaderboard_at_once()
    {
        var label = new SceneObject("text", World.PersistentScene.Root, layout: true).Add(new Label { Text = "{leaderboard.display}: {topPlayer0.display}" });
        var text = label.Object.Add(new LeaderboardText());
        World.Run();
        Assert.Equal("-: -", label.Text);
        text.LeaderboardId = Leaderboards.HallOfMasks;
        World.Run();
        Assert.StartsWith("Hall of Masks: ", label.Text);

        // Rows of lists are copies.
        var copy = label.Object.Copy(World.PersistentScene.Root).Need<Label>();
        World.Run();
        Assert.Equal(label.Text, copy.Text);
    }

    [Fact]
    public void Leaderboards_without_leagues_stop_nobody_and_their_screens_open()
    {
        Game.Change(static player => player.Game.FindShared<Guild>("house_btns")!.Add(player, Config.GuildMemberType.Member1));
        Game.Change(static player => player.ScoreBattle(100, player.Game.Now));
        foreach (var data in new[] { Data, Game.Server.Query(static game => game.Config) })
        {
            foreach (var leaderboard in data.Leaderboards.Values)
            {
                leaderboard.Leagues!.Clear();
                leaderboard.Setup(data);
            }
            foreach (var leaderboard in data.GuildLeaderboards.Values)
            {
                leaderboard.Leagues!.Clear();
                leaderboard.Setup(data);
            }
        }
        Game.SignIn();
        Game.Change(static player => player.ScoreBattle(100, player.Game.Now));
        foreach (var id in Data.Leaderboards.Keys) Open(LeaderboardSceneModel.Open(id)!);
        foreach (var id in Data.GuildLeaderboards.Keys) Open(GuildLeaderboardSceneModel.Open(id)!);
        Game.Server.Clock.Shift += TimeSpan.FromDays(7);
        Game.SignIn();
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void A_long_list_is_fetched_page_by_page_while_the_player_scrolls()
    {
        Game.Server.Change(static state =>
        {
            for (var i = 0; i < 699; i++) state.Create().ScoreRaidBoss(Raids.MothQueen, 40_000 + 97 * i, state.Now);
        });
        Game.Change(player => player.ScoreRaidBoss(Raids.MothQueen, 108_000, player.Game.Now));
        var model = (LeaderboardSceneModel)LeaderboardSceneModel.Open(Leaderboards.HallOfMasks)!;
        Open(model);
        Assert.True(Shows("YOU"));

        var requests = ScrollDown(model);
        Assert.True(Shows("1,000"));
        Assert.DoesNotContain("---", Texts());
        Assert.InRange(requests, 1_000 / 50, 25);

        var atRest = model.PlayerLeagueDataSource.Responses.First();
        Game.Pass(5);
        Assert.Same(atRest, model.PlayerLeagueDataSource.Responses.First());

        // The second time, everything comes from pools.
        var objects = Driver.Below<Component>().Count;
        ScrollDown(model);
        Assert.Equal((objects, 5), (Driver.Below<Component>().Count, model.PlayerLeagueDataSource.Responses.Count()));
    }

    [Fact]
    public void A_group_that_nobody_has_reached_shows_its_banner()
    {
        Game.Change(static player => player.ScoreBattle(100, player.Game.Now));
        var league = Data.Leaderboards[Leaderboards.Masquerade].Leagues![Me.Leaderboards![Leaderboards.Masquerade].LeaderboardLeagueId];
        var groups = league.RibbonIds.Select(id => league.Ribbons![id]).ToList();
        // The last two begin behind the last player.
        (groups[^3].PositionEnd, groups[^2].PositionStart, groups[^2].PositionEnd, groups[^1].PositionStart) = (500, 501, 600, 601);
        Open(LeaderboardSceneModel.Open(Leaderboards.Masquerade)!);
        Driver.Below<TableRect>().Single().VerticalNormalizedPosition = 0;
        Settle();
        Assert.All(groups[^2..], group => Assert.True(Shows($"{group.Display}")));
    }

    [Fact]
    public void A_page_that_the_server_refuses_is_requested_once()
    {
        Game.Server.Change(static state =>
        {
            for (var i = 0; i < 199; i++) state.Create().ScoreRaidBoss(Raids.MothQueen, 40_000 + 97 * i, state.Now);
        });
        Game.Change(static player => player.ScoreRaidBoss(Raids.MothQueen, 108_000, player.Game.Now));
        Open(LeaderboardSceneModel.Open(Leaderboards.HallOfMasks)!);
        var refused = Game.Server.Faults.Inject(ErrorReason.RequestSpecific, Protocol_LeaderboardConstants.LeaderboardFetchPageUrl, times: 5);
        Driver.Below<TableRect>().Single().VerticalNormalizedPosition = 0.5f;
        Settle();
        Press("OK");
        Game.Pass(5);
        Assert.Equal((1, Scene.Leaderboard), (refused.Hits, SceneManager.Instance.CurrentScene));
    }

    [Fact]
    public void A_kitchen_rush_is_announced_joined_and_paid_until_the_next_one_while_the_game_stays_open()
    {
        const string rush = Leaderboards.KitchenRush;
        Open(LeaderboardSceneModel.Open(rush)!);
        Assert.Contains("The Kitchen Rush starts with the next interval. Somebody is looking for the spoons.", Texts());
        Pass(minutes: 13);
        Assert.Contains("The interval has begun! Win a mission to join the Kitchen Rush.", Texts());

        Game.Change(static player => player.ScoreBattle(90, player.Game.Now));
        SceneManager.Instance.PopScene();
        Settle();
        Open(LeaderboardSceneModel.Open(rush)!);
        Assert.True(Shows("YOU"));
        Open(new MainMenuSceneModel());
        var (place, best) = (FindPlace(), BestScore());
        Pass(minutes: 12);
        Assert.True(BestScore() > best);
        Assert.NotEqual(place, FindPlace());

        Pass(minutes: 2.2);
        var last = FindPlace();
        Assert.StartsWith("Kitchen · Final Position ", last, StringComparison.Ordinal);
        Pass(minutes: 1.5);
        Open(new MessageCenterSceneModel());
        var title = $"Kitchen Rush: place\u00a0{last["Kitchen · Final Position ".Length..].Split('/')[0]}";
        Assert.True(Shows(title));
        var gold = Game.AmountOf("gold");
        Driver.Below<MessageCell>().Single(cell => cell.TitleText.Text == title).OpenButton.HandleOnClick(trackAnalytics: false);
        Settle();
        Press("CLAIM");
        Assert.True(Game.AmountOf("gold") > gold);

        Pass(minutes: 13.6);
        Open(LeaderboardSceneModel.Open(rush)!);
        Assert.Contains("The interval has begun! Win a mission to join the Kitchen Rush.", Texts());

        string FindPlace() => Assert.Single(Texts(), static text => text.StartsWith("Kitchen · ", StringComparison.Ordinal));
        long BestScore() => Me.LeaderboardTopN!.Single(static list => list.Key.LeaderboardId == rush).Value[0].Score;
    }

    [Fact]
    public void List_widget_and_profile_agree_when_players_overtake_rename_and_delete_themselves()
    {
        var rival = Game.Server.Query(static state => state.Create().Id);
        Score(950_000, rival);
        Score(900_000, Me.BasicInfo!.GamerId);
        AssertPlace(2);
        Score(100_000, Me.BasicInfo.GamerId);
        AssertPlace(1);
        Game.Server.Change(state => state.Find(rival)!.Name = "Somebody New");
        Score(100_000, rival);
        AssertPlace(2);
        Assert.True(Shows("Somebody New"));
        Game.Server.Change(state => state.Delete(state.Find(rival)!));
        Game.Poll();
        AssertPlace(1);
        Assert.False(Shows("Somebody New"));

        void Score(long points, string player)
        {
            Game.Server.Change(state => state.Find(player)!.ScoreBattle(points, state.Now));
            Game.Poll();
        }

        void AssertPlace(int place)
        {
            Open(new MainMenuSceneModel());
            Assert.Contains($"Tin · Position {place}/30", Texts());
            Open(PlayerProfileSceneModel.ViewMyProfile());
            Assert.Contains($"{place}/30", Texts());
            Open(LeaderboardSceneModel.Open(Leaderboards.Masquerade)!);
            var own = Driver.Below<LeaderboardPositionInfoView>().Single(static row =>
                row.Object.GetAllBelow<Label>().Exists(static label => label.Text == "YOU"));
            Assert.Equal(place - 1, own.Position);
        }
    }

    [Fact]
    public void The_tabs_lead_to_the_top_league_and_to_the_rewards_of_all_leagues()
    {
        Game.Change(static player => player.ScoreBattle(1_000, player.Game.Now));
        Open(LeaderboardSceneModel.Open(Leaderboards.Masquerade)!);
        Assert.True(Shows("YOU") && Shows("Champion"));
        Press("OPAL");
        Assert.False(Shows("YOU"));
        Press("LEAGUES");
        Assert.True(Shows("The Moth Queen's Trunk"));
        Press("TIN");
        Press("Champion");
        Assert.Equal(Scene.LeaderboardLeagueRewards, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void The_heading_of_a_ribbon_stays_in_view_above_its_rewards()
    {
        Open(GuildLeaderboardRewardsSceneModel.Open(Leaderboards.Troupes)!);
        var table = Driver.Below<TableRect>().Single();
        var heading = Driver.Below<LeaderboardRibbonBanner>()[0].Object;
        var top = World.Pointer.PlaceOf(heading).Y;
        table.VerticalNormalizedPosition = 0.85f;
        Driver.Pass(0.1);
        Assert.Equal(top, World.Pointer.PlaceOf(heading).Y, tolerance: 20);
    }

    [Fact]
    public void Guilds_have_a_list_of_their_own_with_what_each_member_has_won()
    {
        Game.Change(static player =>
        {
            player.Game.FindGuildByName("Lantern Menders")!.Add(player, Config.GuildMemberType.Member1);
            player.ScoreBattle(1_234, player.Game.Now);
        });
        Open(GuildLeaderboardSceneModel.Open(Leaderboards.Troupes)!);
        Assert.True(Shows("Lantern Menders"));
        Press("YOUR GUILD");
        Assert.True(Shows("1,234"));
        Assert.Equal(Me.GuildInfo!.MemberCount, Driver.Below<LeaderboardPositionInfoView>().Count());

        // Screens of a guild war open the same list with the war's own countdown.
        Assert.Contains("Ends:", Navigation().SubtitleText.Text, StringComparison.Ordinal);
        SceneManager.Instance.PopScene();
        Settle();
        var war = (GuildLeaderboardSceneModel)GuildLeaderboardSceneModel.Open(Leaderboards.Troupes)!;
        war.GuildWarActivityId = Me.GuildWars!.Keys.First();
        Open(war);
        Press("YOUR GUILD");
        Assert.Contains("War", Navigation().SubtitleText.Text, StringComparison.Ordinal);
        var icons = Driver.Below<GuildLeaderboardSoloBannerCurrencyImage>().Select(static mark => mark.Object.Need<Image>()).ToList();
        Assert.Equal(Me.GuildInfo.MemberCount, icons.Count(static icon => icon is { Picture: not null, Color.A: > 0 }));

        // Touring troupes are on the list only, and have members as soon as somebody looks.
        Press("GRAND TOUR");
        Press("The Rainy Day Players");
        Assert.Equal(Scene.GuildDetails, SceneManager.Instance.CurrentScene);
        Assert.NotEmpty(Driver.Below<SocialBasicInfoView>());
    }

    [Fact]
    public void The_members_of_a_guild_are_shown_around_the_player()
    {
        World.Screen.Height = World.Screen.Width;
        Game.Change(static player => player.Game.FindGuildByName("Lantern Menders")!.Add(player, Config.GuildMemberType.Member1));
        Open(GuildLeaderboardSceneModel.Open(Leaderboards.Troupes)!);
        Press("YOUR GUILD");
        Assert.NotEqual(Me.GuildInfo!.MemberCount, Driver.Below<LeaderboardPositionInfoView>().Count());
        Assert.True(Shows("YOU"));
    }

    [Fact]
    public void The_list_of_guilds_follows_the_player_to_another_guild()
    {
        Join("Lantern Menders");
        Open(GuildLeaderboardSceneModel.Open(Leaderboards.Troupes)!);
        Press("YOUR GUILD");
        Open(PlayerProfileSceneModel.ViewMyProfile());
        Join("The Loose Buttons");
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal(Scene.GuildLeaderboard, SceneManager.Instance.CurrentScene);
        Assert.True(Shows("The Loose Buttons"));
        Press("YOUR GUILD");
        Assert.True(Shows("10"));

        void Join(string guild) => Game.Change(player =>
        {
            player.LeaveGuild();
            player.Game.FindGuildByName(guild)!.Add(player, Config.GuildMemberType.Member1);
            player.ScoreBattle(10, player.Game.Now);
        });
    }

    /// <summary>Moves the server's clock, which the game follows.</summary>
    private void Pass(double minutes)
    {
        Game.Server.Clock.Shift += TimeSpan.FromMinutes(minutes);
        ServerTimeManager.Instance.ResetSamples();
        Game.Poll();
        Game.Pass(1);
        Settle();
    }

    /// <summary>Scrolls from the top to the bottom of a list.</summary>
    /// <returns>The number of pages that were requested.</returns>
    private int ScrollDown(LeaderboardSceneModel model)
    {
        var (table, source) = (Driver.Below<TableRect>().Single(), model.PlayerLeagueDataSource);
        var requests = new HashSet<ThriftServer.Response<LeaderboardFetchResponse>>();
        for (var part = 1f; part >= 0; part -= 0.01f)
        {
            table.VerticalNormalizedPosition = part;
            for (var i = 0; i < 3; i++) Game.Pass(0.05);
            Assert.InRange(source.Responses.Count(static response => !response.Done), 0, 1);
            requests.UnionWith(source.Responses);
            Driver.Until(() => source.Responses.All(static response => response.Done), "the page");
        }
        Settle();
        return requests.Count;
    }

    private static NavigationBar Navigation() => ChromeManager.Instance.NavigationBarForLayout(NavigationBarLayout.TitleAndSubtitle, "GUILDLEADERBOARD");
}
