using System.Globalization;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Server;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV.Tests;

/// <summary>Sends random requests of many players about raid bosses, repeated and forged ones included. RAID_REQUESTS sets their number.</summary>
public sealed class RandomRaidTests : IDisposable
{
    private const int Requests = 1_200, Players = 20, Guilds = 4;

    private static readonly DateTime Saturday = new(2026, 1, 10, 12, 0, 0, DateTimeKind.Utc);

    private readonly Random _random = new(33);
    private readonly GameServer _server;
    private readonly List<string> _ids = [], _bosses = ["nothing"], _battles = ["", "forged"];

    /// <summary>The open battle of each player, and when it can have its first result.</summary>
    private readonly Dictionary<string, (string Id, string Boss, DateTime From)> _open = [];

    private readonly HashSet<(string Player, string Boss)> _paid = [];
    private DateTime _now = Saturday;

    public RandomRaidTests()
    {
        _server = GameServer.Start(TestContent.Options with { Random = new Random(5), Log = static text => Assert.Contains("is refused", text) });
        _server.Clock.Source = () => _now;
        _server.Change(game => _ids.AddRange(MixedGuilds.Create(game, Players, Guilds, static player =>
            player.Grant(new Reward("raid_horns", LootItemType.Currency, 1_000_000)))));
        foreach (var id in _ids) _server.Change(game => game.Find(id)!.UpdateRaidBosses());
    }

    public void Dispose() => _server.Dispose();

    [Fact]
    public void Victories_pay_once_and_honest_requests_never_restart_the_game()
    {
        for (var left = int.Parse(Environment.GetEnvironmentVariable("RAID_REQUESTS") ?? $"{Requests}", CultureInfo.InvariantCulture); left > 0; left--)
        {
            _now += TimeSpan.FromSeconds(_random.Next(2, 60));
            var (id, isHonest) = (_ids[_random.Next(Players)], _random.Next(3) > 0);
            try { _server.Change(game => Send(game.Find(id)!, isHonest)); }
            catch (Refusal refusal)
            {
                // The screens explain these reasons.
                Assert.True(!isHonest || refusal.Error.ErrorReason is >= ErrorReason.RaidBoss_ActivityIsInactive and <= ErrorReason.RaidBoss_BossNotOnList,
                    refusal.Message);
            }
        }
        Assert.InRange(_paid.Count, 10, int.MaxValue);
        _server.Change(game =>
        {
            foreach (var shared in game.FindSharedIds<SharedRaidBoss>("", "~").Select(game.FindShared<SharedRaidBoss>).OfType<SharedRaidBoss>())
            {
                shared.Boss.Setup(game.Config, _now);
                if (shared.Boss.ConfigRaidBoss!.IsHighScoreMode) continue;
                Assert.Equal(shared.Boss.MaxHealth, shared.Boss.CurrentHealthAsDouble + shared.Participants.Sum(static part => part.DamageAsDouble), 1.0);
                Assert.InRange(shared.FighterCount, 0, shared.Boss.ConfigRaidBoss.MaxParticipants);
            }
        });
        PayThoseWhoStayAway();
    }

    /// <summary>Nobody looks for a month. Then each victory that wasn't claimed pays one letter.</summary>
    private void PayThoseWhoStayAway()
    {
        _now += TimeSpan.FromDays(3);
        var unclaimed = _server.Query(game => _ids.ConvertAll(id =>
            game.FindSharedIds<SharedRaidBoss>("", "~").Count(boss => IsUnclaimed(game.Find(id)!, boss))));
        _now += TimeSpan.FromDays(30);
        for (var left = true; left;)
            _server.Change(game =>
            {
                game.Create().UpdateRaidBosses();
                left = game.FindSharedIds<SharedRaidBoss>("", "~").Exists(id => game.FindShared<SharedRaidBoss>(id)!.Boss.SpawnTime.ToDateTime() < _now);
            });
        Assert.InRange(unclaimed.Sum(), 5, int.MaxValue);
        Assert.Equal(unclaimed, _server.Query(game => _ids.ConvertAll(id => game.Find(id)!.InboxMessages
            .Count(static letter => letter.Title.EndsWith(": your share", StringComparison.Ordinal)))));

        static bool IsUnclaimed(Server.Player player, string id) => RaidBosses.Find(player, id) is { } shared && !shared.IsClaimedBy(player)
            && shared.CopyTo(player) is var boss && boss.GetState() == RaidBoss.State.Victory
            && (!boss.ConfigRaidBoss!.IsHighScoreMode || boss.BestDamageAsDoubleByMe > 0);
    }

    private void Send(Server.Player player, bool isHonest)
    {
        var gold = player.AmountOf("gold");
        var own = player.Profile.RaidBosses!.FindAll(static boss => !boss.ShouldNotClaim && !boss.IsMultiBossMember);
        _bosses.AddRange(own.Select(static boss => boss.Id).Except(_bosses).ToList());
        switch (_random.Next(6))
        {
            case 0:
                new ListRaidBosses().Handle(new(), player);
                break;
            case 1:
                var target = PickBoss(own.FindAll(static boss => boss.IsOngoing));
                var start = new StartRaidBossBattle().Handle(new(target, isPowerAttack: _random.Next(4) == 0) { GroupIndex = 0, TeamIndex = 0 }, player);
                _open[player.Id] = (start.BattleInstanceId, target, _now.AddSeconds(2));
                _battles.Add(start.BattleInstanceId);
                break;
            case 2 or 3:
                if (!isHonest) new AttackRaidBoss().Handle(new(_battles[_random.Next(_battles.Count)]) { DamageAsDouble = 1e9, ProofOfWork = new([]) }, player);
                else if (_open.TryGetValue(player.Id, out var open) && open.From <= _now) Attack(player, open.Id, open.Boss);
                break;
            case 4:
                var finished = PickBoss(own.FindAll(static boss => !boss.IsOngoing));
                // The player's copy may be older than the end of the fight.
                var boss = RaidBosses.Find(player, finished) is { } shared && !shared.IsClaimedBy(player) ? shared.CopyTo(player) : null;
                var isVictory = boss?.GetState() == RaidBoss.State.Victory;
                // High scores pay nothing without damage.
                var pays = isVictory && (!boss!.ConfigRaidBoss!.IsHighScoreMode || boss.BestDamageAsDoubleByMe > 0);
                new ClaimRaidBoss().Handle(new(finished), player);
                new ClaimRaidBoss().Handle(new(finished), player);
                Assert.Equal(pays, player.AmountOf("gold") > gold);
                Assert.True(!pays || _paid.Add((player.Id, finished)));
                return;
            default:
                new ShareRaidBoss().Handle(new(PickBoss(own), [_ids[_random.Next(Players)], "nobody"]), player);
                break;
        }
        Assert.Equal(gold, player.AmountOf("gold"));

        string PickBoss(List<RaidBoss> fitting) => isHonest && fitting.Count > 0 ? fitting[_random.Next(fitting.Count)].Id
            : isHonest ? "nothing" : _bosses[_random.Next(_bosses.Count)];
    }

    private static void Attack(Server.Player player, string battle, string boss)
    {
        var damage = player.Profile.RaidBosses!.Find(other => other.Id == boss) is { } known ? known.MaxHealth / 2 : 1;
        new AttackRaidBoss().Handle(new(battle)
        {
            DamageAsDouble = damage,
            ProofOfWork = new([new(0) { NewGame = new(battle, []) }, new(0) { MatchList = new([]) },
                new(0) { HeroAttack = new(0, 0, 1, 1) { AttackPoints = damage } }]),
        }, player);
    }
}
