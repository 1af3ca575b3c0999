using System.Collections;
using System.Text.RegularExpressions;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.GuildWar;
using QV.Protocol.Leaderboard;
using QV.Server;
using QV.Wire;

namespace QV.Tests;

public sealed class GuildWarSeasonTests : IDisposable
{
    /// <summary>A season begins on Monday at noon. It has a match each day, the last one from Saturday to Sunday morning.</summary>
    private static readonly DateTime Monday = new(2026, 1, 5, 15, 0, 0, DateTimeKind.Utc);

    private readonly TestGame _game = new(now: Monday.AddDays(1));
    private DateTime _now = Monday.AddDays(1);

    public GuildWarSeasonTests()
    {
        _game.Server.Clock.Source = () => _now;
        _game.SignIn();
    }

    public void Dispose() => _game.Dispose();

    private static Profile.Player Me => ProfileManager.Player;
    private static GuildWarInfo War => Me.GuildWars!["battle_of_lamps"];
    private static GuildWarInfo? LastWar => Me.GuildWars!.GetValueOrDefault("last_battle_of_lamps");

    [Fact]
    public void Guilds_have_a_new_match_each_day_against_the_defenders_of_its_beginning()
    {
        _game.Poll();
        Assert.Empty(Me.GuildWars ?? []);
        _game.Send(new GuildWarSetTeamRequest([Me.Heroes!.Keys.First()], []));
        Join(_game);
        var match = War.CurrentMatch!;
        _game.Send(new GuildWarSetTeamRequest([.. Me.Heroes.Keys.Take(3)], []));
        var details = _game.Send(new GuildWarMatchDetailsRequest(match.MatchId));
        Assert.Single(MeIn(details).Heroes);
        Assert.Equal(details.OurPlayers!.Count, details.TheirPlayers!.Count);
        Assert.Equal(GuildWarKills.Count(details.OurPlayers, details.TheirPlayers, ConfigManager.Data.GuildSettings.MaxMemberCount, 5),
            War.CurrentMatch!.MyGuildKillCount);
        Assert.NotEmpty(Attack(_game, match.MatchId).MissionWaves);

        PassTo(DayOfWeek.Wednesday);
        Assert.Equal((match.MatchId, false), (War.PreviousMatchId, War.PreviousMatchResultsViewed));
        var result = _game.Send(new GuildWarMatchDetailsRequest(match.MatchId));
        Assert.NotNull(result.OurResult);
        Assert.Equal(result.OurResult.FinalScore, War.Positions.Values.Single(static guild => guild.GuildInfo!.GuildId == Me.GuildInfo!.GuildId).Score);
        Assert.Equal(3, MeIn(_game.Send(new GuildWarMatchDetailsRequest(War.CurrentMatch!.MatchId))).Heroes.Count);
        _game.Send(new GuildWarMatchViewedResultsRequest(match.MatchId));
        Assert.True(War.PreviousMatchResultsViewed);
    }

    [Fact]
    public void Players_find_the_match_of_today_as_soon_as_they_have_signed_in()
    {
        Join(_game);
        var match = War.CurrentMatch!.MatchId;
        _now += TimeSpan.FromDays(1);
        _game.SignIn();
        Assert.Equal((match, false), (War.PreviousMatchId, War.PreviousMatchResultsViewed));
        Assert.InRange(War.CurrentMatch!.EndTime.ToDateTime(), _now, _now.AddDays(1));
    }

    [Fact]
    public void A_season_stays_open_while_the_next_one_runs_and_pays_once()
    {
        Join(_game);
        Attack(_game, War.CurrentMatch!.MatchId);
        PassTo(DayOfWeek.Sunday);
        Assert.Equal((GuildWarInfoState.SeasonEnded, false), (War.State, War.SeasonResultsViewed));
        PassTo(DayOfWeek.Monday, week: 1);
        Assert.Equal((GuildWarInfoState.SeasonEnded, false), (LastWar!.State, LastWar.SeasonResultsViewed));
        Assert.Equal((GuildWarInfoState.MatchReady, ""), (War.State, War.PreviousMatchId));
        Assert.NotEqual("", LastWar.PreviousMatchId);
        Assert.Contains(LastWar.Positions.Values, static position => position.GuildInfo!.GuildId == "house_btns");
        Assert.Equal(GuildWarUtils.GetUnviewedResult(LastWar)!.Value.MatchId, LastWar.PreviousMatchId);
        var standing = Me.GuildInfo!.GuildLeaderboards["last_lamp_bearers"];
        Assert.Equal(GuildWarUtils.PlaceOf(LastWar), standing.YourGuildPlacement);
        // Trophies come along, up to a limit.
        Assert.Equal(Math.Min(standing.YourGuildScore, War.ConfigActivity!.MaxInitialGuildLeaderboardScore),
            Me.GuildInfo.GuildLeaderboards["lamp_bearers"].YourGuildScore);

        Assert.False(GuildWarUtils.IsVisible(War.ConfigActivity!));
        _game.Send(new GuildWarMatchViewedResultsRequest(LastWar.PreviousMatchId));
        _game.Send(new GuildWarSeasonViewedResultsRequest(LastWar.ActivityId));
        Assert.True(GuildWarUtils.IsVisible(War.ConfigActivity!) && !GuildWarUtils.IsVisible(LastWar.ConfigActivity!));
        Assert.Equal(1, Prizes);
    }

