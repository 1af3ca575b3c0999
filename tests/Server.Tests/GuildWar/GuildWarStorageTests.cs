using System.Globalization;
using Microsoft.Data.Sqlite;
using QV.Config;
using QV.Protocol.GuildWar;
using QV.Server;

namespace QV.Tests;

/// <summary>What guild wars leave in the database.</summary>
public sealed class GuildWarStorageTests : IDisposable
{
    private const int Seasons = 6, DaysOfSeason = 6, WeeksOfYear = 52;
    private const double MostBytesAYear = 3e6;

    private static readonly DateTime Begins = new(2027, 1, 4, 13, 0, 0, DateTimeKind.Utc);

    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-players-").FullName;
    private DateTime _now = Begins;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_season_pays_once_even_if_the_server_is_killed_before_or_after()
    {
        using var server = Start("");
        using var game = new TestGame(server, device: "mine");
        game.SignIn();
        using var entered = game.World.Enter();
        game.Change(static player =>
        {
            Join(player);
            Fight(player);
        });
        _now = Begins.AddDays(8);
        LeaveFiles("before");
        game.Poll();
        LeaveFiles("after");
        Assert.Equal(1, Letters());
        foreach (var left in new[] { "before", "after" })
        {
            using var next = Start(left);
            using var again = new TestGame(next, device: "mine");
            again.SignIn();
            for (var i = 0; i < 2; i++) again.Poll();
            using var inside = again.World.Enter();
            Assert.Equal(1, Letters());
        }

        static int Letters() => ProfileManager.Player.InboxMessages!.Count(static message =>
            message.Title.StartsWith("Battle of Lamps: ", StringComparison.Ordinal));
    }

    /// <summary>WAR_SEASONS sets the number of seasons.</summary>
    [Fact]
    public void Seasons_leave_little_behind()
    {
        using var server = Start("");
        var id = "";
        server.Change(game => id = game.Create().Id);
        server.Change(game => Join(game.Find(id)!));
        var seasons = int.Parse(Environment.GetEnvironmentVariable("WAR_SEASONS") ?? $"{Seasons}", CultureInfo.InvariantCulture);
        // Old matches are deleted after two weeks. Until then, the database grows.
        var size = 0L;
        for (var season = 0; season < seasons; season++)
        {
            if (season == 4) size = SizeOfDatabase();
            for (var day = 0; day < DaysOfSeason; day++)
            {
                _now = Begins.AddDays(7 * season + day);
                server.Change(game => Fight(game.Find(id)!));
            }
        }
        Assert.InRange(SizeOfDatabase() - size, long.MinValue, (long)(MostBytesAYear * (seasons - 4) / WeeksOfYear) + 100_000);
    }

    [Fact]
    public void Seasons_in_which_nobody_has_fought_are_forgotten_too()
    {
        using var server = Start("");
        var id = "";
        server.Change(game => id = game.Create().Id);
        server.Change(game => Join(game.Find(id)!));
        for (var season = 0; season < Seasons; season++)
        {
            _now = Begins.AddDays(7 * season);
            server.Change(game => game.Find(id)!.UpdateGuildWars());
        }
        Assert.Equal(2, Read("SELECT count(DISTINCT season) FROM standings"));
    }

    private long SizeOfDatabase() => Read("SELECT page_count * page_size FROM pragma_page_count, pragma_page_size");

    private long Read(string query)
    {
        using var database = new SqliteConnection($"Data Source={Path.Combine(_folder, "players.db")};Pooling=False");
        database.Open();
        return (long)new SqliteCommand(query, database).ExecuteScalar()!;
    }

    private static void Join(Server.Player player) => player.Game.FindShared<Server.Guild>("house_btns")!.Add(player, GuildMemberType.Member1);

    private static void Fight(Server.Player player)
    {
        player.UpdateGuildWars();
        player.UpdateStandings();
        var match = player.Profile.GuildWars!["battle_of_lamps"].CurrentMatch!.MatchId;
        var enemy = new ShowGuildWarMatch().Handle(new(match), player).TheirPlayers!.First(static other => other.IsAvailableForAttack);
        new StartGuildWarBattle().Handle(new GuildWarBattleStartRequest(match, enemy.SocialBasicInfo.GamerId, 0) { GroupIndex = 0 }, player);
    }

    private GameServer Start(string folder)
    {
        var server = GameServer.Start(TestContent.Options with { Players = Path.Combine(_folder, folder, "players.db") });
        server.Clock.Source = () => _now;
        return server;
    }

    /// <summary>Copies the files while they are in use, as a killed process leaves them.</summary>
    private void LeaveFiles(string folder)
    {
        var left = Directory.CreateDirectory(Path.Combine(_folder, folder)).FullName;
        foreach (var file in Directory.EnumerateFiles(_folder, "players.db*")) File.Copy(file, Path.Combine(left, Path.GetFileName(file)));
    }
}
