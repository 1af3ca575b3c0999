using QV.Config;
using QV.Content;
using QV.Server;

namespace QV.Tests;

/// <summary>Two years of the game's calendar, with both turns of the year and the leap day.</summary>
public sealed class TwoYearsTests : IDisposable
{
    private const int Days = 2 * 366;

    private static readonly DateTime Christmas = new(2026, 12, 25, 20, 0, 0, DateTimeKind.Utc);

    private readonly GameServer _server = GameServer.Start(TestContent.Options);
    private DateTime _now = Christmas;

    public TwoYearsTests() => _server.Clock.Source = () => _now;

    public void Dispose() => _server.Dispose();

    [Fact]
    public void On_every_day_a_dungeon_a_raid_and_a_festival_are_open() => _server.Change(game =>
    {
        var config = game.Config;
        for (var day = 0; day < Days; day++)
            foreach (var hour in (int[])[0, 11, 18])
            {
                _now = Christmas.Date.AddDays(day).AddHours(hour);
                Assert.Contains(config.DungeonQuests.Values, dungeon => IsOpen(dungeon.Gate2));
                Assert.Contains(config.RaidBossActivities.Values, activity => IsOpen(activity.Gate2));
                Assert.True(((string[])[Festivals.Masquerade, Festivals.Matinee, Festivals.Fittings]).Any(festival =>
                    config.GetEventInfo([festival], EventPhases.Main, unionPhases: false) is not null), $"nothing is on at {_now:u}");
            }

        bool IsOpen(Gate2? gate) => gate is null || config.GetEventInfo(gate, unionPhases: false)?.Phase is EventPhase.NonEvent or EventPhase.Main;
    });

    /// <summary>The player comes every five days, wins a battle, and never opens a letter or fights a raid boss.</summary>
    [Fact]
    public void Nothing_piles_up_and_each_season_pays_once()
    {
        var id = "";
        _server.Change(game =>
        {
            var player = game.Create();
            id = player.Id;
            player.Stats.Level = 30;
            game.FindShared<Server.Guild>(game.Rules.Guilds[^1].Info.GuildId)!.Add(player, GuildMemberType.Member1);
        });
        var (prizes, seasons) = (new HashSet<string>(), new HashSet<long>());
        for (; _now < Christmas.AddDays(Days); _now = _now.AddDays(5))
            _server.Change(game =>
            {
                var player = game.Find(id)!;
                new PollSocialData().Handle(new(), player);
                new ListRaidBosses().Handle(new(), player);
                player.ScoreBattle(50, _now);
                if (game.Config.GetEventInfo([Festivals.Masquerade], EventPhases.Main, unionPhases: false) is { } season) seasons.Add(season.StartTime.Ticks);
                prizes.UnionWith(player.Profile.InboxMessages!.Where(static letter => letter.Title.StartsWith("Masquerade League", StringComparison.Ordinal))
                    .Select(static letter => letter.Id));
            });
        _server.Change(game =>
        {
            new PollSocialData().Handle(new(), game.Find(id)!);
            Assert.Equal(seasons.Count, prizes.Count);
            Assert.InRange(game.FindSharedIds<SharedRaidBoss>("", "~").Count, 1, 100);
            Assert.InRange(game.FindSharedIds<SharedGuildWar>("", "~").Count, 1, 50);
            Assert.InRange(game.Find(id)!.Profile.InboxMessages!.Count, 1, 200);
            // In bytes. Sign-ins and many other responses contain it.
            Assert.InRange(Stored(game.Find(id)!.Profile), 1, 80_000);
        });
    }

    private static int Stored(Profile.Player profile)
    {
        using var protocol = new Wire.TTinyProtocol();
        profile.Write(protocol);
        return protocol.Written.Length;
    }
}