    [Theory]
    [InlineData("owls", false)]
    [InlineData("owls", true)]
    [InlineData("house_btns", false)]
    public void Trophies_also_come_along_if_no_member_has_played_for_weeks(string id, bool othersPlay)
    {
        _game.Change(player =>
        {
            var game = player.Game;
            if (game.FindShared<Guild>(id) is { } house) house.Add(player, GuildMemberType.Member1);
            else Membership.Create(player, new(id, DateTimeUTC.Epoc, "Night Owls", "OWLS", "", GuildJoinType.InviteOnly, 0, "", "", "", [], []));
            var guild = player.FindGuild()!;
            while (guild.Members.Count < GuildWarActivity.SmallestGuild) guild.Add(game.Create(), GuildMemberType.Member1);
        });
        _game.Change(player =>
        {
            var leaderboard = player.Game.Config.GuildLeaderboards["lamp_bearers"];
            player.Game.Standings.SetScore(id, 70, leaderboard, Season.Find(leaderboard, player.Game.Config, player.Game.Now)!);
        });
        if (othersPlay)
        {
            var other = "";
            _game.Server.Change(state =>
            {
                var player = state.Create();
                state.FindShared<Guild>("house_stars")!.Add(player, GuildMemberType.Member1);
                other = player.Id;
            });
            for (var week = 1; week < 5; week++)
            {
                _now = Monday.AddDays(7 * week);
                _game.Server.Change(state => state.Find(other)!.UpdateGuildWars());
            }
        }
        PassTo(DayOfWeek.Monday, week: 5);
        Assert.InRange(ScoreIn(War), 1, War.ConfigActivity!.MaxInitialGuildLeaderboardScore);
        Assert.Equal(Math.Min(ScoreIn(LastWar!), War.ConfigActivity.MaxInitialGuildLeaderboardScore), ScoreIn(War));

        long ScoreIn(GuildWarInfo war) => war.Positions.Values.Single(guild => guild.GuildInfo!.GuildId == id).Score;
    }

    [Fact]
    public void The_countdown_leads_to_the_next_match_and_at_last_to_the_end_of_the_season()
    {
        Join(_game);
        Assert.True(War.ExpectedNextMatchTime.ToDateTime() > War.CurrentMatch!.EndTime.ToDateTime());
        PassTo(DayOfWeek.Saturday);
        Assert.Equal(War.CurrentMatch!.EndTime.ToDateTime(), War.ExpectedNextMatchTime.ToDateTime());
    }

    [Fact]
    public void Bots_are_listed_with_the_heroes_whom_they_have_defeated()
    {
        Join(_game);
        Pass(TimeSpan.FromHours(17));
        var list = _game.Send(new GuildLeaderboardFetchMembersRequest("lamp_bearers", Me.GuildInfo!.GuildId));
        var fighters = _game.Send(new GuildWarMatchDetailsRequest(War.CurrentMatch!.MatchId)).OurPlayers!;
        Assert.Contains(fighters, static player => player.WavesCleared > 0);
        Assert.All(fighters, fighter =>
            Assert.Equal(fighter.WavesCleared, list.Positions.Values.Single(row => row.Player!.GamerId == fighter.SocialBasicInfo.GamerId).Score));
    }

    [Fact]
    public void Players_who_return_late_read_when_the_bots_commented_on_the_last_hour()
    {
        Join(_game);
        List<DateTime> times = [], expected = [];
        for (var day = DayOfWeek.Tuesday; day < DayOfWeek.Saturday; day++)
        {
            PassTo(day);
            var (id, end) = (War.CurrentMatch!.MatchId, War.CurrentMatch.EndTime.ToDateTime());
            Pass(end - _now - TimeSpan.FromMinutes(5));
            Pass(TimeSpan.FromMinutes(1));
            _game.Change(player => times.AddRange(player.Game.FindShared<SharedGuildWar>(id)!.Chat
                .Where(line => player.Game.Rules.Talk.Lines[GuildWarLines.WarLastHour].Exists(text => text.Key == line.Text?.Key))
                .Select(line => line.Time.ToDateTime())));
            while (expected.Count < times.Count) expected.Add(end.AddHours(-1));
        }
        Assert.NotEmpty(times);
        Assert.All(times.Zip(expected), static line => Assert.InRange(line.First - line.Second, TimeSpan.Zero, TimeSpan.FromMinutes(1)));
    }

