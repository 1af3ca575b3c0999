using System.Collections.Concurrent;
using QV.Config;
using QV.Content;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Battle;
using QV.Protocol.Debug;
using QV.Protocol.GuildWar;
using QV.Protocol.RB;
using QV.Server;
using Record = QV.Wire.Record;

namespace QV.Tests;

/// <summary>Plays battles of all modes with random moves and network failures. The server validates every ledger.</summary>
public sealed class ManyBattlesTests : IDisposable
{
    private const int Battles = 200;
    private const double BossHealth = 3000;

    private static readonly FaultKind[] Failures =
        [FaultKind.Break, FaultKind.LoseResponse, FaultKind.TruncateResponse, FaultKind.CorruptResponse, FaultKind.Stall, FaultKind.StallHalfway];

    private readonly Random _chance = new(7);
    private readonly ConcurrentQueue<string> _serverLog = new();
    private readonly TestGame _game;
    private readonly HeadlessBattle _battle;
    private readonly IDisposable _entered;
    private readonly List<string> _missions;
    private DateTime _now = DateTime.UtcNow;
    private int _seed;

    public ManyBattlesTests()
    {
        var book = Book.Write();
        BattleModeTests.AddRaidBoss(book.Data, BossHealth, maxParticipants: 5);
        book.Rules.GuildWar = new([Gold(7)], [Gold(11)]);
        _game = new(options: TestContent.Options with { Content = TestContent.Pack(book), Log = _serverLog.Enqueue });
        _game.Server.Clock.Source = () => _now;
        _game.SignIn();
        book.Data.Setup();
        _battle = new(book.Data, book.Rules.NewPlayer) { UsesSkill = static (_, _) => HeadlessBattle.Random.Next(2) == 0 };
        _entered = _game.World.Enter();
        _game.Send(new UnlockAllMissionsRequest());
        _missions = [.. ConfigManager.Data.Missions.Values.Where(static mission => mission is { NonReplayable: false } && mission.IsUnlocked()).Select(static mission => mission.MissionId)];
    }

    public void Dispose()
    {
        _entered.Dispose();
        _battle.Dispose();
        _game.Dispose();
    }

    [Fact]
    public void Random_battles_over_a_failing_network_end_and_pay_with_valid_ledgers()
    {
        Action[] modes = [FightMission, FightRaidBoss, FightGuildWar, Practise];
        for (; _seed < Battles; _seed++)
        {
            _game.Server.Change(state => state.Find(Me)!.Grant(new Reward("stamina", LootItemType.Currency, 100)));
            _battle.MatchesPerTurn = 1 + _chance.Next(4);
            modes[_seed % modes.Length]();
            Assert.True(_battle.Errors.Count == 0, $"battle {_seed}: {string.Join('\n', _battle.Errors)}");
        }
        Assert.DoesNotContain(_serverLog, line => line.Contains("refused", StringComparison.Ordinal));
    }

    private void FightMission()
    {
        // Beginners win the first missions, and lose most others.
        var mission = _missions[_chance.Next(_chance.Next(2) == 0 ? 4 : _missions.Count)];
        var start = Send(new StartMissionRequest(mission) { TeamIndex = 0, GroupIndex = 0 });
        var gold = _game.AmountOf("gold");
        // The end of some battles is not reported.
        if (!Play(Model(start, mission), MissionParentType.Region) || _chance.Next(10) == 0) return;
        // The game reports a victory again if it has ended before the answer.
        for (var reports = _chance.Next(1, 3); reports > 0; reports--) Send(new EndMissionRequest(start.MissionInstanceId, _battle.Battle.MoveCount) { ProofOfWork = _battle.Battle.Pow });
        var rewards = start.MissionWaves.SelectMany(wave => wave.Enemies).SelectMany(enemy => enemy.Rewards).Concat(start.FirstVictoryRewards ?? []);
        Assert.Equal(gold + rewards.Where(reward => reward.Id == "gold").Sum(reward => reward.Amount), _game.AmountOf("gold"));
    }

