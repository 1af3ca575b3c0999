using Microsoft.Data.Sqlite;
using QV.Config;
using QV.Content;
using QV.Server;
using Player = QV.Server.Player;

namespace QV.Tests;

/// <summary>Places are final when a season is over. Who looks first afterwards, and what others do until everybody is paid, changes nothing.</summary>
public sealed class SettlementTests : IDisposable
{
    private const string Guilds = "masquerade_troupes", Wars = "lamp_bearers", House = "house_btns";

    /// <summary>Masquerade and guild war begin on Mondays at noon, and last six days.</summary>
    private static readonly DateTime Begins = new(2027, 1, 4, 12, 0, 0, DateTimeKind.Utc);

    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-players-").FullName;
    private readonly GameServer _server;
    private DateTime _now = Begins.AddHours(1);

    public SettlementTests()
    {
        _server = GameServer.Start(TestContent.Options with { Players = File });
        _server.Clock.Source = () => _now;
    }

    private string File => Path.Combine(_folder, "players.db");

    public void Dispose()
    {
        _server.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_guild_rises_whichever_member_is_the_first_to_play_again(bool isWinnerFirst)
    {
        var (winner, idle) = (Create(), Create());
        Join(winner, House);
        Join(idle, House);
        As(winner, player => player.ScoreBattle(400_000, _now));
        _now = Begins.AddDays(7);
        foreach (var id in isWinnerFirst ? new[] { winner, idle } : [idle, winner]) As(id, player => player.ScoreBattle(300, _now));
        Assert.Equal(Leaderboards.Gold, LeagueOf(winner, Guilds));
    }

    [Fact]
    public void A_guild_rises_by_a_battle_that_ends_shortly_after_the_season()
    {
        var member = Create();
        Join(member, House);
        As(member, player => player.ScoreBattle(300, _now));
        _now = Begins.AddDays(6).AddMinutes(1);
        As(member, player => player.ScoreBattle(400_000, _now.AddMinutes(-2)));
        _now = Begins.AddDays(7);
        As(member, player => player.ScoreBattle(300, _now));
        Assert.Equal(Leaderboards.Gold, LeagueOf(member, Guilds));
    }

    [Fact]
    public void A_guild_that_has_won_the_war_rises_even_if_its_next_opponents_come_first()
    {
        var (winner, opponent) = (Create(), Create());
        Found(winner, members: 5);
        Found(opponent, members: 5);
        for (var day = 0; day < 6; day++)
        {
            _now = Begins.AddDays(day).AddHours(1);
            Poll(winner);
            As(winner, static player =>
            {
                var match = MatchOf(player);
                foreach (var enemy in match.Sides.Find(side => !side.Players.Exists(member => member.SocialBasicInfo.GamerId == player.Id))!.Players)
                    for (var hero = 0; hero < enemy.HeroesKilled.Count; hero++) enemy.HeroesKilled[hero] = true;
                match.Sides.SelectMany(static side => side.Players).First(member => member.SocialBasicInfo.GamerId == player.Id).WavesCleared = 60;
            });
        }
        _now = Begins.AddDays(7);
        Poll(opponent);
        Poll(winner);
        Assert.Equal("finale", LeagueOf(winner, Wars));
    }

    /// <summary>The places of a guild depend on the guilds of bots, which new players join.</summary>
    [Fact]
    public void All_members_get_the_same_place_whatever_happens_before_the_last_one_looks()
    {
        foreach (var points in new[] { 500, 900, 1400 })
        {
            var (early, late) = (Create(), Create());
            Found(early, members: 1);
            Join(late, As(early, static player => player.FindGuild()!.Info.GuildId));
            for (var day = 0; day < 6; day++, _now += TimeSpan.FromDays(1))
                foreach (var id in new[] { early, late }) As(id, player => player.ScoreBattle(points, _now));
            _now = _now.Date.AddHours(13);
            var place = LetterTo(early, "Masquerade of the Troupes");
            Join(Create(), House);
            _now += TimeSpan.FromHours(20);
            Assert.Equal(place, LetterTo(late, "Masquerade of the Troupes"));
            _now = _now.Date.AddHours(13);
        }
    }

    /// <summary>Ten guilds fill a list. On the next one, a guild would win the first prize alone, but couldn't rise.</summary>
    [Fact]
    public void Guilds_that_come_last_have_rivals_whom_they_can_beat()
    {
        var leaders = Enumerable.Range(0, 15).Select(_ => Create()).ToList();
        foreach (var id in leaders)
        {
            Found(id, members: 1);
            As(id, player => player.ScoreBattle(12_000, _now));
        }
        _now = Begins.AddDays(6.1);
        Poll(leaders[^1]);
        var shown = As(leaders[^1], static player => player.FindGuild()!.Info.GuildLeaderboards[Guilds]);
        Assert.InRange(shown.TotalGuilds, 8, 10);
        Assert.InRange(shown.YourGuildPlacement, 0, 4);
    }

    [Fact]
    public void Players_on_later_lists_have_rivals_as_strong_as_those_on_the_first()
    {
        _server.Change(static state => state.Rules.Leaderboards[Leaderboards.Masquerade].Seats = 4);
        var players = Enumerable.Range(0, 5).Select(_ => Create()).ToList();
        // The usual score of the lowest league.
        foreach (var id in players) As(id, player => player.ScoreBattle(600, _now));
        _now = Begins.AddDays(6.1);
        Assert.StartsWith("Masquerade League: place\u00a02", LetterTo(players[^1], "Masquerade League"), StringComparison.Ordinal);
    }

    [Fact]
    public void A_rival_takes_the_place_of_a_player_who_is_deleted_after_the_season()
    {
        var (first, second) = (Create(), Create());
        As(first, player => player.ScoreBattle(950_000, _now));
        As(second, player => player.ScoreBattle(900_000, _now));
        _now = Begins.AddDays(6.1);
        As(first, static player => player.Game.Delete(player));
        Assert.StartsWith("Masquerade League: place\u00a02", LetterTo(second, "Masquerade League"), StringComparison.Ordinal);
        var list = As(second, player => new FetchLeaderboardByPlayer().Handle(new(Leaderboards.Masquerade, player.Id), player));
        Assert.Equal((30, 30, 950_000), (list.TotalPlayers, list.Positions.Values.Select(static row => row.Player!.GamerId).Distinct().Count(),
            list.Positions[0].Score));
    }

    /// <summary>Each new season pays only some of them, and their places have to be kept until then.</summary>
    [Fact]
    public void Players_who_stay_away_for_weeks_get_their_prizes_and_the_first_five_rise()
    {
        var absent = Enumerable.Range(0, 12).Select(_ => Create()).ToList();
        foreach (var (place, id) in absent.Index()) As(id, player => player.ScoreBattle(990_000 - 1000 * place, _now));
        for (var week = 1; week <= 2; week++)
        {
            _now = Begins.AddDays(7 * week).AddHours(1);
            As(Create(), player => player.ScoreBattle(100, _now));
        }
        Assert.Equal(Enumerable.Range(1, 12).Select(static place => place <= 5),
            absent.Select(id => LetterTo(id, "Masquerade League").Contains($"{ServerTexts.SeasonUp}", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_season_that_was_settled_while_the_clock_was_ahead_goes_on()
    {
        var id = Create();
        Join(id, House);
        As(id, player => player.ScoreBattle(10, _now));
        _now += TimeSpan.FromDays(30);
        _ = Create();
        _now -= TimeSpan.FromDays(30);
        As(id, player => player.ScoreBattle(400_000, _now));
        _now = Begins.AddDays(7);
        As(id, player => player.ScoreBattle(300, _now));
        Assert.Equal(Leaderboards.Gold, LeagueOf(id, Guilds));
    }

    /// <summary>The visitor signs in while the clock is a week ahead. Both players are in the same guild.</summary>
    [Theory]
    [InlineData(10, 2)]
    [InlineData(500_000, 1)]
    public void A_season_that_was_paid_while_the_clock_was_ahead_pays_a_better_place_again(int pointsBefore, int letters)
    {
        var (visitor, other) = (Create(), Create());
        foreach (var id in new[] { visitor, other }) Join(id, House);
        Score(pointsBefore);
        _now += TimeSpan.FromDays(7);
        Poll(visitor);
        _now -= TimeSpan.FromDays(7);
        Score(900_000);
        _now = Begins.AddDays(7);
        Score(300);
        foreach (var name in new[] { "Masquerade League", "Masquerade of the Troupes" })
            Assert.Equal((letters, 1), (LettersTo(visitor, name).Count, LettersTo(other, name).Count));
        Assert.Equal(("Masquerade League: first place", Leaderboards.Gold), (LettersTo(visitor, "Masquerade League")[0].Title, LeagueOf(visitor, Guilds)));
        // The next season begins as if nothing had happened.
        Assert.Equal(NextSeasonOf(other), NextSeasonOf(visitor));

        // Who has reached a score first is ahead.
        void Score(int points)
        {
            foreach (var id in new[] { visitor, other })
            {
                As(id, player => player.ScoreBattle(points, _now));
                _now += TimeSpan.FromMinutes(1);
            }
        }

        (string, long) NextSeasonOf(string id) => As(id, static player =>
            (player.Profile.ProvisionalLeaderboardPlacements![Leaderboards.Masquerade], player.Notes.UsualScores[Leaderboards.Masquerade]));
    }

    [Fact]
    public void Seasons_that_were_over_stay_so_although_the_clock_was_behind_for_a_moment()
    {
        var id = Create();
        Join(id, House);
        foreach (var points in new[] { 900_000, 10 })
        {
            As(id, player => player.ScoreBattle(points, _now));
            _now += TimeSpan.FromDays(7);
        }
        var before = Describe();
        _now -= TimeSpan.FromDays(14);
        _ = Create();
        _now += TimeSpan.FromDays(14);
        Assert.Equal(before, Describe());

        string Describe() => $"""
            {LettersTo(id, "Masquerade").Count} letters, {As(id, player => player.Profile.ProvisionalLeaderboardPlacements![Leaderboards.Masquerade])},
            {As(id, player => player.FindGuild()!.Info.ProvisionalGuildLeaderboardPlacements![Guilds])}
            """;
    }

    [Fact]
    public void A_season_waits_while_a_release_lacks_its_leaderboard()
    {
        var id = Create();
        Join(id, House);
        As(id, player => player.ScoreBattle(400_000, _now));
        var rules = _server.Query(static state => state.Rules.Leaderboards.ToArray());
        _server.Change(static state => state.Rules.Leaderboards.Clear());
        _now = Begins.AddDays(6.1);
        Poll(id);
        _server.Change(state =>
        {
            foreach (var (leaderboard, rule) in rules) state.Rules.Leaderboards[leaderboard] = rule;
        });
        _now = Begins.AddDays(7);
        As(id, player => player.ScoreBattle(300, _now));
        Assert.Equal(Leaderboards.Gold, LeagueOf(id, Guilds));
        foreach (var name in new[] { "Masquerade League", "Masquerade of the Troupes" }) LetterTo(id, name);
    }

    /// <summary>The ball followed the masquerade before. The matinee of this week lasts from Tuesday to Friday.</summary>
    [Fact]
    public void A_season_that_ran_while_a_release_changed_its_times_is_paid_once()
    {
        var monday = Begins.AddDays(14);
        _server.Change(static state => state.Config.Leaderboards[Leaderboards.MothBall].EventIds = [Festivals.Masquerade]);
        var id = Create();
        _now = monday.AddHours(1);
        Dance(100);
        _server.Change(static state => state.Config.Leaderboards[Leaderboards.MothBall].EventIds = [Festivals.Matinee]);
        _now = monday.AddDays(1);
        Dance(900_000);
        int[] letters = [0, 1, 1, 2, 2, 2];
        Assert.Equal(letters, new[] { 3, 4, 5, 6.1, 7, 30 }.Select(day =>
        {
            _now = monday.AddDays(day);
            return LettersTo(id, "The Moth Queen's Ball").Count;
        }));
        Assert.Equal(Leaderboards.Gold, As(id, static player => player.Profile.ProvisionalLeaderboardPlacements![Leaderboards.MothBall]));

        void Dance(int steps) => As(id, player => player.ScoreRaidBoss(Raids.MothQueen, steps, _now));
    }

    /// <summary>Many machines start with an old date, and correct it a moment later.</summary>
    [Fact]
    public void Who_led_a_guild_at_the_end_of_a_season_gets_the_prize_although_the_clock_was_behind_since_then()
    {
        var (leader, heir) = (Create(), Create());
        Found(leader, members: 1);
        Join(heir, As(leader, static player => player.FindGuild()!.Info.GuildId));
        As(leader, player => player.ScoreBattle(400_000, _now));
        _now = Begins.AddDays(6.1);
        As(leader, static player => player.LeaveGuild());
        _now -= TimeSpan.FromDays(400);
        _ = Create();
        _now += TimeSpan.FromDays(400);
        Poll(leader);
        Assert.Contains(As(leader, static player => player.InboxMessages.SelectMany(static letter => letter.Rewards).ToList()),
            static reward => reward.Id == "raid_tickets");
    }

    /// <summary>Earlier versions have moved a guild when the first member was paid, and stored that.</summary>
    [Theory]
    [InlineData(0, Leaderboards.Gold)]
    [InlineData(1, Leaderboards.Copper)]
    public void A_season_that_was_over_before_an_update_is_settled_once(int paid, string league)
    {
        var id = Create();
        Join(id, House);
        As(id, player => player.ScoreBattle(400_000, _now));
        _now = Begins.AddDays(6.1);
        using (var database = new SqliteConnection($"Data Source={File};Pooling=False"))
        {
            database.Open();
            new SqliteCommand($"UPDATE standings SET paid = {paid} WHERE entrant = '{House}'", database).ExecuteNonQuery();
        }
        _now = Begins.AddDays(7);
        As(id, player => player.ScoreBattle(300, _now));
        Assert.Equal(league, LeagueOf(id, Guilds));
    }

    private string Create() => _server.Query(static state =>
    {
        var player = state.Create();
        player.Stats.Level = 30;
        return player.Id;
    });

    private T As<T>(string id, Func<Player, T> query) => _server.Query(state => query(state.Find(id)!));
    private void As(string id, Action<Player> act) => _server.Change(state => act(state.Find(id)!));
    private void Poll(string id) => As(id, static player => new PollSocialData().Handle(new(), player));
    private void Join(string id, string guild) => As(id, player => player.Game.FindShared<Server.Guild>(guild)!.Add(player, GuildMemberType.Member1));

    /// <summary>Founds a guild of players, which bots can't join.</summary>
    private void Found(string leader, int members) => As(leader, player =>
    {
        var guild = Membership.Create(player, new(player.Id, DateTimeUTC.Epoc, $"Owls {player.Id[..5]}", player.Id[..5], "", GuildJoinType.InviteOnly, 0, "",
            "", "", [], []));
        for (var i = 1; i < members; i++) guild.Add(player.Game.Create(), GuildMemberType.Member1);
    });

    private static SharedGuildWar MatchOf(Player player) =>
        player.Game.FindShared<SharedGuildWar>(player.Profile.GuildWars!["battle_of_lamps"].CurrentMatch!.MatchId)!;

    private string LeagueOf(string member, string leaderboard)
    {
        Poll(member);
        return As(member, player => player.FindGuild()!.Info.GuildLeaderboards[leaderboard].GuildLeaderboardLeagueId!);
    }

    /// <summary>Returns the title and the text of the only letter about a leaderboard.</summary>
    private string LetterTo(string id, string leaderboard) => Assert.Single(LettersTo(id, leaderboard)) is var letter ? $"{letter.Title}: {letter.Body}" : "";

    private List<Profile.InboxMessage> LettersTo(string id, string leaderboard)
    {
        Poll(id);
        return As(id, player => player.Profile.InboxMessages!.FindAll(letter => letter.Title.StartsWith(leaderboard, StringComparison.Ordinal)));
    }
}
