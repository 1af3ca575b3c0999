using QV.Content;
using QV.Protocol;
using QV.Protocol.Leaderboard;
using QV.Server;

namespace QV.Tests;

/// <summary>A season from its announcement to its prizes, on a server whose clock the test sets.</summary>
public sealed class SeasonTests : IDisposable
{
    /// <summary>A Monday, on which the masquerade is announced. Its main phase begins at noon and lasts six days.</summary>
    private static readonly DateTime Monday = new(2027, 1, 4, 0, 0, 0, DateTimeKind.Utc);

    private readonly GameServer _server = GameServer.Start(TestContent.Options);
    private readonly TestGame _game;
    private readonly IDisposable _entered;
    private DateTime _now = Monday.AddHours(13);

    public SeasonTests()
    {
        _server.Clock.Source = () => _now;
        _game = TestGame.Start(_server);
        _entered = _game.World.Enter();
    }

    private static Profile.Player Me => ProfileManager.Player;

    public void Dispose()
    {
        _entered.Dispose();
        _game.Dispose();
        _server.Dispose();
    }

    [Theory]
    [InlineData(24, 1, false)]
    [InlineData(24, 10_000, true)]
    [InlineData(11, 1, true)]
    public void New_players_do_not_read_that_they_were_last_in_a_season_that_had_begun_without_them(int createdMinute, int points, bool isShown)
    {
        _now = Monday.AddDays(1).AddMinutes(createdMinute);
        var id = _server.Query(static state => state.Create().Id);
        _now = Monday.AddDays(1).AddMinutes(25);
        _server.Change(state => state.Find(id)!.ScoreBattle(points, state.Now));
        Assert.True(HasPlace());
        _now = Monday.AddDays(1).AddMinutes(27.5);
        Assert.Equal(isShown, HasPlace());

        bool HasPlace() => _server.Query(state =>
        {
            var player = state.Find(id)!;
            player.UpdateStandings();
            return player.Profile.Leaderboards!.ContainsKey(Leaderboards.KitchenRush);
        });
    }

    [Fact]
    public void The_kitchen_rush_is_joined_moves_ends_and_pays_once()
    {
        _now = Monday.AddDays(1).AddMinutes(12);
        _game.Poll();
        Assert.DoesNotContain(Leaderboards.KitchenRush, Me.Leaderboards!.Keys);
        Assert.Equal(Leaderboards.Copper, Me.ProvisionalLeaderboardPlacements![Leaderboards.KitchenRush]);
        Win(40);
        var joined = Me.Leaderboards![Leaderboards.KitchenRush];
        Assert.Equal((40, false, 20), (joined.YourScore, joined.Finished, joined.TotalPlayers));

        // Rivals go on while the player only looks, and never lose points.
        var before = ReadList(Leaderboards.KitchenRush, Leaderboards.Copper);
        _now += TimeSpan.FromMinutes(10);
        var later = ReadList(Leaderboards.KitchenRush, Leaderboards.Copper);
        Assert.True(later.Sum(static row => row.Value) > before.Sum(static row => row.Value));
        Assert.All(before, row => Assert.True(later.GetValueOrDefault(row.Key, long.MaxValue) >= row.Value));

        _now = Monday.AddDays(1).AddMinutes(27.5);
        _game.Poll();
        var place = Me.Leaderboards![Leaderboards.KitchenRush];
        Assert.True(place.Finished);
        _now += TimeSpan.FromMinutes(1.2);
        _game.Poll();
        _game.Poll();
        var letter = Assert.Single(Me.InboxMessages!, static message => message.Title.Contains("Kitchen Rush", StringComparison.Ordinal));
        Assert.Contains($"lace\u00a0{place.YourPlacement + 1}", letter.Title.Replace("first place", "place\u00a01", StringComparison.Ordinal));
        Assert.NotEmpty(letter.Rewards);

        _now = Monday.AddDays(1).AddMinutes(43);
        _game.Poll();
        Assert.DoesNotContain(Leaderboards.KitchenRush, Me.Leaderboards!.Keys);
    }

    [Fact]
    public void After_weeks_away_each_season_pays_once_and_nobody_falls_without_playing()
    {
        Win(100_000);
        var place = Me.Leaderboards![Leaderboards.Masquerade];
        Assert.Equal((0, Leaderboards.Tin), (place.YourPlacement, place.LeaderboardLeagueId));
        _now += TimeSpan.FromDays(21);
        _game.Poll();
        _game.Poll();
        Assert.Single(Me.InboxMessages!, static message => message.Title == "Masquerade League: first place");
        Assert.Equal(Leaderboards.Copper, Me.ProvisionalLeaderboardPlacements![Leaderboards.Masquerade]);
    }

