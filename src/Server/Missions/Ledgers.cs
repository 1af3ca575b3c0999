using QV.Protocol.POW;

namespace QV.Server;

/// <summary>Checks the ledger that a game keeps of its battle.</summary>
internal static class Ledgers
{
    private const int FastestTurnMilliseconds = 250;

    /// <summary>The events that the checks need, and those that explain a refusal.</summary>
    public static readonly EventType[] Events =
    [
        EventType.NewGame, EventType.TurnBegin, EventType.NewWave, EventType.WaveStartingState, EventType.MatchList, EventType.HeroAttack, EventType.EnemyAttack,
        EventType.EnemyHealthChange, EventType.TeamHealthChange, EventType.PlayerDeath, EventType.PlayerInvestedContinue, EventType.EnemyDeath, EventType.DebugCheat, EventType.GameOver,
    ];

    /// <returns>Why the claimed victory can't be true; null if it can.</returns>
    public static string? Doubt(ProofOfWork? ledger, OpenMission open, int moves, long now)
    {
        if (ledger is null) return "there is no ledger";
        if (moves < 1 || now - open.StartedAt < moves * FastestTurnMilliseconds / 1000) return $"{moves} moves in {now - open.StartedAt} s";
        if (ledger.Ledger.Find(entry => entry.NewGame is not null)?.NewGame is not { } game || game.MissionInstanceID != open.Start.MissionInstanceId) return "it is the ledger of another battle";
        if (ledger.Ledger.Exists(entry => entry.DebugCheat is not null)) return "a developer's tool was used";
        if (ledger.Ledger.FindLast(entry => entry.GameOver is not null)?.GameOver is not { PlayerDidWin: true }) return "it tells of no victory";

        var indexes = ledger.Enemies ?? [];
        var fallen = ledger.Ledger.Select(entry => entry.EnemyDeath).OfType<EnemyDeath>().Select(death => indexes.GetValueOrDefault(death.EnemyIdx)).ToHashSet();
        var standing = open.Start.MissionWaves.SelectMany(wave => wave.Enemies).Where(enemy => !fallen.Contains(enemy.EnemyInstanceId)).Select(enemy => enemy.EnemyId).ToList();
        return standing.Count > 0 ? $"still standing: {string.Join(", ", standing)}" : null;
    }
}