    private void FightRaidBoss()
    {
        var id = "";
        _game.Server.Change(state => id = RaidBosses.Spawn(state.Find(Me)!, "boss", level: 0).Boss.Id);
        var start = Send(new RBBattleStartRequest(id, isPowerAttack: false) { TeamIndex = 0, GroupIndex = 0 });
        var model = Model(start);
        model.RaidBossObservable = new(start.RaidBoss);
        Play(model, MissionParentType.RaidBoss);
        var damage = _battle.Controller.CurrentBattleDamage;
        var answer = Send(new RBBattleAttackRequest(start.BattleInstanceId) { DamageAsDouble = damage, ProofOfWork = _battle.Battle.Pow });
        var participant = answer.Participants!.Single(part => part.Gamer.GamerId == Me);
        Assert.Equal(damage, participant.DamageByPlayer, 3);
        Assert.Equal(BossHealth - answer.Participants!.Sum(part => part.DamageAsDouble), answer.RaidBoss.CurrentHealthAsDouble, 3);
    }

    private void FightGuildWar()
    {
        var (match, enemy) = ($"match {_seed}", "");
        _game.Server.Change(state =>
        {
            var (player, bot) = (state.Find(Me)!, state.Pick([.. state.Bots]));
            enemy = bot.Id;
            state.AddShared(match, new SharedGuildWar(DateTimeUTC.FromDateTime(state.Now.AddDays(1)),
                [new([new(player.Card, [], [], 0, 1, [])], []), new([new(bot.Card, [.. bot.Heroes.Values.Take(3)], [false, false, false], 0, 1, [])], [])]));
        });
        var gold = _game.AmountOf("gold");
        var start = Send(new GuildWarBattleStartRequest(match, enemy, 0) { GroupIndex = 0 });
        var isWon = Play(Model(start), MissionParentType.GuildWar);
        var cleared = isWon ? start.MissionWaves : start.MissionWaves[.._battle.Battle.CurrentWaveIdx];
        foreach (var wave in cleared) Send(new GuildWarBattleWaveClearRequest(start.BattleInstanceId) { WaveNumber = wave.WaveNumber, ProofOfWork = _battle.Battle.Pow });
        if (!isWon) Send(new GuildWarBattleDefeatRequest(start.BattleInstanceId));
        Assert.Equal(gold + 7 + 11 * cleared.Count, _game.AmountOf("gold"));
    }

    private void Practise()
    {
        var (enemy, heroes) = ("", new List<string>());
        _game.Server.Change(state =>
        {
            var bot = state.Pick([.. state.Bots]);
            (enemy, heroes) = (bot.Id, [.. bot.Heroes.Keys.Take(1 + _seed % 3)]);
        });
        var gold = _game.AmountOf("gold");
        Play(Model(Send(new PracticeBattleStartRequest(enemy, 0, heroes, []))), MissionParentType.Practice);
        Assert.Equal(gold, _game.AmountOf("gold"));
    }

    /// <summary>Plays a battle, and advances the server's clock by the time that a person would need.</summary>
    private bool Play(BattleSceneModel model, MissionParentType mode)
    {
        model.GameMode = mode;
        var isWon = _battle.Play(() => model, _seed, static (_, moves) => moves[HeadlessBattle.Random.Next(moves.Count)]);
        _now += TimeSpan.FromSeconds(_battle.Battle.MoveCount + 1);
        return isWon;
    }

    private BattleSceneModel Model(IBattleStartMissionProvider start, string mission = "moonlit_meadow_1")
    {
        using var entered = _battle.Enter();
        var model = BattleSceneModel.CreateMissionModel(mission, helper: null, groupIndex: 0, teamIndex: 0, scrollsList: null, randomStart: 0, debug: true);
        model.Begin(start);
        return model;
    }

    private T Send<T>(QV.Wire.IRequest<T> request) where T : Record, new()
    {
        FaultKind? failure = _chance.Next(2) == 0 ? Failures[_chance.Next(Failures.Length)] : null;
        // A server that keeps sending nonsense makes the game restart.
        if (failure is { } kind) _game.Server.Faults.Inject(kind, request.Path, times: _chance.Next(1, kind == FaultKind.CorruptResponse ? 3 : 5));
        var response = _game.Queue(request);
        _game.UntilAfterRetries(() =>
        {
            if (_game.Screens.Popup is not null) _game.Screens.Press("RETRY");
            // The client gives up a stalled attempt and sends the next one. Later it gets the responses to both.
            if (failure is FaultKind.Stall or FaultKind.StallHalfway && !response.Done) _game.Pass(1);
            return response.Done;
        }, $"an answer from {request.Path} in battle {_seed} after {failure}");
        _game.Server.Faults.Clear();
        return response.Payload ?? throw new InvalidOperationException($"{request.Path} has failed in battle {_seed} after {failure}");
    }

    private static Reward Gold(long amount) => new("gold", LootItemType.Currency, amount);

    private string Me => _game.Transport.ActiveSession!.GamerId;
}