    [Fact]
    public void A_release_without_the_activity_ends_the_war_and_still_pays()
    {
        Join(_game);
        Attack(_game, War.CurrentMatch!.MatchId);
        _game.Server.Change(static state => state.Config.GuildWarActivities.Clear());
        PassTo(DayOfWeek.Tuesday, week: 1);
        Assert.Equal(1, Prizes);
        Assert.Empty(Me.GuildWars!);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_release_can_keep_the_last_season_without_the_activity(bool hasRules)
    {
        Join(_game);
        Attack(_game, War.CurrentMatch!.MatchId);
        PassTo(DayOfWeek.Tuesday, week: 1);
        var place = GuildWarUtils.PlaceOf(LastWar!);
        _game.Server.Change(state =>
        {
            var activities = state.Config.GuildWarActivities;
            activities.Remove("battle_of_lamps");
            // The successor is known to the old record, but not to that of a new release.
            var last = new TTinyProtocol();
            activities["last_battle_of_lamps"].Write(last);
            (activities["last_battle_of_lamps"] = new TTinyProtocol(last.Written.ToArray()).Read<Config.GuildWarActivity>()).Setup(state.Config);
            if (!hasRules) state.Rules.Leaderboards.Remove("last_lamp_bearers");
        });
        _game.Poll();
        Assert.Equal(["last_battle_of_lamps"], Me.GuildWars!.Keys);
        Assert.Equal((GuildWarInfoState.SeasonEnded, place), (LastWar!.State, GuildWarUtils.PlaceOf(LastWar)));
        Assert.Null(LastWar.CurrentMatch);
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(3, false)]
    public void Who_comes_back_after_weeks_finds_one_old_season_and_one_new(int weeks, bool hasMatch)
    {
        Join(_game);
        Attack(_game, War.CurrentMatch!.MatchId);
        var match = War.CurrentMatch.MatchId;
        PassTo(DayOfWeek.Tuesday, weeks);
        _game.Poll();
        Assert.Equal((hasMatch ? match : "", GuildWarInfoState.SeasonEnded, false), (LastWar!.PreviousMatchId, LastWar.State, LastWar.SeasonResultsViewed));
        Assert.Equal((GuildWarInfoState.MatchReady, ""), (War.State, War.PreviousMatchId));
        Assert.NotNull(War.CurrentMatch);
        Assert.Equal(1, Prizes);
    }

    [Fact]
    public void The_result_of_a_match_is_offered_until_the_match_is_deleted()
    {
        Join(_game);
        Attack(_game, War.CurrentMatch!.MatchId);
        PassTo(DayOfWeek.Tuesday, week: 2);
        Assert.Equal(GuildWarUtils.ResultType.Match, GuildWarUtils.GetUnviewedResult(LastWar!)!.Value.ResultType);
        PassTo(DayOfWeek.Sunday, week: 2);
        Assert.Equal(GuildWarUtils.ResultType.Season, GuildWarUtils.GetUnviewedResult(LastWar!)!.Value.ResultType);
        Assert.Equal("", LastWar!.PreviousMatchId);
    }

    [Fact]
    public void A_member_who_was_away_is_offered_the_last_match_and_the_last_season()
    {
        using var mate = new TestGame(_game.Server, now: Monday.AddDays(1));
        mate.SignIn();
        Join(mate);
        Join(_game);
        PassTo(DayOfWeek.Thursday);
        var match = WarOf(_game).CurrentMatch!.MatchId;
        PassTo(DayOfWeek.Friday);
        var war = WarOf(mate);
        Assert.Equal((match, false), (war.PreviousMatchId, war.PreviousMatchResultsViewed));
        match = WarOf(_game).CurrentMatch!.MatchId;
        PassTo(DayOfWeek.Tuesday, week: 1);
        war = WarOf(mate, "last_battle_of_lamps");
        Assert.Equal((match, GuildWarInfoState.SeasonEnded, false), (war.PreviousMatchId, war.State, war.SeasonResultsViewed));

        static GuildWarInfo WarOf(TestGame game, string activity = "battle_of_lamps")
        {
            using var entered = game.World.Enter();
            game.Poll();
            return Me.GuildWars![activity];
        }
    }

    [Theory]
    [InlineData(24)]
    [InlineData(-9)]
    public void A_match_goes_on_after_a_moment_in_which_the_clock_showed_another_day(int hours)
    {
        PassTo(DayOfWeek.Wednesday);
        Join(_game);
        var match = War.CurrentMatch!.MatchId;
        Pass(TimeSpan.FromHours(hours));
        Assert.NotEqual(match, War.CurrentMatch!.MatchId);
        Pass(TimeSpan.FromHours(-hours));
        Assert.Equal(match, War.CurrentMatch!.MatchId);
        PassTo(DayOfWeek.Thursday);
        Assert.Equal(match, War.PreviousMatchId);
    }

    [Theory]
    [InlineData(nameof(Rules.Leaderboards))]
    [InlineData(nameof(Data.GuildLeaderboards))]
    [InlineData(nameof(Data.Events))]
    public void A_match_that_ends_while_a_release_lacks_its_leaderboard_or_event_gives_its_trophies_all_the_same(string table)
    {
        Join(_game);
        var match = War.CurrentMatch!.MatchId;
        _game.Change(player => player.Game.FindShared<SharedGuildWar>(match)!.SideOf(player.Id)!.Players[0].WavesCleared = 60);
        Dictionary<object, object?> entries = [];
        _game.Server.Change(state =>
        {
            foreach (var id in TableOf(state).Keys) entries[id] = TableOf(state)[id];
            TableOf(state).Clear();
        });
        PassTo(DayOfWeek.Wednesday);
        PassTo(DayOfWeek.Monday, week: 1);
        _game.Send(new GuildWarMatchDetailsRequest(match));
        _game.Server.Change(state =>
        {
            foreach (var (id, entry) in entries) TableOf(state)[id] = entry;
        });
        _game.Poll();
        Assert.NotEqual(0, _game.Send(new GuildWarMatchDetailsRequest(match)).OurResult!.Delta);

        IDictionary TableOf(GameState state) => (IDictionary)(table == nameof(Rules.Leaderboards) ? state.Rules.Leaderboards : state.Config[table]!);
    }

    [Fact]
    public void Who_joins_after_a_season_is_offered_no_results()
    {
        Join(_game);
        PassTo(DayOfWeek.Sunday);
        using var newcomer = new TestGame(_game.Server, now: _now);
        newcomer.SignIn();
        Join(newcomer);
        using var entered = newcomer.World.Enter();
        newcomer.Poll();
        Assert.Null(GuildWarUtils.GetUnviewedResult(War));
        _now += TimeSpan.FromDays(2);
        newcomer.Poll();
        Assert.Null(LastWar);
    }

    /// <summary>Eight players fight against five. The others join when they look, and can attack.</summary>
    [Fact]
    public void Members_who_join_a_match_leave_the_kills_as_they_are()
    {
        var (guilds, players) = (new[] { "eight", "five" }, new List<string>());
        _game.Server.Change(state =>
        {
            foreach (var (id, size) in guilds.Zip(new[] { 8, 5 }))
            {
                var members = Enumerable.Range(0, size).Select(_ => state.Create()).ToList();
                var guild = Membership.Create(members[0], new(id, DateTimeUTC.Epoc, id, id, "", GuildJoinType.InviteOnly, 0, "", "", "", [], []));
                foreach (var member in members.Skip(1)) guild.Add(member, GuildMemberType.Member1);
                players.AddRange(members.Select(static member => member.Id));
            }
        });
        players.Reverse();
        HashSet<(int, int)> kills = [];
        foreach (var id in players)
            _game.Server.Change(state =>
            {
                var player = state.Find(id)!;
                player.UpdateGuildWars();
                var match = player.Profile.GuildWars!["battle_of_lamps"].CurrentMatch!;
                Assert.Equal(3, match.MyPlayerBattlesRemaining);
                Assert.Contains(match.EnemyGuild.GuildId, guilds);
                kills.Add(match.MyGuild.GuildId == "five" ? (match.MyGuildKillCount, match.EnemyGuildKillCount)
                    : (match.EnemyGuildKillCount, match.MyGuildKillCount));
            });
        Assert.Single(kills);
    }

    [Fact]
    public void A_season_goes_away_after_the_next_one_even_if_that_had_no_match()
    {
        Join(_game);
        Attack(_game, War.CurrentMatch!.MatchId);
        // On Monday morning, the season is announced.
        PassTo(DayOfWeek.Sunday);
        Pass(TimeSpan.FromHours(12));
        Assert.Equal((GuildWarInfoState.NotStarted, true), (War.State, LastWar is not null));
        Pass(TimeSpan.FromDays(7));
        Assert.Equal((GuildWarInfoState.NotStarted, false), (War.State, LastWar is not null));
    }

    [Fact]
    public void A_defender_that_a_release_removes_during_the_match_is_replaced()
    {
        Join(_game);
        var match = War.CurrentMatch!.MatchId;
        _game.Server.Change(state =>
        {
            foreach (var player in state.FindShared<SharedGuildWar>(match)!.Sides.SelectMany(static side => side.Players))
                (player.Heroes[0].ConfigHeroId, player.Relics) = ("removed", [new("relic", "removed", 0, 0, state.Time)]);
        });
        Assert.Equal(5, Attack(_game, match).MissionWaves.Count);
        var details = _game.Send(new GuildWarMatchDetailsRequest(match));
        Assert.All(details.OurPlayers!.Concat(details.TheirPlayers!), static player =>
        {
            Assert.Empty(player.Relics);
            Assert.All(player.Heroes, static hero => Assert.Contains(hero.ConfigHeroId, ConfigManager.Data.Heroes.Keys));
        });
    }

    [Fact]
    public void Two_guilds_of_players_meet_within_two_days_and_share_their_match()
    {
        _game.Server.Change(static state =>
        {
            foreach (var house in state.Rules.Guilds.Select(house => state.FindShared<Guild>(house.Info.GuildId)!).Where(house => !house.IsFull(state)))
            {
                var absent = state.Create();
                absent.PretendAbsence(state.Now.AddDays(-20));
                house.Add(absent, GuildMemberType.Member1);
            }
        });
        using var other = new TestGame(_game.Server, now: Monday.AddDays(1));
        other.SignIn();
        Join(_game);
        Join(other, "house_stars");
        other.Change(static player => player.Heroes.Values.First().Level = 60);
        var days = 0;
        for (; days < 2 && MatchOf(_game) != MatchOf(other); days++)
        {
            Pass(TimeSpan.FromDays(1));
            other.Poll();
        }
        Assert.Equal(MatchOf(_game), MatchOf(other));

        static string MatchOf(TestGame game)
        {
            using var entered = game.World.Enter();
            return War.CurrentMatch!.MatchId;
        }
    }

    [Fact]
    public void Who_leaves_the_guild_can_neither_attack_nor_fight_for_another_one_that_day()
    {
        Join(_game);
        var match = War.CurrentMatch!.MatchId;
        var enemy = _game.Send(new GuildWarMatchDetailsRequest(match)).TheirPlayers![0].SocialBasicInfo.GamerId;
        _game.Change(static player => player.LeaveGuild());
        Assert.Empty(Me.GuildWars!);
        Assert.Equal(ErrorReason.GuildWar_BattleEnemy_Expired, _game.Refusal(new GuildWarBattleStartRequest(match, enemy, 0) { GroupIndex = 0 }));
        Join(_game, "house_stars");
        Assert.Null(War.CurrentMatch);
        PassTo(DayOfWeek.Wednesday);
        Assert.NotNull(War.CurrentMatch);
    }

    [Fact]
    public void Who_leaves_the_guild_during_a_battle_ends_it_without_news_of_the_match()
    {
        Join(_game);
        var battle = Attack(_game, War.CurrentMatch!.MatchId).BattleInstanceId;
        _game.Change(static player => player.LeaveGuild());
        var end = _game.Send(new GuildWarBattleDefeatRequest(battle));
        Assert.Equal((null, null), (end.ChatMessages, end.TheirPlayers));
    }

    [Fact]
    public void Who_changes_the_guild_keeps_nothing_of_the_old_one()
    {
        Join(_game);
        ChangeGuild();
        Assert.Null(LastWar);
        Assert.Equal(("", null), (War.PreviousMatchId, War.CurrentMatch));
    }

    [Fact]
    public void Who_changes_the_guild_between_two_matches_sees_no_result_of_the_old_one()
    {
        Join(_game);
        while (War.CurrentMatch is not null) Pass(TimeSpan.FromHours(1));
        Assert.NotNull(GuildWarUtils.GetUnviewedResult(War));
        ChangeGuild();
        Assert.Null(GuildWarUtils.GetUnviewedResult(War));
    }

    [Fact]
    public void An_attack_shows_at_mates_who_can_not_take_the_same_defender()
    {
        using var other = new TestGame(_game.Server, now: Monday.AddDays(1));
        other.SignIn();
        Join(_game);
        Join(other);
        var match = War.CurrentMatch!.MatchId;
        var known = other.Send(new GuildWarMatchDetailsRequest(match));
        var enemy = known.TheirPlayers!.First(static player => player.IsAvailableForAttack).SocialBasicInfo.GamerId;
        _game.Send(new GuildWarBattleStartRequest(match, enemy, 0) { GroupIndex = 0 });
        var news = other.Send(new GuildWarMatchDetailsRequest(match) { PollTags = known.PollTags });
        Assert.Equal(_game.Transport.ActiveSession!.GamerId, news.TheirPlayers!.Single(player => player.SocialBasicInfo.GamerId == enemy).Attacker!.GamerId);
        Assert.Equal(ErrorReason.GuildWar_BattleEnemy_AttackedByOthers, other.Refusal(new GuildWarBattleStartRequest(match, enemy, 0) { GroupIndex = 0 }));
    }

    /// <param name="isDeleted">Whether the fighter deletes the account, or only leaves the guild.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_match_shows_its_guilds_and_fighters_with_their_current_names_and_ranks(bool isDeleted)
    {
        using var other = new TestGame(_game.Server, now: Monday.AddDays(1));
        other.SignIn();
        Join(_game);
        Join(other);
        _game.Poll();
        other.Change(static player =>
        {
            var guild = player.FindGuild()!;
            (player.Name, guild.Info.Display) = ("Marigold", "The New Buttons");
            guild.SetType(player.Id, GuildMemberType.CoLeader, player.Game);
        });
        _game.Poll();
        var match = War.CurrentMatch!;
        Assert.Equal("The New Buttons", match.MyGuild.Display);
        Assert.Equal(("The New Buttons", GuildMemberType.CoLeader), Shown());
        if (isDeleted) other.Send(new DeleteAccountRequest());
        else other.Change(static player => player.LeaveGuild());
        Assert.Equal(("The New Buttons", null), Shown());

        (string Guild, GuildMemberType? Rank) Shown()
        {
            var details = _game.Send(new GuildWarMatchDetailsRequest(match.MatchId));
            var fighter = details.OurPlayers!.Single(static player => player.SocialBasicInfo.Display == "Marigold").SocialBasicInfo;
            return (details.OurGuildInfo!.Display, fighter.GuildBasicInfo?.MemberType);
        }
    }

    /// <summary>The end of the battle is never reported.</summary>
    [Theory]
    [InlineData("returns to the match")]
    [InlineData("stays away")]
    [InlineData("leaves the guild")]
    [InlineData("deletes the account")]
    public void A_defender_is_free_for_others_after_an_attacker_who(string way)
    {
        using var other = new TestGame(_game.Server, now: Monday.AddDays(1));
        other.SignIn();
        Join(_game);
        Join(other);
        // Nobody else attacks.
        _game.Server.Change(static state => state.Rules.AbsentBots = [.. state.Rules.Bots.Select(static bot => bot.BasicInfo!.GamerId)]);
        var match = War.CurrentMatch!.MatchId;
        Attack(_game, match);
        var known = other.Send(new GuildWarMatchDetailsRequest(match));
        var enemy = known.TheirPlayers!.Single(static player => player.Attacker is not null).SocialBasicInfo.GamerId;
        if (way == "returns to the match") _game.Send(new GuildWarMatchDetailsRequest(match));
        else if (way == "stays away") _now += TimeSpan.FromMinutes(30);
        else if (way == "leaves the guild") _game.Change(static player => player.LeaveGuild());
        else _game.Send(new DeleteAccountRequest());
        var news = other.Send(new GuildWarMatchDetailsRequest(match) { PollTags = known.PollTags });
        Assert.True(news.TheirPlayers!.Single(player => player.SocialBasicInfo.GamerId == enemy).IsAvailableForAttack);
        Assert.Null(other.Refusal(new GuildWarBattleStartRequest(match, enemy, 0) { GroupIndex = 0 }));
    }

    /// <summary>An attack that fails is tried again an hour later.</summary>
    [Fact]
    public void Nobody_attacks_after_the_end_of_a_match()
    {
        Join(_game);
        var match = War.CurrentMatch!;
        _game.Change(player => player.Game.PlanAt<AttackInGuildWar>(match.MatchId, match.EndTime.ToDateTime().UnixSeconds + 60, player.Id));
        PassTo(DayOfWeek.Wednesday);
        Assert.Equal(match.MyPlayerBattlesRemaining, MeIn(_game.Send(new GuildWarMatchDetailsRequest(match.MatchId))).RemainingAttacks);
    }

    [Fact]
    public void A_draw_costs_no_trophies()
    {
        Join(_game);
        var match = War.CurrentMatch!.MatchId;
        _game.Change(player =>
        {
            var (shared, game) = (player.Game.FindShared<SharedGuildWar>(match)!, player.Game);
            // Nobody is left to attack.
            foreach (var defender in shared.Sides.SelectMany(static side => side.Players))
                defender.HeroesKilled = [.. defender.HeroesKilled.Select(static _ => true)];
            shared.Sides[0].Players[0].WavesCleared += shared.KillsOf(shared.Sides[1], game) - shared.KillsOf(shared.Sides[0], game);
        });
        PassTo(DayOfWeek.Wednesday);
        var details = _game.Send(new GuildWarMatchDetailsRequest(match));
        Assert.Equal((0, 0), (details.OurResult!.Delta, details.TheirResult!.Delta));
    }

    [Fact]
    public void A_poll_without_news_is_small_and_changes_nothing()
    {
        Join(_game);
        var match = War.CurrentMatch!.MatchId;
        var tags = _game.Send(new GuildWarMatchDetailsRequest(match)).PollTags;
        _game.Send(new GuildWarMatchDetailsRequest(match) { PollTags = tags });
        var (revision, agenda) = (ProfileManager.PlayerRevision, Stored());
        var writing = new TTinyProtocol();
        _game.Send(new GuildWarMatchDetailsRequest(match) { PollTags = tags }).Write(writing);
        Assert.InRange(writing.Written.Length, 0, 200);
        Assert.Equal((revision, agenda), (ProfileManager.PlayerRevision, Stored()));

        string Stored() => _game.Server.Query(game => $"{game.FindShared<SharedGuildWar>(match)}{game.FindShared<Agenda>(match)}");
    }

    [Fact]
    public void Old_matches_are_deleted_even_if_no_other_is_drawn()
    {
        Join(_game);
        var match = War.CurrentMatch!.MatchId;
        _game.Change(static player => player.LeaveGuild());
        PassTo(DayOfWeek.Tuesday, week: 2);
        Assert.NotNull(Find());
        PassTo(DayOfWeek.Tuesday, week: 3);
        Assert.Null(Find());

        SharedGuildWar? Find() => _game.Server.Query(game => game.FindShared<SharedGuildWar>(match));
    }

    [Fact]
    public void Others_attack_on_both_sides_while_a_player_looks()
    {
        Join(_game);
        var match = War.CurrentMatch!.MatchId;
        HashSet<string> attacked = [];
        var sides = new HashSet<GuildWarMatch.Side>();
        for (var seconds = 0; seconds < 600; seconds += 30)
        {
            Pass(TimeSpan.FromSeconds(30));
            var details = _game.Send(new GuildWarMatchDetailsRequest(match));
            foreach (var (side, players) in new[] { (GuildWarMatch.Side.Ours, details.OurPlayers!), (GuildWarMatch.Side.Theirs, details.TheirPlayers!) })
                foreach (var player in players.Where(static player => player.Attacker is not null))
                {
                    attacked.Add($"{player.SocialBasicInfo.GamerId} {player.Attacker!.GamerId}");
                    sides.Add(side);
                }
        }
        Assert.True(attacked.Count >= 3, $"{attacked.Count} attacks in ten minutes");
        Assert.Equal(2, sides.Count);
    }

    [Fact]
    public void Members_who_have_not_been_seen_for_a_month_neither_attack_nor_talk()
    {
        _game.Server.Change(static state => state.Rules.AbsentBots = [.. state.Rules.Bots.Select(static bot => bot.BasicInfo!.GamerId)]);
        Join(_game);
        var match = War.CurrentMatch!.MatchId;
        _game.Send(new GuildWarChatPostRequest(match, "Hello? Anybody?", "1"));
        for (var minutes = 0; minutes < 60; minutes += 5)
        {
            Pass(TimeSpan.FromMinutes(5));
            _game.Send(new GuildWarMatchDetailsRequest(match));
        }
        PassTo(DayOfWeek.Wednesday);
        var details = _game.Send(new GuildWarMatchDetailsRequest(match));
        Assert.All(details.OurPlayers!.Concat(details.TheirPlayers!), static player => Assert.Equal((3, 0), (player.RemainingAttacks, player.WavesCleared)));
        Assert.Empty(details.ResultTopPlayers!);
        Assert.DoesNotContain(details.ChatMessages!, static line => line.ChatMessage.Member?.GamerId.StartsWith("bot_", StringComparison.Ordinal) == true);
    }

    [Fact]
    public void Polls_return_only_what_has_changed()
    {
        Join(_game);
        var match = War.CurrentMatch!.MatchId;
        var first = _game.Send(new GuildWarMatchDetailsRequest(match));
        var same = _game.Send(new GuildWarMatchDetailsRequest(match) { PollTags = first.PollTags });
        Assert.Equal((null, null, null, null), (same.OurPlayers, same.TheirPlayers, same.PollTags, same.ChatMessages));
        _game.Send(new GuildWarChatPostRequest(match, "They have brought a ladder!", "1"));
        _game.Send(new GuildWarChatPostRequest(match, "They have brought a ladder!", "1"));
        var news = _game.Send(new GuildWarMatchDetailsRequest(match) { PollTags = first.PollTags });
        Assert.Equal("They have brought a ladder!", Assert.Single(news.ChatMessagesIncremental!).ChatMessage.Message);
        Pass(TimeSpan.FromSeconds(40));
        Assert.Contains(_game.Send(new GuildWarMatchDetailsRequest(match) { PollTags = news.PollTags }).ChatMessagesIncremental!,
            static reply => reply.ChatMessage.Member.GamerId.StartsWith("bot_", StringComparison.Ordinal));
    }

    [Fact]
    public void An_answer_in_the_chat_of_a_match_comes_before_the_next_message()
    {
        Join(_game);
        var match = War.CurrentMatch!.MatchId;
        _game.Send(new GuildWarChatPostRequest(match, "Hello?", "1"));
        // Without a poll in between.
        _now += TimeSpan.FromSeconds(40);
        var chat = _game.Send(new GuildWarChatPostRequest(match, "Anybody?", "2")).ChatMessages!.ConvertAll(static line => line.ChatMessage);
        Assert.StartsWith("bot_", chat[^2].Member.GamerId);
        Assert.Equal("Anybody?", chat[^1].Message);
    }

    [Fact]
    public void Guilds_talk_about_the_result_of_a_match()
    {
        Join(_game);
        var match = War.CurrentMatch!.MatchId;
        _game.Change(player => player.Game.FindShared<SharedGuildWar>(match)!.Sides[0].Players[0].WavesCleared += 30);
        PassTo(DayOfWeek.Wednesday);
        Pass(TimeSpan.FromMinutes(1));
        Assert.Contains(Me.AllGuildChatMessages, static line => Regex.IsMatch(line.Message, "won|Victory|knew it|lost|lunch|better"));
    }

    [Fact]
    public void Defenders_are_owned_and_stand_in_one_slot()
    {
        var heroes = Me.Heroes!.Keys.Take(2).ToList();
        _game.Send(new GuildWarSetTeamRequest([heroes[0], "stranger", heroes[1], heroes[0]], ["nothing"]));
        Assert.Equal([heroes[0], "empty", heroes[1], "empty", "empty"], Me.GuildWarDefenderTeamInfo!.HeroIds);
        Assert.All(Me.GuildWarDefenderTeamInfo.RelicIds, static relic => Assert.Equal("empty", relic));
        Assert.NotNull(_game.Refusal(new GuildWarSetTeamRequest([.. Enumerable.Repeat("", 6)], [])));
    }

    private static int Prizes => Me.InboxMessages!.Count(static message => message.Title.StartsWith("Battle of Lamps: ", StringComparison.Ordinal));

    private static void Join(TestGame game, string guild = "house_btns") =>
        game.Change(player => player.Game.FindShared<Guild>(guild)!.Add(player, GuildMemberType.Member1));

    /// <summary>In one request, so that no poll comes between.</summary>
    private void ChangeGuild() => _game.Change(static player =>
    {
        player.LeaveGuild();
        player.Game.FindShared<Guild>("house_stars")!.Add(player, GuildMemberType.Member1);
    });

    private static GuildWarPlayerInfo MeIn(GuildWarMatchDetailsResponse details) =>
        details.OurPlayers!.Single(static player => player.SocialBasicInfo.GamerId == Me.BasicInfo!.GamerId);

    private static GuildWarBattleStartResponse Attack(TestGame game, string match)
    {
        var enemy = game.Send(new GuildWarMatchDetailsRequest(match)).TheirPlayers!.First(static player => player.IsAvailableForAttack);
        return game.Send(new GuildWarBattleStartRequest(match, enemy.SocialBasicInfo.GamerId, 0) { GroupIndex = 0 });
    }

    /// <summary>Waits until the afternoon of a day.</summary>
    /// <param name="week">0 for the week of the first season.</param>
    private void PassTo(DayOfWeek day, int week = 0) => Pass(Monday.AddDays(7 * week + ((int)day + 6) % 7) - _now);

    private void Pass(TimeSpan time)
    {
        _now += time;
        _game.Poll();
    }
}
