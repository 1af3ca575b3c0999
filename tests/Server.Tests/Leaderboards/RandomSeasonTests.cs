using System.Globalization;
using QV.Content;
using QV.Protocol.Leaderboard;
using QV.Server;

namespace QV.Tests;

/// <summary>
/// Players who score, look and return at random, over weeks. LEADERBOARD_REQUESTS sets the number of requests, for longer
/// runs.
/// </summary>
public sealed class RandomSeasonTests : IDisposable
{
    private const int Players = 20, Requests = 2_500;

    private static readonly DateTime FirstSeason = new(2027, 1, 4, 12, 0, 0, DateTimeKind.Utc);
    private static readonly TimeSpan Week = TimeSpan.FromDays(7), Main = TimeSpan.FromDays(6), Grace = TimeSpan.FromMinutes(10);

    private readonly GameServer _server = GameServer.Start(TestContent.Options);
    private readonly Random _random = new(32);
    private readonly Dictionary<(string Player, int Season), long> _points = [];
    private readonly List<string> _pages = ["", "0|f|3", "1|b|9|9|9|nobody"];
    private readonly List<string> _ids;
    private DateTime _now = FirstSeason.AddHours(1);

    public RandomSeasonTests()
    {
        _server.Clock.Source = () => _now;
        _ids = _server.Query(static state => Enumerable.Range(0, Players).Select(_ => state.Create().Id).ToList());
    }

    public void Dispose() => _server.Dispose();

    [Fact]
    public void Points_and_prizes_add_up_whatever_players_send()
    {
        var count = int.Parse(Environment.GetEnvironmentVariable("LEADERBOARD_REQUESTS") ?? $"{Requests}", CultureInfo.InvariantCulture);
        for (var i = 0; i < count; i++)
        {
            var id = _ids[_random.Next(Players)];
            _server.Change(state => SendAny(state.Find(id)!));
            if (_random.Next(8) == 0) _now += TimeSpan.FromMinutes(_random.Next(600));
        }
        _now += 2 * Week;
        _server.Change(state =>
        {
            foreach (var id in _ids) new PollSocialData().Handle(new(), state.Find(id)!);
            foreach (var id in _ids)
            {
                var letters = state.Find(id)!.Profile.InboxMessages!.FindAll(static letter =>
                    letter.Title.StartsWith("Masquerade League", StringComparison.Ordinal));
                var seasons = _points.Where(entry => entry.Key.Player == id).ToList();
                Assert.Equal(seasons.Count, letters.Count);
                Assert.All(seasons, season => Assert.Contains(letters, letter => letter.Body.Contains(season.Value.ToString("N0",
                    CultureInfo.InvariantCulture), StringComparison.Ordinal)));
            }
        });
    }

    private void SendAny(Server.Player player)
    {
        switch (_random.Next(4))
        {
            case 0:
                // Some battles have begun long ago, some seem to begin later.
                var began = _now.AddMinutes(_random.Next(-30, 5));
                var points = _random.Next(10, 400);
                player.ScoreBattle(points, began);
                var season = (int)Math.Floor((began - FirstSeason) / Week);
                if (season >= 0 && began < FirstSeason + season * Week + Main && _now < FirstSeason + season * Week + Main + Grace)
                    _points[(player.Id, season)] = _points.GetValueOrDefault((player.Id, season)) + points;
                break;
            case 1:
                new PollSocialData().Handle(new(), player);
                break;
            case 2:
                var page = new FetchLeaderboardByPlayer().Handle(new(Leaderboards.Masquerade, _ids[_random.Next(Players)]), player);
                if (page.NextPageId is { } next) _pages.Add(next);
                break;
            default:
                var request = new LeaderboardFetchPageRequest(Leaderboards.Masquerade, _random.Next(2) == 0 ? Leaderboards.Tin : Leaderboards.Copper,
                    _random.Next(3))
                {
                    PageId = _pages[_random.Next(_pages.Count)],
                };
                Assert.InRange(new FetchLeaderboardPage().Handle(request, player).Positions.Count, 0, 50);
                break;
        }
    }
}
