using QV.Protocol.Battle;
using QV.Protocol.POW;

namespace QV.Server;

/// <summary>Validates the event ledger that the client records during a battle.</summary>
internal static class Ledgers
{
    private const int FastestTurnMilliseconds = 250;

    /// <summary>The tolerance for rounding in a sum of attacks.</summary>
    private const double Tolerance = 1e-6;

    /// <summary>The events that the client must record: those that the checks need, and those that help to explain a refusal.</summary>
    public static readonly EventType[] Events =
    [
        EventType.NewGame, EventType.TurnBegin, EventType.NewWave, EventType.WaveStartingState, EventType.MatchList, EventType.HeroAttack, EventType.EnemyAttack,
        EventType.EnemyHealthChange, EventType.TeamHealthChange, EventType.PlayerDeath, EventType.PlayerInvestedContinue, EventType.EnemyDeath, EventType.DebugCheat, EventType.GameOver,
        EventType.PlayerSkillDischarge,
    ];

    public static int MatchedGems(ProofOfWork ledger) => ledger.Ledger.Sum(entry => entry.MatchList?.Match3.Sum(match => match.Gems.Count) ?? 0);

    /// <summary>Skills that the player used deliberately, and paid with their charge.</summary>
    public static int UsedSkills(ProofOfWork ledger) => ledger.Ledger.Count(entry => entry.SkillDischarge is not null);

    /// <returns>Why the ledger contradicts the victory; null if it is valid.</returns>
    public static string? FindContradiction(ProofOfWork? ledger, OpenMission open, int moves, long now)
    {
        if (FindContradiction(ledger, open.Start.MissionInstanceId, isFirst: true) is { } doubt) return doubt;
        if (moves < 1 || now - open.StartedAt < (long)moves * FastestTurnMilliseconds / 1000) return $"{moves} moves in {now - open.StartedAt} s";
        if (ledger!.Ledger.FindLast(entry => entry.GameOver is not null)?.GameOver is not { PlayerDidWin: true }) return "it tells of no victory";
        return DoubtDeaths(ledger, open.Start.MissionWaves.SelectMany(wave => wave.Enemies).Select(enemy => enemy.EnemyInstanceId));
    }

    /// <returns>Why the ledger contradicts the damage to a raid boss since its last part; null if it is valid.</returns>
    public static string? DoubtDamage(ProofOfWork? ledger, OpenBattle open, double damage)
    {
        if (FindContradiction(ledger, open.InstanceId, isFirst: open.Reports == 0) is { } doubt) return doubt;
        if (!double.IsFinite(damage) || damage < 0) return $"{damage} is no damage";
        var dealt = ledger!.Ledger.Sum(entry => entry.HeroAttack?.AttackPoints ?? 0);
        return damage > dealt * (1 + Tolerance) + 1 ? $"{damage:0} points of damage, of which it knows {dealt:0}" : null;
    }

    /// <returns>Why the ledger contradicts clearing a wave of a guild war; null if it is valid.</returns>
    public static string? DoubtWave(ProofOfWork? ledger, OpenBattle open, PvPBattleWave wave) =>
        FindContradiction(ledger, open.InstanceId, isFirst: open.Reports == 0) ?? DoubtDeaths(ledger!, wave.Enemies.Select(enemy => enemy.EnemyInstanceId));

    /// <param name="isFirst">Long battles send their ledger in parts. Only the first one names the battle.</param>
    private static string? FindContradiction(ProofOfWork? ledger, string battle, bool isFirst)
    {
        if (ledger is null) return "there is no ledger";
        var start = ledger.Ledger.Find(entry => entry.NewGame is not null)?.NewGame;
        if (start is null ? isFirst : start.MissionInstanceID != battle) return "it is the ledger of another battle";
        return ledger.Ledger.Exists(entry => entry.DebugCheat is not null) ? "a developer's tool was used" : null;
    }

    private static string? DoubtDeaths(ProofOfWork ledger, IEnumerable<int> enemies)
    {
        var indexes = ledger.Enemies ?? [];
        var fallen = ledger.Ledger.Select(entry => entry.EnemyDeath).OfType<EnemyDeath>().Select(death => indexes.GetValueOrDefault(death.EnemyIdx)).ToHashSet();
        var standing = enemies.Where(enemy => !fallen.Contains(enemy)).ToList();
        return standing.Count > 0 ? $"enemies still standing: {string.Join(", ", standing)}" : null;
    }
}
