using System.Globalization;
using QV.Config;
using QV.Profile;
using QV.Protocol.Battle;
using QV.Server;

namespace QV.Tests;

/// <summary>Sends random requests of many players in a match, repeated and forged ones included. WAR_REQUESTS sets their number.</summary>
public sealed class RandomWarTests : IDisposable
{
    private const int Requests = 5_000, Players = 20, Guilds = 4, Attacks = 3, StartingGold = 1_000_000;

    private static readonly DateTime Tuesday = new(2026, 1, 6, 13, 0, 0, DateTimeKind.Utc);

    private readonly Random _random = new(5);
    private readonly GameServer _server;
    private readonly List<string> _ids = [], _defenders = ["nobody"], _battles = ["", "battle"];

    /// <summary>The open battle of each player, with the waves that stand.</summary>
    private readonly Dictionary<string, (string Id, List<PvPBattleWave> Waves)> _open = [];

    private DateTime _now = Tuesday;

    public RandomWarTests()
    {
        _server = GameServer.Start(TestContent.Options with { Random = new Random(5), Log = static text => Assert.Contains("is refused", text) });
        _server.Clock.Source = () => _now;
        _server.Change(game => _ids.AddRange(MixedGuilds.Create(game, Players, Guilds, static player =>
            player.Grant(new Reward("gold", LootItemType.Currency, StartingGold - player.AmountOf("gold"))))));
        foreach (var id in _ids) _server.Change(game => game.Find(id)!.UpdateGuildWars());
    }

    public void Dispose() => _server.Dispose();

    [Fact]
    public void Random_requests_leave_attacks_kills_and_gold_in_order()
    {
        var (served, refused) = (0, 0);
        for (var left = int.Parse(Environment.GetEnvironmentVariable("WAR_REQUESTS") ?? $"{Requests}", CultureInfo.InvariantCulture); left > 0; left--)
        {
            _now += TimeSpan.FromSeconds(_random.Next(3));
            var (id, request) = (Pick(_ids), AnyRequest());
            for (var again = _random.Next(5) == 0 ? 2 : 1; again > 0; again--)
                try
                {
                    _server.Change(game => request(game.Find(id)!));
                    served++;
                }
                catch (Refusal) { refused++; }
        }
        Assert.True(served > 100 && refused > 100, $"{served} served, {refused} refused");
        _server.Change(game =>
        {
            var matches = game.FindSharedIds<SharedGuildWar>("", "~").Select(game.FindShared<SharedGuildWar>).OfType<SharedGuildWar>().ToList();
            Assert.NotEmpty(matches);
            var kills = 0;
            foreach (var side in matches.SelectMany(static match => match.Sides))
            {
                Assert.All(side.Players, static player => Assert.InRange(player.RemainingAttacks, 0, Attacks));
                var others = matches.Find(match => match.Sides.Contains(side))!.Sides.Find(other => other != side)!;
                Assert.Equal(side.Players.Sum(static player => player.WavesCleared), others.Players.Sum(static player => player.GetKilledCount()));
                var attackers = side.Players.Select(static player => player.Attacker?.GamerId).OfType<string>().ToList();
                Assert.Equal(attackers.Distinct().Count(), attackers.Count);
                kills += side.Players.Where(player => !game.IsBot(player.SocialBasicInfo.GamerId)).Sum(static player => player.WavesCleared);
            }
            var rules = game.Rules.GuildWar!;
            var used = matches.SelectMany(static match => match.Sides).SelectMany(static side => side.Players)
                .Where(player => !game.IsBot(player.SocialBasicInfo.GamerId)).Sum(static player => Attacks - player.RemainingAttacks);
            Assert.True(kills > 0);
            Assert.Equal(Players * (long)StartingGold + used * GoldOf(rules.Participation) + kills * GoldOf(rules.DefeatedHero),
                _ids.Sum(id => game.Find(id)!.AmountOf("gold")));
        });
    }

    private static long GoldOf(List<Reward> rewards) => rewards.Where(static reward => reward.Id == "gold").Sum(static reward => reward.Amount);

    private T Pick<T>(IReadOnlyList<T> items) => items[_random.Next(items.Count)];

    /// <summary>Returns a request, ready to be sent by any player, and again.</summary>
    private Action<Server.Player> AnyRequest()
    {
        var (defender, battle, isHonest) = (Pick(_defenders), Pick(_battles), _random.Next(4) > 0);
        switch (_random.Next(8))
        {
            case 0 or 1:
                return player =>
                {
                    var match = MatchOf(player);
                    if (match != "nowhere" && isHonest)
                        defender = Pick(player.Game.FindShared<SharedGuildWar>(match)!.Sides.Find(side => !Has(side, player.Id))!.Players)
                            .SocialBasicInfo.GamerId;
                    var start = new StartGuildWarBattle().Handle(new(match, defender, 0) { GroupIndex = 0 }, player);
                    _open[player.Id] = (start.BattleInstanceId, [.. start.MissionWaves]);
                    _battles.Add(start.BattleInstanceId);
                    _defenders.Add(defender);
                };
            case 2 or 3 or 4:
                return player =>
                {
                    if (isHonest && _open.GetValueOrDefault(player.Id) is { Waves: [var wave, ..] } open)
                    {
                        new ClearGuildWarWave().Handle(new(open.Id)
                        {
                            WaveNumber = wave.WaveNumber,
                            ProofOfWork = new([new(0) { NewGame = new(open.Id, []) }, new(0) { MatchList = new([]) }, new(0) { EnemyDeath = new(0) }])
                            {
                                Enemies = new([KeyValuePair.Create((sbyte)0, wave.Enemies[0].EnemyInstanceId)]),
                            },
                        }, player);
                        open.Waves.Remove(wave);
                    }
                    else new ClearGuildWarWave().Handle(new(battle) { WaveNumber = _random.Next(-1, 7), ProofOfWork = new([]) }, player);
                };
            case 5: return player => new LoseGuildWarBattle().Handle(new(battle), player);
            case 6: return player => new PostGuildWarChat().Handle(new(MatchOf(player), _random.Next(3) == 0 ? "" : "Hello", $"{_random.Next(50)}"), player);
            default: return player => new ShowGuildWarMatch().Handle(new(isHonest ? MatchOf(player) : "forged"), player);
        }
    }

    private static bool Has(GuildWarSide side, string player) => side.Players.Exists(other => other.SocialBasicInfo.GamerId == player);

    private static string MatchOf(Server.Player player) => player.Profile.GuildWars?.Values.FirstOrDefault()?.CurrentMatch?.MatchId ?? "nowhere";
}
