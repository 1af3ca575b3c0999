using System.Globalization;
using QV.Config;
using QV.Profile;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class GuildWarScreenTests : BattleScreenTest
{
    private const string War = "battle_of_lamps";

    public GuildWarScreenTests()
    {
        // The next Tuesday at 15:00 is in the middle of a match.
        var now = Game.Server.Clock.Source();
        var tuesday = now.Date.AddDays((DayOfWeek.Tuesday - now.DayOfWeek + 7) % 7).AddHours(15);
        Game.Server.Clock.Shift = (tuesday < now ? tuesday.AddDays(7) : tuesday) - now;
        Game.Change(static player => player.Game.FindShared<Guild>("house_btns")!.Add(player, GuildMemberType.Member1));
        Open(new MainMenuSceneModel());
    }

    [Fact]
    public void An_attack_starts_from_the_overview_and_leads_back_to_the_opponents()
    {
        Game.Change(static player =>
        {
            player.Grant(new Reward(player.Game.Config.Relics.Keys.First(), LootItemType.Relic, 1));
            player.Profile.TeamGroups![0].Teams[0].RelicIds[0] = player.Profile.Relics!.Keys.First();
        });
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Press("BATTLE NOW!");
        Assert.True(Shows("CURRENT BATTLE"));
        var power = ((GuildWarPlayerListController)SceneManager.Instance.SceneController!).TeamPower.Text;
        var match = ((GuildWarPlayerListModel)SceneManager.Instance.CurrentSceneModel!).MatchDetails;
        Press(match.TheirPlayers.Where(static player => player.IsAvailableForAttack).MaxBy(static player => player.DefenseTeamPower)!.SocialBasicInfo.Display);
        Assert.Equal(power, Util.Format("PWR {0:+}", double.Parse(Driver.Below<TeamStats>()[0].TeamPower!.Text[4..], CultureInfo.InvariantCulture)));
        Press("TEAM INTEL");
        Press("ATTACK");
        WaitFor("GamerWaitForFirstMatch");
        SceneManager.Instance.SceneController!.BackButtonCallback();
        Until(() => Shows("If you quit, you don't get this back: 1 attack"), "the price of quitting");
        Press("RESUME");
        LoseBattle();
        Until(static () => BattleController.Instance is null || ModalManager.Instance.ModalController is not null, "the result");
        Assert.True(Shows("DEFEAT!"));
        Press("CONTINUE");
        Driver.Until(static () => BattleController.Instance is null, "the way out");
        Settle();
        Assert.Equal(Scene.GuildWarEnemyDetails, SceneManager.Instance.CurrentScene);
        Assert.True(Shows("2/3"));
    }

    [Fact]
    public void An_attack_on_an_opponent_of_somebody_else_is_refused_with_that_name()
    {
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Press("BATTLE NOW!");
        var match = ((GuildWarPlayerListModel)SceneManager.Instance.CurrentSceneModel!).MatchDetails;
        var enemy = match.TheirPlayers.First(static player => player.IsAvailableForAttack).SocialBasicInfo;
        Open(GuildWarEnemyDetailsModel.ModelForGuildWar(enemy.GamerId, match, currentMatch: true, new(Me, match.GuildWarActivity)));
        var mate = Game.Server.Query(static state => state.FindCard(state.FindShared<Guild>("house_btns")!.Members.Keys.First(state.IsBot)))!;
        Game.Server.Change(state =>
        {
            var side = state.FindShared<SharedGuildWar>(match.GuildWarMatchId)!.OpponentsOf(mate.GamerId);
            (side.Find(enemy.GamerId)!.Attacker, side.LockedUntil[enemy.GamerId]) = (mate, long.MaxValue);
        });
        Press("ATTACK");
        var reason = $"{mate.Display} is currently attacking {enemy.Display}.";
        Assert.Contains(Driver.Below<Label>(), label => label.Text.StartsWith(reason, StringComparison.Ordinal));
    }

    [Fact]
    public void Members_who_have_joined_without_defenders_are_listed_with_their_attacks_and_not_as_killed()
    {
        new GuildWarFeature().SignedIn();
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        var opponent = "";
        Game.Change(player =>
        {
            var match = MatchOf(player);
            var enemy = match.OpponentsOf(player.Id).Players[0];
            opponent = enemy.SocialBasicInfo.Display;
            foreach (var joined in new[] { match.SideOf(player.Id)!.Find(player.Id)!, enemy }) (joined.Heroes, joined.HeroesKilled) = ([], []);
        });
        Press("BATTLE NOW!");
        // Opponents find nobody to attack there.
        Assert.Equal((0.6f, true), (RowOf(opponent).Look.Opacity, Shows("KILLED")));
        var opponents = (GuildWarPlayerListModel)SceneManager.Instance.CurrentSceneModel!;
        Open(new GuildWarPlayerListModel(opponents.MatchDetails, GuildWarMatch.Side.Ours, isShowingCurrentMatch: true) { ScrollUtil = opponents.ScrollUtil });
        var own = RowOf(Me.BasicInfo!.Display);
        Assert.Equal(("3 attacks left", 1, false), (own.Status.Text, own.Look.Opacity, Shows("KILLED")));

        // If they become the leader, the open list shows them at the top with that rank.
        Game.Change(static player =>
        {
            var (game, guild, settings) = (player.Game, player.FindGuild()!, player.Game.Config.GuildSettings);
            guild.SetType(guild.Members.First(member => member.Value.MemberType == settings.GuildLeaderType).Key, settings.GuildCoLeaderType, game);
            guild.SetType(player.Id, settings.GuildLeaderType, game);
            MatchOf(player).SideOf(player.Id)!.Players.First(mate => mate.SocialBasicInfo.GamerId != player.Id).RemainingAttacks--;
        });
        PollingManager.Instance.ForcePollAll();
        Driver.Until(() => own.TypeIcon.Object.Active, "the new rank");
        Assert.Equal(own, Driver.Below<GuildWarPlayerInfoView>().MinBy(static row => row.Object.SiblingIndex));

        static SharedGuildWar MatchOf(QV.Server.Player player) => player.Game.FindShared<SharedGuildWar>(player.Profile.GuildWars![War].CurrentMatch!.MatchId)!;
        GuildWarPlayerInfoView RowOf(string name) => Driver.Below<GuildWarPlayerInfoView>().Single(row =>
            row.Object.GetAllBelow<Label>().Exists(label => label.Text == name));
    }

    /// <param name="listsTeams">Whether the list of teams is open at that moment.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Players_choose_no_team_for_an_opponent_whom_others_have_defeated(bool listsTeams)
    {
        new GuildWarFeature().SignedIn();
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Press("BATTLE NOW!");
        var match = ((GuildWarPlayerListModel)SceneManager.Instance.CurrentSceneModel!).MatchDetails;
        var enemy = match.TheirPlayers.First(static player => player.IsAvailableForAttack).SocialBasicInfo.GamerId;
        Open(GuildWarEnemyDetailsModel.ModelForGuildWar(enemy, match, currentMatch: true, new(Me, match.GuildWarActivity)));
        if (listsTeams) Driver.Below<ScrollableTeamView>()[0].OpenTeamList(SceneManager.Instance.CurrentSceneModel!);
        else Press("TEAM INTEL");
        Settle();
        Game.Change(player =>
        {
            var defender = player.Game.FindShared<SharedGuildWar>(match.GuildWarMatchId)!.OpponentsOf(player.Id).Find(enemy)!;
            defender.HeroesKilled = defender.HeroesKilled.ConvertAll(static _ => true);
        });
        PollingManager.Instance.ForcePollAll();
        Driver.Until(() => Shows("DEFENDERS"), "the defeat");
        Assert.False(Shows("CHOOSE YOUR TEAM"));
        if (listsTeams) Press("Team 2");
        Settle();
        Assert.Empty(Game.Errors());
        Assert.Equal((!listsTeams, false), (Shows("Enemy Skills"), Shows("Team Stats")));
    }

    [Theory]
    [InlineData(false, "MATCH UP")]
    [InlineData(true, "WAR TEAM")]
    public void The_team_intel_shows_no_other_team_in_place_of_a_locked_one(bool isPreparation, string firstTab)
    {
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Press("BATTLE NOW!");
        var match = ((GuildWarPlayerListModel)SceneManager.Instance.CurrentSceneModel!).MatchDetails;
        var enemy = match.TheirPlayers.First(static player => player.IsAvailableForAttack).SocialBasicInfo.GamerId;
        Open(isPreparation
            ? GuildWarEnemyDetailsModel.ForPreparation(match, new(Me, match.GuildWarActivity))
            : GuildWarEnemyDetailsModel.ModelForGuildWar(enemy, match, currentMatch: true, new(Me, match.GuildWarActivity)));
        var screen = (GuildWarEnemyDetailsController)SceneManager.Instance.SceneController!;
        var teams = screen.Team.TeamView;
        foreach (var (page, isUnlocked) in new[] { (0, true), (teams.PagingIndicator.PageCount - 1, false), (0, true) })
        {
            teams.ScrollRect.GoToPage(page, snap: true);
            Settle();
            World.Tap(screen.IntelTab.Object);
            Settle();
            Assert.Equal(isUnlocked, Shows("Team Stats"));
            Press(firstTab);
        }
    }

    [Fact]
    public void The_result_of_a_battle_leaves_out_a_victory_that_the_server_refuses()
    {
        Begin(MissionParentType.GuildWar);
        WaitFor("GamerWaitForFirstMatch");
        WeakenEnemies();
        // Somebody else attacks the opponent after a long break.
        Game.Change(static player =>
        {
            var match = player.Game.FindShared<SharedGuildWar>(player.Profile.GuildWars![War].CurrentMatch!.MatchId)!;
            foreach (var defender in match.OpponentsOf(player.Id).Players) defender.Attacker = defender.SocialBasicInfo;
        });
        do
        {
            PlayTurn();
            Driver.Pass(5);
        }
        while (!Shows("EXPIRED"));
        Press("OK");
        Until(() => Shows("DEFEAT!"), "the result");
        Assert.True(Shows("200"));
        Assert.False(Shows("350"));
    }

    /// <summary>The server may know more types of rewards than this version.</summary>
    [Theory]
    [InlineData(LootItemType.Nothing)]
    [InlineData((LootItemType)99)]
    public void The_result_of_a_battle_leaves_out_rewards_without_a_card(LootItemType type)
    {
        Game.Server.Change(state => state.Rules.GuildWar!.DefeatedHero.Add(new Reward("", type, 1)));
        Begin(MissionParentType.GuildWar);
        WaitFor("GamerWaitForFirstMatch");
        WeakenEnemies();
        while (Battle is { } running && running.ActiveStateName != "End") PlayTurn();
        Until(() => Shows("CONTINUE"), "the result");
        Assert.Empty(Game.Errors());
    }

    /// <summary>The server's clock is days ahead of the device's.</summary>
    [Fact]
    public void After_a_cleared_wave_the_ledger_begins_with_the_stats_of_the_team_and_the_time_goes_on()
    {
        Begin(MissionParentType.GuildWar);
        WaitFor("GamerWaitForFirstMatch");
        WeakenEnemies();
        var battle = Battle.Battle;
        while (battle.CurrentWaveIdx == 0) PlayTurn();
        var stats = battle.Pow.Ledger.TakeWhile(static entry => entry.NewWave is null).Count(static entry => entry.EmitStat is not null);
        Assert.Equal(4 * battle.TeamHeroes.Count, stats);
        Assert.InRange((World.Clock.UtcNow - battle.StartTime).TotalMinutes, 0, 10);
    }

    [Fact]
    public void The_views_that_the_configuration_adds_to_a_season_show_it()
    {
        var war = Data.GuildWarActivities[War];
        Data.Assets["widgets"] = new() { AssetId = "widgets", AssetPath = "templates/map/totemWar" };
        (war.WidgetsHeaderAssetId, war.WidgetsHeaderTemplateIds) = ("widgets", war.TotemTemplateIds);
        war.WidgetsHeaderTemplatePrefetch = war.TotemTemplatePrefetch;
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        var view = SceneManager.Instance.SceneController!.SceneObject.NeedBelow<GuildWarActivityView>();
        Assert.Equal($"{war.Display}", view.GetReplacement("{guildwar.display}", isString: true));
        var match = Me.GuildWars![War].CurrentMatch!;
        Assert.Equal((match.MyGuild.Display, match.EnemyGuild.Display),
            (view.GetReplacement("{guildwar.ours.guild.dislay}", isString: true), view.GetReplacement("{guildwar.theirs.guild.dislay}", isString: true)));
        Assert.Empty(Game.Errors());
    }

    /// <param name="path">The buttons that lead from the overview to the screen.</param>
    [Theory]
    [InlineData]
    [InlineData("BATTLE NOW!")]
    [InlineData("BATTLE NOW!", "TEAM")]
    public void The_screens_of_a_guild_war_close_when_the_player_is_removed_from_the_guild(params string[] path)
    {
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        foreach (var button in path) Press(button);
        Game.Change(static player => player.FindGuild()!.Remove(player));
        Settle();
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void Nothing_shows_between_the_two_teams_in_a_tall_window()
    {
        World.Screen.Height = World.Screen.Width * 24 / 10;
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Press("BATTLE NOW!");
        var match = ((GuildWarPlayerListModel)SceneManager.Instance.CurrentSceneModel!).MatchDetails;
        var enemy = match.TheirPlayers[0].SocialBasicInfo.GamerId;
        Open(GuildWarEnemyDetailsModel.ModelForGuildWar(enemy, match, currentMatch: true, new(Me, match.GuildWarActivity)));
        var screen = (GuildWarEnemyDetailsController)SceneManager.Instance.SceneController!;
        var sky = screen.Enemy.Children.Where(static child => child.Get<Image>().IsAlive())
            .Min(child => World.Renderer.ToScreen(child.Transform, child.Rect.Box.Min).Y);
        var ground = World.Renderer.ToScreen(screen.OwnHalf.Transform, screen.OwnHalf.Rect.Box.Max).Y;
        Assert.True(sky < ground, $"the sky ends at {sky}, and the ground at {ground}");
    }

    [Fact]
    public void The_team_intel_about_an_opponent_keeps_its_scroll_position_and_the_chosen_team()
    {
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Press("BATTLE NOW!");
        World.Screen.Height = World.Screen.Width;
        var match = ((GuildWarPlayerListModel)SceneManager.Instance.CurrentSceneModel!).MatchDetails;
        var enemy = match.TheirPlayers.First(static player => player.IsAvailableForAttack);
        TeamUtil.Instance.EquipHero(0, 1, 0, Me.Heroes!.Values.First());
        TeamUtil.Instance.SetTeamGroupForSituation(0, 1, match.GuildWarActivity, sync: false);
        Open(GuildWarEnemyDetailsModel.ModelForGuildWar(enemy.SocialBasicInfo.GamerId, match, currentMatch: true, new(Me, match.GuildWarActivity)));
        Press("TEAM INTEL");
        Page().VerticalNormalizedPosition = 0.4f;
        Open(HeroDetailsSceneModel.ForOwnHero(Me.Heroes!.Keys.First())!);
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal(0.4f, Page().VerticalNormalizedPosition, 0.01f);
        Press("MATCH UP");
        Assert.True(Shows("Team 2"));

        ScrollView Page() => SceneManager.Instance.SceneController!.SceneObject.GetAllBelow<ScrollView>().Find(static view => view.Vertical)!;
    }

    [Fact]
    public void A_look_at_the_defenders_of_a_guild_mate_keeps_the_team_for_the_next_attack()
    {
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Press("BATTLE NOW!");
        var match = ((GuildWarPlayerListModel)SceneManager.Instance.CurrentSceneModel!).MatchDetails;
        var mate = match.OurPlayers.First(static player => player.IsAvailableForAttack).SocialBasicInfo.GamerId;
        TeamUtil.Instance.EquipHero(0, 1, 0, Me.Heroes!.Values.First());
        TeamUtil.Instance.SetTeamGroupForSituation(0, 1, match.GuildWarActivity, sync: false);
        Open(GuildWarEnemyDetailsModel.ModelForGuildWar(mate, match, currentMatch: true, new(Me, match.GuildWarActivity)));
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal((0, 1), TeamUtil.Instance.GetTeamIndexForSituation(match.GuildWarActivity));
    }

    [Fact]
    public void The_skills_of_defenders_are_described_with_the_power_of_their_relics()
    {
        Game.Change(static player => player.Grant(new Reward("safety_curtain", LootItemType.Relic, 24)));
        Game.Send(new Protocol.GuildWar.GuildWarSetTeamRequest([.. Me.Heroes!.Keys.Take(1)], [Me.Relics!.Keys.First()]));
        Open(NavigationUtil.Need($"DefenderTeamGvgSetup/{War}"));
        const string Effect = "Takes 36% less damage.";
        Assert.EndsWith(Effect, Driver.Below<GuildWarEnemySkillView>()[0].SkillDescription.Text);
        Assert.Equal(Effect, Driver.Below<TeamBuffedView>()[0].Description.Text);
    }

    [Fact]
    public void The_result_of_a_match_that_the_server_has_deleted_closes()
    {
        SceneManager.Instance.PushScene(new GuildWarMatchResultModel(War, "lamp_bearers/0/0"));
        Settle();
        Press("OK");
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void The_opponents_stay_in_place_while_others_attack_them()
    {
        new GuildWarFeature().SignedIn();
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Press("BATTLE NOW!");
        var list = (GuildWarPlayerListController)SceneManager.Instance.SceneController!;
        var page = list.List.GetAbove<ScrollView>()!;
        page.VerticalNormalizedPosition = 0.5f;
        Settle();
        var (rows, place, revision) = (Rows(), page.Content.AnchoredPosition, list.Model.MatchDetails.RevisionHash);
        for (var minutes = 0; minutes < 10; minutes += 2)
        {
            Game.Server.Clock.Shift += TimeSpan.FromMinutes(2);
            PollingManager.Instance.ForcePollAll();
            Driver.Pass(1);
        }
        Driver.Until(() => list.Model.MatchDetails.RevisionHash != revision, "an attack");
        Settle();
        Assert.Equal(place, page.Content.AnchoredPosition);
        Assert.Equal(rows, Rows());

        HashSet<GuildWarPlayerInfoView> Rows() => [.. list.List.GetAllBelow<GuildWarPlayerInfoView>()];
    }

    /// <summary>The attack that is spent and the hero who falls must not cancel each other out.</summary>
    [Fact]
    public void A_member_who_defeats_one_hero_has_an_attack_less()
    {
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Press("BATTLE NOW!");
        var match = ((GuildWarPlayerListModel)SceneManager.Instance.CurrentSceneModel!).MatchDetails;
        Open(new GuildWarPlayerListModel(match, GuildWarMatch.Side.Ours, isShowingCurrentMatch: true));
        var (member, rested) = (match.OurPlayers.First(static player => player.RemainingAttacks == 3), CountRested());
        member.RemainingAttacks--;
        member.WavesCleared++;
        match.TheirPlayers.First(static player => player.IsAvailableForAttack).HeroesKilled[0] = true;
        match.SetWithResponse(new() { OurPlayers = match.OurPlayers, TheirPlayers = match.TheirPlayers });
        Settle();
        Assert.Equal(rested - 1, CountRested());

        int CountRested() => Texts().Count(static text => text == "3 attacks left");
    }

    [Fact]
    public void Developers_kill_one_hero_after_the_other_until_they_stop()
    {
        new GuildWarFeature().SignedIn();
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Press("BATTLE NOW!");
        var match = ((GuildWarPlayerListModel)SceneManager.Instance.CurrentSceneModel!).MatchDetails;
        PressOnPage("Test Revision Hash");
        Assert.Contains(Game.Log, static line => line.Contains("Revisions: "));
        Assert.DoesNotContain(Game.Log, static line => line.Contains("Hash conflict"));
        PressOnPage("Test Update: Kill Their Heroes");
        var (before, start) = (Killed(), World.Clock.Time);
        for (var kills = 1; kills <= 3; kills++)
        {
            PollUntil(() => Killed() != before + kills - 1);
            Assert.Equal(before + kills, Killed());
        }
        // The polls come faster than the kills.
        Assert.True(World.Clock.Time - start >= 10);
        PressOnPage("Stop Test Update");
        PollUntil(() => Killed() < before + 3);
        var sent = Game.Send(new Protocol.GuildWar.GuildWarMatchDetailsRequest(match.GuildWarMatchId)).TheirPlayers!;
        Assert.Equal(sent.Sum(static player => player.GetKilledCount()), Killed());

        int Killed() => match.GetKilledHeroesCount(GuildWarMatch.Side.Theirs);

        void PollUntil(Func<bool> condition) => Driver.Until(() =>
        {
            PollingManager.Instance.ForcePollAll();
            Driver.Pass(0.5);
            return condition();
        }, "a poll");

        void PressOnPage(string button)
        {
            ModalManager.Instance.PushModal(new DebugScreenModel { FocusedCategory = "Guild War" });
            Settle();
            Press(button);
            ModalManager.Instance.PopModal();
            Settle();
        }
    }

    [Fact]
    public void Missing_heroes_of_a_player_count_as_fallen_in_the_first_places()
    {
        var view = SceneManager.Instance.SceneController!.SceneObject.Make("guildWar/player").Need<GuildWarPlayerInfoView>();
        view.Setup(new(Me.GetSocialBasicInfo()!, [.. Me.Heroes!.Values.Take(3)], [true, false, true], 0, 0, []), isOurGuild: false, null, static () => { });
        Assert.Equal(["YES", "YES", "YES", "", "YES"],
            Enumerable.Range(0, 5).Select(place => view.GetReplacement($"{{guildwar.player.enemy{place}.defeated}}", isString: false)));
        Assert.Equal("0", view.GetReplacement("{guildwar.player.enemy1.power}", isString: true));
        Assert.NotEqual("0", view.GetReplacement("{guildwar.player.enemy2.power}", isString: true));
    }

    [Theory]
    [InlineData(0, "Battle with ")]
    [InlineData(7, "View Final Standings")]
    public void The_map_shows_one_season_with_its_state(int days, string status)
    {
        Game.Change(static player => player.Stats.Level = 5);
        Game.Server.Clock.Shift += TimeSpan.FromDays(days);
        Game.Poll();
        if (days > 0) Game.Send(new Protocol.GuildWar.GuildWarMatchViewedResultsRequest(Me.GuildWars!["last_battle_of_lamps"].PreviousMatchId));
        Open(NavigationUtil.Need("ActivityMap"));
        Assert.Single(Texts(), "Battle of Lamps");
        Assert.Contains(Texts(), text => text.StartsWith(status, StringComparison.Ordinal));
    }

    [Fact]
    public void The_open_map_announces_the_next_season()
    {
        Game.Change(static player => player.Stats.Level = 5);
        // On Sunday, the season is over.
        Game.Server.Clock.Shift += TimeSpan.FromDays(5);
        Game.Poll();
        Game.Send(new Protocol.GuildWar.GuildWarMatchViewedResultsRequest(Me.GuildWars![War].PreviousMatchId));
        Game.Send(new Protocol.GuildWar.GuildWarSeasonViewedResultsRequest(War));
        Open(NavigationUtil.Need("ActivityMap"));
        Assert.Contains("War Over", Texts());
        Game.Server.Clock.Shift += TimeSpan.FromHours(20);
        Game.SyncClock();
        Settle();
        Assert.Contains(Texts(), static text => text.StartsWith("War Starts", StringComparison.Ordinal));
    }

    /// <param name="hours">The time until a match of the next day, or until the morning before the next season.</param>
    /// <param name="afterwards">The button when a fifth member has joined.</param>
    [Theory]
    [InlineData(24, "BATTLE NOW!")]
    [InlineData(137, "WAR IS COMING")]
    public void A_guild_of_four_reads_that_it_needs_five_members_instead_of_a_countdown(int hours, string afterwards)
    {
        Game.Change(static player =>
        {
            player.LeaveGuild();
            player.Stats.Level = 5;
            var guild = Membership.Create(player, new("socks", DateTimeUTC.Epoc, "The Odd Socks", "ODD", "", GuildJoinType.InviteOnly, 0, "", "", "", [], []));
            for (var mates = 1; mates < 4; mates++) guild.Add(player.Game.Create(), GuildMemberType.Member1);
        });
        Game.Server.Clock.Shift += TimeSpan.FromHours(hours);
        Game.SyncClock();
        Open(NavigationUtil.Need("ActivityMap"));
        Assert.Contains("Five members needed", Texts());
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Assert.Contains("Five members needed", Texts());
        Assert.DoesNotContain(Texts(), static text => text.StartsWith("Next battle", StringComparison.Ordinal));
        Game.Change(static player => player.FindGuild()!.Add(player.Game.Create(), GuildMemberType.Member1));
        Settle();
        Assert.Contains(afterwards, Texts());
        SceneManager.Instance.PopScene();
        Settle();
        Assert.DoesNotContain("Five members needed", Texts());
    }

    [Fact]
    public void The_overview_follows_the_start_of_a_match_that_the_server_has_announced_a_moment_early()
    {
        Me.GuildWars![War].CurrentMatch!.StartTime = DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC().AddSeconds(20));
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Assert.Contains(Texts(), static text => text.StartsWith("Next battle 00m", StringComparison.Ordinal));
        Driver.Pass(20);
        Assert.True(Shows("BATTLE NOW!"));
    }

    /// <param name="hadFrame">Whether the guild had won the same frame before.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Results_of_the_last_season_come_before_the_next_one(bool hadFrame)
    {
        Game.Change(player =>
        {
            var (game, match) = (player.Game, player.Profile.GuildWars![War].CurrentMatch!.MatchId);
            var (guild, leaderboard) = (player.FindGuild()!.Info.GuildId, game.Config.GuildLeaderboards["lamp_bearers"]);
            game.Standings.SetScore(guild, 10_000, leaderboard, Season.Find(leaderboard, game.Config, game.Now)!);
            if (hadFrame) game.FindShared<SharedGuildWar>(match)!.SideOf(player.Id)!.Guild!.FrameAssetId = "pictures/ui/guild_frame_silver";
        });
        Game.Server.Clock.Shift += TimeSpan.FromDays(7);
        Game.Poll();
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Assert.Equal(Scene.GuildWarMatchResult, SceneManager.Instance.CurrentScene);
        Press("CONTINUE");
        Assert.Equal(Scene.GuildWarSeasonResult, SceneManager.Instance.CurrentScene);
        Assert.Equal(!hadFrame, Shows("YOUR NEW FRAME"));
        Press("ALL GUILDS");
        Assert.Equal(Scene.GuildLeaderboard, SceneManager.Instance.CurrentScene);
        SceneManager.Instance.PopScene();
        Settle();
        Press("CONTINUE");
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Assert.True(Shows("BATTLE NOW!"));
    }

    /// <param name="place">From 0; -1 for none.</param>
    [Theory]
    [InlineData(0, "masks")]
    [InlineData(7, "drums")]
    [InlineData(-1, "drums")]
    public void The_standings_show_the_banner_of_the_group_that_a_guild_has_reached(int place, string banner)
    {
        if (place >= 0) Me.GuildWars![War].Positions = new() { [place] = new(0) { GuildInfo = Me.GuildInfo! } };
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        AssertBanner();
        Open(new GuildWarSeasonResultModel(War));
        AssertBanner();

        void AssertBanner()
        {
            var own = Driver.Below<GuildWarPlaceView>().Last();
            Assert.Same(World.Service<Assets>().Get<Picture>($"pictures/ui/war_banner_{banner}"), own.Banner.Object.Need<Image>().Picture);
        }
    }

    [Fact]
    public void The_overview_shows_no_number_of_trophies_before_a_season()
    {
        // The guild keeps some from the last one, which the first match brings.
        Game.Server.Clock.Shift += TimeSpan.FromHours(137);
        Game.SyncClock();
        Open(new GuildWarOverviewModel(War));
        Assert.Equal("---", Driver.Below<GuildWarPlaceView>().Single().Trophies.Text);
    }

    [Fact]
    public void A_screen_whose_season_ends_while_it_is_loading_is_skipped()
    {
        Open(NavigationUtil.Need("ActivityMap"));
        SceneManager.Instance.PushScene(new GuildWarSeasonResultModel(War));
        Driver.Until(static () => SceneManager.Instance.SceneController is GuildWarSeasonResultController { SceneModel: not null }, "the screen");
        Me.GuildWars!.Remove(War);
        Settle();
        Assert.Equal(Scene.ActivityMap, SceneManager.Instance.CurrentScene);
        Assert.IsType<ActivityMapController>(SceneManager.Instance.SceneController);
        Assert.Empty(Game.Errors());
        Open(NavigationUtil.Need("HeroBook"));
    }

    [Fact]
    public void The_overview_offers_no_match_that_has_been_deleted()
    {
        Game.Poll();
        Game.Server.Clock.Shift += TimeSpan.FromDays(1);
        Game.Poll();
        var last = Me.GuildWars![War].PreviousMatchId;
        Game.Send(new Protocol.GuildWar.GuildWarMatchViewedResultsRequest(last));
        Game.Change(player => player.Game.RemoveShared<SharedGuildWar>(last));
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Driver.UntilAnswered();
        Assert.False(((GuildWarOverviewController)SceneManager.Instance.SceneController!).LastBattle.Object.Active);
    }

    [Fact]
    public void The_overview_shows_how_the_last_match_ended()
    {
        Game.Poll();
        Game.Server.Clock.Shift += TimeSpan.FromDays(1);
        Game.Poll();
        var last = Me.GuildWars![War].PreviousMatchId;
        Game.Send(new Protocol.GuildWar.GuildWarMatchViewedResultsRequest(last));
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        var overview = (GuildWarOverviewController)SceneManager.Instance.SceneController!;
        Driver.Until(() => overview.LastScore.Text != "", "the score");
        SceneManager.Instance.PushScene(new GuildWarMatchResultModel(War, last) { IsSeen = true });
        Settle();
        var match = ((GuildWarMatchResultModel)SceneManager.Instance.CurrentSceneModel!).MatchDetails;
        var (ours, theirs) = (match.GetGuildKillCount(GuildWarMatch.Side.Ours), match.GetGuildKillCount(GuildWarMatch.Side.Theirs));
        Assert.Equal($"{(ours > theirs ? "Won" : ours < theirs ? "Lost" : "Draw")} {ours} : {theirs}", overview.LastScore.Text);
    }

    [Fact]
    public void The_open_overview_hides_the_score_of_a_match_once_the_next_one_has_ended()
    {
        Game.Poll();
        Game.Server.Clock.Shift += TimeSpan.FromDays(1);
        Game.Poll();
        Game.Send(new Protocol.GuildWar.GuildWarMatchViewedResultsRequest(Me.GuildWars![War].PreviousMatchId));
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        var overview = (GuildWarOverviewController)SceneManager.Instance.SceneController!;
        Driver.Until(() => overview.LastScore.Text != "", "the score");
        Game.Server.Clock.Shift += TimeSpan.FromDays(1);
        Game.Poll();
        Settle();
        Assert.Equal((true, ""), (overview.LastBattle.Object.Active, overview.LastScore.Text));
    }

    /// <param name="isUpdated">Whether the profile has been updated too.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_way_back_leads_past_a_war_that_a_release_has_removed(bool isUpdated)
    {
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Open(new TeamManagementSceneModel());
        if (isUpdated) Me.GuildWars!.Remove(War);
        else Data.GuildWarActivities.Remove(War);
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void The_page_of_a_war_closes_when_a_new_release_lacks_it()
    {
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Data.GuildWarActivities.Remove(War);
        Me.GuildWars![War] = Server.Stored.Read(Server.Stored.Write(Me.GuildWars[War]), new GuildWarInfo());
        Driver.Until(static () => SceneManager.Instance.CurrentScene == Scene.MainMenu, "the main menu");
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void A_press_on_a_defender_opens_the_hero_who_can_be_swapped()
    {
        Game.Send(new Protocol.GuildWar.GuildWarSetTeamRequest([.. Me.Heroes!.Keys.Take(2)], []));
        Open(NavigationUtil.Need($"DefenderTeamGvgSetup/{War}"));
        var screen = (DefenderTeamManagementController)SceneManager.Instance.SceneController!;
        World.Tap(screen.Heroes[1].Button.Object);
        Settle();
        var details = (HeroDetailsController)SceneManager.Instance.SceneController!;
        Assert.Equal(Me.GuildWarDefenderTeamInfo!.HeroIds[1], details.Model.CurrentHero!.HeroId);
        World.Tap(details.SwapButton.Object);
        Settle();
        Assert.Equal(Scene.TeamAddHeroSelection, SceneManager.Instance.CurrentScene);
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal(Scene.DefenderTeamManagement, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void What_a_player_writes_stands_in_the_chat_of_the_match()
    {
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Press("BATTLE NOW!");
        Open(new GuildWarChatModel(((GuildWarPlayerListModel)SceneManager.Instance.CurrentSceneModel!).MatchDetails, isShowingCurrentMatch: true));
        var chat = (GuildWarChatController)SceneManager.Instance.SceneController!;
        chat.MessageField.Text = "Mind the lamps";
        World.Tap(chat.ChatButton.Object);
        Settle();
        Assert.True(Shows("Mind the lamps"));

        // Both pages tell how old it is.
        Game.Sleep(TimeSpan.FromHours(2));
        Settle();
        Assert.Contains("2h", Texts());
        SceneManager.Instance.PopScene();
        Settle();
        Game.Sleep(TimeSpan.FromHours(2));
        Settle();
        Assert.Contains("4h", Texts());
    }

    [Fact]
    public void A_reader_further_up_in_the_chat_of_a_match_stays_in_place_when_others_write()
    {
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Press("BATTLE NOW!");
        var match = ((GuildWarPlayerListModel)SceneManager.Instance.CurrentSceneModel!).MatchDetails;
        Say(60);
        Open(new GuildWarChatModel(match, isShowingCurrentMatch: true));
        var table = ((GuildWarChatController)SceneManager.Instance.SceneController!).TableRect;
        table.VerticalNormalizedPosition = 0.5f;
        Driver.Pass(0.2);
        var place = table.Content.AnchoredPosition.Y;
        Say(20);
        Assert.Equal(place, table.Content.AnchoredPosition.Y, 0.01);

        void Say(int lines)
        {
            Write(match, lines);
            match.SetWithResponse(Game.Send(new Protocol.GuildWar.GuildWarMatchDetailsRequest(match.GuildWarMatchId) { PollTags = match.PollTags }));
            Settle();
        }
    }

    [Fact]
    public void What_was_read_in_the_chat_of_a_match_is_not_new_on_the_next_visit()
    {
        new GuildWarFeature().SignedIn();
        var first = Visit();
        Write(first, 3);
        Assert.Equal(first.UnseenChatCount + 3, Visit().UnseenChatCount);
        Open(new GuildWarChatModel(((GuildWarPlayerListModel)SceneManager.Instance.CurrentSceneModel!).MatchDetails, isShowingCurrentMatch: true));
        Write(first, 2);
        Assert.Equal(2, Visit().UnseenChatCount);

        GuildWarMatchDetails Visit()
        {
            Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
            Press("BATTLE NOW!");
            return ((GuildWarPlayerListModel)SceneManager.Instance.CurrentSceneModel!).MatchDetails;
        }
    }

    [Fact]
    public void The_chat_of_a_match_is_in_the_new_language_after_the_player_has_changed_it()
    {
        new GuildWarFeature().SignedIn();
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        var match = Me.GuildWars![War].CurrentMatch!;
        Game.Server.Change(state => state.FindShared<SharedGuildWar>(match.MatchId)!.Chat.Add(
            new(state.Time, state.FindCard(state.Bots.First().Id)!, "line") { Text = state.Config.GuildSettings.JoinApplicationDefault }));
        Assert.Equal("I am on time, I know my lines, and I bring biscuits.", LastLine());
        LocalizationManager.ActiveLanguage = "German";
        Assert.Equal("Ich bin pünktlich, kann meinen Text und bringe Kekse mit.", LastLine());

        string LastLine()
        {
            Open(new MainMenuSceneModel());
            var list = GuildWarPlayerListModel.GoToCurrentMatch(match);
            Open(list);
            return list.MatchDetails.ChatMessages[^1].Message;
        }
    }

    /// <summary>Lets a guild mate write into the chat of the match.</summary>
    private void Write(GuildWarMatchDetails match, int lines) => Game.Server.Change(state =>
    {
        var shared = state.FindShared<SharedGuildWar>(match.GuildWarMatchId)!;
        var writer = state.FindCard(state.FindShared<Guild>("house_btns")!.Members.Keys.First(state.IsBot))!;
        for (; lines > 0; lines--) shared.Chat.Add(new(state.Time, writer, Guid.NewGuid().ToString()) { Message = $"Line {lines}" });
    });

    [Fact]
    public void A_result_comes_before_the_next_battle()
    {
        Game.Server.Clock.Shift += TimeSpan.FromDays(1);
        Game.Poll();
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Assert.Equal(Scene.GuildWarMatchResult, SceneManager.Instance.CurrentScene);
        Press("CONTINUE");
        Assert.True(Shows("BATTLE NOW!"));
    }

    [Theory]
    [InlineData(0, new[] { 1, 0, 2 })]
    [InlineData(2, new[] { 1, 2, 3 })]
    [InlineData(4, new[] { 2, 4, 3 })]
    [InlineData(-1, new[] { 1, 0, 2 })]
    public void The_own_guild_stands_in_the_middle(int own, int[] expected)
    {
        var positions = new OrderedMap<int, GuildLeaderboardPositionInfo>();
        for (var place = 0; place < 5; place++)
            positions[place] = new(0) { GuildInfo = new($"{place}", DateTimeUTC.Epoc, "", "", "", GuildJoinType.AutoJoin, 0, "", "", "", [], []) };
        Assert.Equal(expected, GuildWarUtils.ArrangePlaces(positions, $"{own}"));
    }
}
