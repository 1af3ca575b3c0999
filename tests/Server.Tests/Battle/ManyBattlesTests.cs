using System.Collections.Concurrent;
using QV.Config;
using QV.Content;
using QV.Profile;
using QV.Protocol.Debug;
using QV.Server;
using Vantorial.Tests;

namespace QV.Tests;

/// <summary>
/// Plays battles of all modes with random moves over a failing network. The game itself starts and reports them, without a screen,
/// and the server validates every ledger.
/// </summary>
public sealed class ManyBattlesTests : IDisposable
{
    private const int Battles = 200;
    private const double BossHealth = 1500;

    private static readonly FaultKind[] Failures =
        [FaultKind.Break, FaultKind.LoseResponse, FaultKind.TruncateResponse, FaultKind.CorruptResponse, FaultKind.Stall, FaultKind.StallHalfway];

    private readonly Random _chance = new(7);
    private readonly ConcurrentQueue<string> _serverLog = new();
    private readonly ReportedDamage _reported = new();
    private readonly TestGame _game;
    private readonly HeadlessBattle _battle;
    private readonly IDisposable _entered;
    private readonly List<string> _missions;
    private GuildWarMatchDetails? _match;
    private DateTime _now = TestContent.Noon();
    private int _seed;

    public ManyBattlesTests()
    {
        var book = Book.Write();
        BattleModeTests.AddRaidBoss(book.Data, BossHealth, maxParticipants: 5);
        book.Rules.GuildWar = new([Gold(7)], [Gold(11)]);
        _game = new(options: TestContent.Options with { Content = TestContent.Pack(book), Log = _serverLog.Enqueue });
        _game.Server.Clock.Source = () => _now;
        _entered = _game.World.Enter();
        GameParts.AddTo(_game.World);
        // These show the popups of the transport without a scene.
        _game.World.Provide<TransportScreens>(_game.Screens);
        Analytics.Instance.Add(_reported);
        _game.SignIn();
        _game.Send(new UnlockAllMissionsRequest());
        _missions = [.. ConfigManager.Data.Missions.Values.Where(static mission => mission is { NonReplayable: false } && mission.IsUnlocked())
            .Select(static mission => mission.MissionId)];
        _battle = new(_game.World, Advance) { UsesSkill = static (_, _) => HeadlessBattle.Random.Next(2) == 0 };
    }

    public void Dispose()
    {
        _battle.Dispose();
        _entered.Dispose();
        _game.Dispose();
    }

    [Fact]
    public void Random_battles_over_a_failing_network_end_and_pay_with_valid_ledgers()
    {
        Action[] modes = [FightMission, FightRaidBoss, FightGuildWar, Practise];
        for (; _seed < Battles; _seed++)
        {
            _game.Change(static player => player.Grant(new Reward("stamina", LootItemType.Currency, 100)));
            _battle.MatchesPerTurn = 1 + _chance.Next(4);
            modes[_seed % modes.Length]();
        }
        Assert.DoesNotContain(_serverLog, static line => line.Contains("refused", StringComparison.Ordinal));
        Assert.Equal([],
            _game.Log.Where(static line => line.StartsWith("Error", StringComparison.Ordinal) && !line.Contains("Response (", StringComparison.Ordinal)));
    }

    private void FightMission()
    {
        // Beginners win the first missions, and lose most others.
        var mission = _chance.Next(2) == 0 ? $"moonlit_meadow_{1 + _chance.Next(4)}" : _missions[_chance.Next(_missions.Count)];
        var model = BattleSceneModel.CreateMissionModel(mission, helper: null, groupIndex: 0, teamIndex: 0, scrollsList: [], randomStart: 0, debug: false);
        var gold = _game.AmountOf("gold");
        var isWon = Play(model);
        var rewards = model.MissionWaves.SelectMany(static wave => wave.Enemies).SelectMany(static enemy => enemy.Rewards)
            .Concat(model.MissionProvider!.FirstVictoryRewards);
        Assert.Equal(isWon ? gold + SumOfGold(rewards) : gold, _game.AmountOf("gold"));
    }

