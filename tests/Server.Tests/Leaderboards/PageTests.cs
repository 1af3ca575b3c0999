using System.Diagnostics;
using Microsoft.Data.Sqlite;
using QV.Content;
using QV.Protocol.Leaderboard;
using QV.Server;

namespace QV.Tests;

public sealed class PageTests : IDisposable
{
    private static readonly DateTime Now = new(2027, 1, 5, 13, 0, 0, DateTimeKind.Utc);

    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-players-").FullName;
    private readonly SqliteConnection _database;
    private readonly TestGame _game;
    private readonly IDisposable _entered;
    private DateTime _now = Now;

    public PageTests()
    {
        var server = GameServer.Start(TestContent.Options with { Players = Path.Combine(_folder, "players.db") });
        server.Clock.Source = () => _now;
        _game = new(server);
        _game.SignIn();
        _entered = _game.World.Enter();
        _database = new($"Data Source={Path.Combine(_folder, "players.db")};Pooling=False");
        _database.Open();
    }

    public void Dispose()
    {
        _entered.Dispose();
        _game.Dispose();
        _database.Dispose();
        _game.Server.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Pages_lead_through_the_whole_list_in_both_directions()
    {
        AddEntrants(400);
        var (forward, page) = (new SortedDictionary<int, string>(), Fetch(null));
        var total = page.TotalPlayers;
        for (; ; page = Fetch(page.NextPageId))
        {
            Collect(page, forward);
            if (page.NextPageId is null) break;
        }
        Assert.Equal(700, total);
        Assert.Equal(Enumerable.Range(0, total), forward.Keys);
        Assert.Equal(total, forward.Values.Distinct().Count());

        var back = new SortedDictionary<int, string>();
        for (; ; page = Fetch(page.PrevPageId))
        {
            Collect(page, back);
            if (page.PrevPageId is null) break;
        }
        Assert.Equal(forward, back);
    }

    [Fact]
    public void Reading_writes_nothing_and_takes_at_most_twice_as_long_in_a_large_list()
    {
        AddEntrants(100_000);
        AddEntrants(100, division: 1);
        var (small, large) = (FindMiddle(1), FindMiddle(0));
        var rows = CountRows();
        for (var i = 0; i < 100; i++) Fetch(large);
        Assert.Equal(rows, CountRows());

        // The machine is shared with others, so only the shortest times are compared.
        var (shortest, longest) = (Measure(small, 1), Measure(large, 0));
        for (var i = 0; i < 50 || (longest > 2 * shortest && i < 1000); i++)
        {
            shortest = Math.Min(shortest, Measure(small, 1));
            longest = Math.Min(longest, Measure(large, 0));
        }
        Assert.True(longest <= 2 * shortest, $"a page takes {shortest} ms, and {longest} ms in a large list");
    }

    [Fact]
    public void A_list_that_is_open_when_the_season_ends_stays_complete()
    {
        _game.Change(player =>
        {
            player.ScoreBattle(500, _now);
            player.Game.Config.Settings.LeaderboardPageSize = 10;
        });
        var request = new LeaderboardFetchPageRequest(Leaderboards.Masquerade, Leaderboards.Tin, 0);
        var (seen, page) = (new SortedDictionary<int, string>(), _game.Send(request));
        Collect(page, seen);
        _now += TimeSpan.FromDays(7);
        while (page.NextPageId is { } next) Collect(page = _game.Send(new LeaderboardFetchPageRequest(Leaderboards.Masquerade, Leaderboards.Tin,
            0)
        { PageId = next }), seen);
        var me = _game.Transport.ActiveSession!.GamerId;
        Assert.Equal(30, seen.Count);
        Assert.Contains(seen.Values, row => row.StartsWith(me, StringComparison.Ordinal));
        Assert.DoesNotContain(_game.Send(request).Positions.Values, row => row.Player?.GamerId == me);
    }

    [Fact]
    public void Of_seasons_that_are_over_only_the_last_is_stored_and_absent_players_get_their_prizes()
    {
        var absent = "";
        _game.Server.Change(state =>
        {
            var player = state.Create();
            player.ScoreBattle(10, _now);
            absent = player.Id;
        });
        for (var week = 0; week < 6; week++)
        {
            _game.Change(player => player.ScoreBattle(10, _now));
            _now += TimeSpan.FromDays(7);
            _game.Poll();
        }
        Assert.Equal(2L, Run($"SELECT count(DISTINCT season) FROM standings WHERE leaderboard = '{Leaderboards.Masquerade}'"));
        Assert.Single(_game.Server.Query(state => state.Find(absent)!.Profile.InboxMessages!.ToList()),
            static letter => letter.Title.StartsWith("Masquerade League", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("1|f")]
    [InlineData("0|f|-4|1|1|x")]
    [InlineData("99999999999|b|3|5|1|nobody")]
    public void Forged_pages_are_harmless(string page) => Assert.InRange(Fetch(page).Positions.Count, 0, 50);

    [Fact]
    public void Unknown_leaderboards_and_leagues_are_refused_and_unknown_divisions_are_empty()
    {
        Assert.NotNull(_game.Refusal(new LeaderboardFetchPageRequest("nothing", Leaderboards.Tin, 0)));
        Assert.NotNull(_game.Refusal(new LeaderboardFetchPageRequest(Leaderboards.Masquerade, "lead", 0)));
        Assert.Equal(0, _game.Send(new LeaderboardFetchPageRequest(Leaderboards.Masquerade, Leaderboards.Tin, 7)).TotalPlayers);
        Assert.Equal(-1, _game.Send(new LeaderboardFetchGamerRequest(Leaderboards.Masquerade, "nobody")).RequestedPlayerPosition);
    }

    private static void Collect(LeaderboardFetchResponse page, SortedDictionary<int, string> into)
    {
        foreach (var (position, row) in page.Positions) into[position] = $"{row.Player?.GamerId}{row.Score}";
    }

    private LeaderboardFetchResponse Fetch(string? page)
    {
        var request = new LeaderboardFetchPageRequest(Leaderboards.HallOfMasks, Leaderboards.Opal, 0);
        if (page is not null) request.PageId = page;
        return _game.Send(request);
    }

    /// <summary>Returns the id of a page in the middle of the list.</summary>
    private string FindMiddle(int division)
    {
        var median = (string)Run($"""
            SELECT entrant FROM standings WHERE leaderboard = '{Leaderboards.HallOfMasks}' AND division = {division} ORDER BY lead
                LIMIT 1 OFFSET (SELECT count(*) / 2 FROM standings WHERE division = {division})
            """)!;
        return _game.Send(new LeaderboardFetchGamerRequest(Leaderboards.HallOfMasks, median)).NextPageId!;
    }

    /// <summary>Returns how long the server takes for a page, in milliseconds.</summary>
    private double Measure(string page, int division)
    {
        var request = new LeaderboardFetchPageRequest(Leaderboards.HallOfMasks, Leaderboards.Opal, division) { PageId = page };
        var watch = new Stopwatch();
        _game.Server.Change(state =>
        {
            var me = state.Find(Me)!;
            watch.Start();
            new FetchLeaderboardPage().Handle(request, me);
            watch.Stop();
        });
        return watch.Elapsed.TotalMilliseconds;
    }

    private string Me => _game.Transport.ActiveSession!.GamerId;

    private long CountRows()
    {
        long rows = 0;
        foreach (var table in new[] { "players", "members", "responses", "standings", "divisions", "contributions",
            "shared" }) rows += (long)Run($"SELECT count(*) FROM {table}")!;
        return rows;
    }

    /// <summary>Adds players with scores in the hall of the best.</summary>
    private void AddEntrants(int count, int division = 0)
    {
        if (division == 0) _game.Change(player => player.ScoreRaidBoss(Raids.MothQueen, 1, _now));
        Run($"""
            INSERT OR REPLACE INTO divisions (leaderboard, season, league, number, ends, closes, usual, company, entrants)
                SELECT leaderboard, season, league, {division}, ends, closes, usual, company, {count} FROM divisions
                WHERE leaderboard = '{Leaderboards.HallOfMasks}' AND number = 0;
            WITH RECURSIVE numbers(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM numbers WHERE n < {count} - {(division == 0 ? 1 : 0)})
            INSERT OR REPLACE INTO standings (leaderboard, season, entrant, league, division, lead, reached)
                SELECT '{Leaderboards.HallOfMasks}', 0, 'entrant{division}_' || n, '{Leaderboards.Opal}', {division}, -(n * 7919 % 160000) - 2, n FROM numbers
            """);
    }

    private object? Run(string sql)
    {
        using var command = new SqliteCommand(sql, _database);
        return command.ExecuteScalar();
    }
}