    [Fact]
    public void A_battle_counts_for_the_season_in_which_it_began_until_the_places_are_final()
    {
        Win(100);
        var (began, ends) = (Monday.AddHours(12).AddDays(6).AddMinutes(-1), Monday.AddHours(12).AddDays(6));
        _now = ends.AddMinutes(9);
        Win(50, began);
        Assert.Equal(150, Me.Leaderboards![Leaderboards.Masquerade].YourScore);
        Win(50, ends);
        _now = ends.AddMinutes(11);
        Win(50, began);
        Assert.Equal(150, Me.Leaderboards![Leaderboards.Masquerade].YourScore);
    }

    [Fact]
    public void A_worse_battle_against_a_raid_boss_keeps_the_best_score()
    {
        _game.Change(static player =>
        {
            foreach (var score in new[] { 20, 30, 10 }) player.ScoreRaidBoss(Raids.MothQueen, score, player.Game.Now);
        });
        Assert.Equal(30, Me.Leaderboards![Leaderboards.HallOfMasks].YourScore);
    }

    [Fact]
    public void Missions_that_are_skipped_with_tickets_score_nothing()
    {
        const string mission = "moonlit_meadow_1";
        _game.Change(static player => (player.Profile.CompletedMissionMoves ??= [])[mission] = 1);
        var tickets = _game.AmountOf("raid_tickets");
        _game.Send(new RaidTicketMissionRequest(mission));
        Assert.Equal(tickets - 1, _game.AmountOf("raid_tickets"));
        _game.Poll();
        Assert.DoesNotContain(Leaderboards.Masquerade, Me.Leaderboards!.Keys);
    }

    [Fact]
    public void Two_players_overtake_each_other_and_lists_follow_names_and_deletions()
    {
        using var other = TestGame.Start(_server);
        using var entered = _game.World.Enter();
        var (rival, name) = (other.Transport.ActiveSession!.GamerId, "");
        Win(900_000);
        _server.Change(state => state.Find(rival)!.ScoreBattle(950_000, _now));
        _game.Poll();
        Assert.Equal(1, Me.Leaderboards![Leaderboards.Masquerade].YourPlacement);
        Win(100_000);
        Assert.Equal(0, Me.Leaderboards![Leaderboards.Masquerade].YourPlacement);
        Assert.Equal(rival, Me.LeaderboardTopN!.Single(static list => list.Key.LeaderboardId == Leaderboards.Masquerade).Value[1].Player!.GamerId);

        _server.Change(state => state.Find(rival)!.Name = "Somebody New");
        var request = new LeaderboardFetchGamerRequest(Leaderboards.Masquerade, _game.Transport.ActiveSession!.GamerId);
        name = _game.Send(request).Positions[1].Player!.Display;
        Assert.Equal("Somebody New", name);
        _server.Change(state => state.Delete(state.Find(rival)!));
        var list = _game.Send(request);
        Assert.DoesNotContain(list.Positions.Values, row => row.Player?.GamerId == rival);
        Assert.Equal(30, list.TotalPlayers);
    }

    [Fact]
    public void Ten_minutes_a_day_stay_below_gold_and_two_hours_reach_opal()
    {
        var leagues = ConfigManager.Data.Leaderboards[Leaderboards.Masquerade].LeaderboardLeagueIds;
        string[] players = [_server.Query(static state => state.Create().Id), _server.Query(static state => state.Create().Id)];
        var best = new[] { leagues.Length, leagues.Length };
        for (var week = 0; week < 12; week++)
        {
            for (var day = 0; day < 6; day++)
            {
                _now = Monday.AddDays(7 * week + day).AddHours(19);
                // A mission takes two and a half minutes. Stamina for two hours lasts for about 20.
                Play(players[0], missions: 4, level: 4 + 2 * week);
                Play(players[1], missions: 20, level: Math.Min(60, 8 + 5 * week));
            }
            _now = Monday.AddDays(7 * week + 7).AddHours(1);
            foreach (var (index, player) in players.Index())
                best[index] = Math.Min(best[index], _server.Query(state =>
                {
                    state.Find(player)!.UpdateStandings();
                    return Array.IndexOf(leagues, state.Find(player)!.Profile.ProvisionalLeaderboardPlacements![Leaderboards.Masquerade]);
                }));
        }
        Assert.True(best[0] > Array.IndexOf(leagues, Leaderboards.Gold), $"ten minutes a day reach {leagues[best[0]]}");
        Assert.True(best[1] == 0, $"two hours a day reach only {leagues[best[1]]}");
    }

    private void Play(string player, int missions, int level) =>
        _server.Change(state => state.Find(player)!.ScoreBattle(missions * BattlePoints.For(3 + level / 15, level), _now));

    /// <summary>Scores points with a battle.</summary>
    private void Win(long points, DateTime? began = null) => _game.Change(player => player.ScoreBattle(points, began ?? _now));

    private Dictionary<string, long> ReadList(string leaderboard, string league) =>
        _game.Send(new LeaderboardFetchPageRequest(leaderboard, league, 0)).Positions.Values.ToDictionary(static row => row.Player!.GamerId, static row =>
            row.Score);
}