    private void FightRaidBoss()
    {
        var id = "";
        _game.Change(player => id = RaidSpawns.Spawn(player, "boss", level: 0).Boss.Id);
        _reported.Damage = 0;
        Play(BattleSceneModel.CreateRaidBossModel(new(FindBoss()), groupIndex: 0, teamIndex: 0, isPowerAttack: false, scrollsList: [], playersToRally: []));
        var participants = _game.Server.Query(state => state.FindShared<SharedRaidBoss>(id)!.Participants);
        Assert.Equal(_reported.Damage, participants.Single(part => part.Gamer.GamerId == Me.BasicInfo!.GamerId).DamageByPlayer, 3);
        Assert.Equal(BossHealth - participants.Sum(static part => part.DamageAsDouble), FindBoss().CurrentHealthAsDouble, 3);

        Profile.RaidBoss FindBoss() => Me.RaidBosses!.Single(boss => boss.Id == id);
    }

    private void FightGuildWar()
    {
        var gold = _game.AmountOf("gold");
        _match = null;
        _game.Transport.StartRoutine(DebugBattles.BeginMatch(match => _match = match));
        Repeat(() => Advance(0), () => _match is not null, "a match");
        Play(DebugBattles.CreateGuildWar(_match!, opponent: 0));
        var cleared = _battle.Battle.Waves.Count(static wave => wave.Enemies.TrueForAll(static enemy => enemy.CurrentHealthPoints <= 0));
        Assert.Equal(gold + 7 + 11 * cleared, _game.AmountOf("gold"));
    }

    private void Practise()
    {
        var opponent = _match!.TheirPlayers[^1];
        opponent.Heroes = opponent.Heroes[..(1 + _seed % 3)];
        var gold = _game.AmountOf("gold");
        Play(DebugBattles.CreatePractice(opponent));
        Assert.Equal(gold, _game.AmountOf("gold"));
    }

    /// <summary>Plays a battle until the server has its last report.</summary>
    private bool Play(BattleSceneModel model)
    {
        Repeat(() => Advance(0), () => model.ResponseReady, "the start");
        var isWon = _battle.Play(() => model, _seed, (_, moves) =>
        {
            // The time that a person would need.
            _now += TimeSpan.FromSeconds(1);
            return moves[HeadlessBattle.Random.Next(moves.Count)];
        });
        Repeat(_battle.Step, () => _battle.Controller.ActiveStateName == "End", "the last report");
        return isWon;
    }

    private void Repeat(Action step, Func<bool> until, string what)
    {
        for (var end = DateTime.UtcNow + TestMachine.Patience; !until(); step())
            if (DateTime.UtcNow > end)
                throw new TimeoutException($"waited in vain for {what} in battle {_seed}; the log says:\n{string.Join('\n', _game.Log.TakeLast(20))}");
    }

    /// <summary>Runs a frame of the game, and more while it sends requests, which meet random failures.</summary>
    private void Advance(double seconds)
    {
        _game.Pass(Math.Max(seconds, 0.001));
        while (_game.Transport.CurrentRequest is { } sent)
        {
            Fault? fault = null;
            if (_chance.Next(3) == 0)
            {
                var kind = Failures[_chance.Next(Failures.Length)];
                // A server that keeps sending nonsense makes the game restart.
                fault = _game.Server.Faults.Inject(kind, sent.Request.Url, times: _chance.Next(1, kind == FaultKind.CorruptResponse ? 3 : 5));
            }
            var (hits, stalled) = (0, default(ThriftServer.InternalAttempt));
            _game.UntilAfterRetries(() =>
            {
                if (_game.Screens.Popup is not null) _game.Screens.Press("RETRY");
                if (fault is { Kind: FaultKind.Stall or FaultKind.StallHalfway } && fault.Hits > hits)
                    (hits, stalled) = (fault.Hits, sent.Attempts.LastOrDefault());
                // The client gives up a stalled attempt and sends the next one. Later it gets the responses to both.
                // For other attempts, the time must not pass: a busy machine would never respond before the client gives up.
                if (stalled is not null && sent.Attempts.LastOrDefault() == stalled) _game.Pass(1);
                return _game.Transport.CurrentRequest != sent;
            }, $"an answer from {sent.Request.Url} in battle {_seed} after {fault?.Kind}");
            _game.Server.Faults.Clear();
        }
    }

    private static long SumOfGold(IEnumerable<Reward> rewards) => rewards.Where(static reward => reward.Id == "gold").Sum(static reward => reward.Amount);

    private static Reward Gold(long amount) => new("gold", LootItemType.Currency, amount);

    private static Profile.Player Me => ProfileManager.Player;

    private sealed class ReportedDamage : AnalyticsModule
    {
        public double Damage { get; set; }

        public override void RaidBossBattleAttack(Profile.RaidBoss raidBoss, double damage) => Damage += damage;
    }
}
