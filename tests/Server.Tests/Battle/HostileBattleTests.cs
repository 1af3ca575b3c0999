using System.Collections.Concurrent;
using QV.Config;
using QV.Content;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Battle;
using QV.Protocol.BC;
using QV.Protocol.GuildWar;
using QV.Protocol.POW;
using QV.Protocol.RB;
using QV.Server;
using QV.Wire;
using Record = QV.Wire.Record;

namespace QV.Tests;

/// <summary>Sends battle requests with random and invalid arguments, in any order and repeatedly.</summary>
public sealed class HostileBattleTests : IDisposable
{
    private const int Requests = 800;
    private const string Match = "match";

    private readonly Random _chance = new(11);
    private readonly ConcurrentQueue<string> _serverLog = new();
    private readonly TestGame _game;

    /// <summary>Ids that the server has given out, and others.</summary>
    private readonly List<string> _ids = ["", "nobody", Match, "moonlit_meadow_1", "moonlit_meadow_2", "raid_paper_dragon"];

    public HostileBattleTests()
    {
        var book = Book.Write();
        book.Rules.GuildWar = new([], [new("gold", LootItemType.Currency, 11)]);
        _game = new(options: TestContent.Options with { Content = TestContent.Pack(book), IsDeveloper = false, Log = _serverLog.Enqueue });
        _game.SignIn();
        _game.Change(player =>
        {
            player.Grant(new Reward("stamina", LootItemType.Currency, 5000));
            var bot = player.Game.Bots.First();
            _ids.AddRange([player.Id, bot.Id, .. bot.Heroes.Keys.Take(2), RaidSpawns.Spawn(player, "raid_paper_dragon", level: 0).Boss.Id]);
            player.Game.AddShared(Match, new SharedGuildWar(DateTimeUTC.FromDateTime(player.Game.Now.AddDays(1)),
                [new([new(player.Card, [], [], 0, 200, [])], []), new([new(bot.Card, [.. bot.Heroes.Values.Take(3)], [false, false, false], 0, 2, [])], [])],
                []));
        });
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Requests_without_a_valid_ledger_win_nothing_and_break_nothing()
    {
        Action[] requests =
        [
            () =>
                Send(new StartMissionRequest(Id()) { TeamIndex = Index(), GroupIndex = Index(), Helper = _chance.Next(3) == 0 ? Id() : "", ScrollIds = Ids() },
                    start => start.MissionInstanceId),
            () => Send(new EndMissionRequest(Id(), Index()) { ProofOfWork = Ledger() }),
            () => Send(new DefeatMissionRequest(Id())),
            () => Send(new ContinueMissionRequest(Id())),
            () => Send(new RaidTicketMissionRequest(Id())),
            () => Send(new RBBattleStartRequest(Id(), _chance.Next(2) == 0) { TeamIndex = Index(), GroupIndex = Index(), GamerIds = Ids() },
                start => start.BattleInstanceId),
            () => Send(new RBBattleAttackRequest(Id()) { DamageAsDouble = Number(), ProofOfWork = Ledger(), AttackType = Id() }),
            () => Send(new RBClaimRequest(Id())),
            () => Send(new RBShareRequest(Id(), Ids())),
            () => Send(new RBDetailsRequest(Id())),
            () => Send(new RBListRequest()),
            () => Send(new GuildWarBattleStartRequest(Id(), Id(), Index()) { GroupIndex = Index() }, start => start.BattleInstanceId),
            () => Send(new GuildWarBattleWaveClearRequest(Id()) { WaveNumber = Index(), ProofOfWork = Ledger() }),
            () => Send(new GuildWarBattleDefeatRequest(Id())),
            () => Send(new PracticeBattleStartRequest(Id(), Index(), Ids(), Ids()) { MyGroupIndex = Index() }),
            () => Send(new BCSpendRequest(_chance.Next(2) == 0 ? "stamina" : Id()) { Amount = Index() }),
        ];
        var (gold, gems) = (_game.AmountOf("gold"), _game.AmountOf("gems"));
        for (var i = 0; i < Requests; i++) requests[_chance.Next(requests.Length)]();

        Assert.All(_serverLog, static line => Assert.Contains("refused", line, StringComparison.Ordinal));
        Assert.True(_game.AmountOf("gold") <= gold && _game.AmountOf("gems") <= gems);
        Assert.All(ProfileManager.Player.Currencies!.Values, balance => Assert.True(balance.Amount >= 0, balance.ConfigCurrencyId));
        Assert.All(_game.Server.Query(static state => state.FindShared<SharedGuildWar>(Match)!.Sides[1].Players[0].HeroesKilled), Assert.False);
    }

    /// <param name="idOf">Returns the id of the battle that has begun.</param>
    private void Send<T>(IRequest<T> request, Func<T, string>? idOf = null) where T : Record, new()
    {
        var response = _game.Transport.SendWithErrors(request);
        _game.Until(() => response.Done || _game.Screens.Popup is not null, $"an answer from {request.Path}");
        Assert.Null(_game.Screens.Popup);
        if (response.Payload is { } payload && idOf is not null) _ids.Add(idOf(payload));
    }

    private string Id() => _ids[_chance.Next(_ids.Count)];

    private List<string> Ids() => [.. Enumerable.Range(0, _chance.Next(4)).Select(_ => Id())];

    /// <summary>Mostly valid, since other requests end early.</summary>
    private int Index() => _chance.Next(8) switch { 0 => -1, 1 => int.MaxValue, 2 => int.MinValue, 3 => 1, _ => 0 };

    private double Number() =>
        _chance.Next(8) switch { 0 => double.NaN, 1 => double.PositiveInfinity, 2 => double.MinValue, 3 => double.MaxValue, 4 => -5, _ => 100 };

    /// <summary>A ledger without the deaths of enemies.</summary>
    private ProofOfWork? Ledger()
    {
        if (_chance.Next(5) == 0) return null;
        List<QV.Protocol.POW.Event> events = [];
        if (_chance.Next(3) > 0) events.Add(new(0) { NewGame = new(Id(), []) });
        if (_chance.Next(3) > 0) events.Add(new(0) { TurnBegin = new(Index()) });
        if (_chance.Next(3) > 0) events.Add(new(0) { EnemyDeath = new((sbyte)_chance.Next(-128, 128)) });
        if (_chance.Next(3) > 0) events.Add(new(0) { HeroAttack = new(0, 0, 1, 1) { AttackPoints = Number() } });
        if (_chance.Next(4) == 0) events.Add(new(0) { DebugCheat = new("Victory") });
        if (_chance.Next(3) > 0) events.Add(new(0) { GameOver = new(true, Index()) });
        return new(events) { ReferenceTimestamp = _chance.NextInt64() };
    }
}
