using QV.Protocol.Battle;
using QV.Protocol.POW;

namespace QV.Server;

/// <summary>Validates the event ledger that the client records during a battle.</summary>
internal static class Ledgers
{
    private const int FastestTurnMilliseconds = 250;

    /// <summary>Far more than any team can deal in a turn. Sums of such numbers stay finite.</summary>
    private const double MostDamage = 1e15;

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
    public static string? FindContradiction(ProofOfWork? ledger, OpenMission open, int moves, Realm realm)
    {
        if (IsAllowedCheat(ledger, realm)) return null;
        var now = realm.Seconds;
        if (FindContradiction(ledger, open.Start.MissionInstanceId, isFirst: true) is { } doubt) return doubt;
        if (moves < 0 || now - open.StartedAt < (long)moves * FastestTurnMilliseconds / 1000) return $"{moves} moves in {now - open.StartedAt} s";
        if (ledger!.Ledger.FindLast(entry => entry.GameOver is not null)?.GameOver is not { PlayerDidWin: true } end) return "it tells of no victory";
        return DoubtMoves(ledger, end, moves) ?? DoubtContinues(ledger, open.Continues)
            ?? DoubtDeaths(ledger, open.Start.MissionWaves.SelectMany(wave => wave.Enemies).Select(enemy => enemy.EnemyInstanceId));
    }

    /// <summary>Checks the damage to a raid boss since the last part of the ledger. Each part counts once.</summary>
    /// <returns>Why the ledger contradicts the damage; null if it is valid.</returns>
    public static string? DoubtDamage(ProofOfWork? ledger, OpenBattle open, double damage, Realm realm)
    {
        if (IsAllowedCheat(ledger, realm)) return null;
        var last = open.IsSetLedgerTime ? open.LedgerTime : long.MinValue;
        if (Receive(ledger, open) is { } doubt) return doubt;
        if (ledger!.ReferenceTimestamp <= last) return "that part was counted already";
        var attacks = ledger.Ledger.Select(entry => entry.HeroAttack?.AttackPoints ?? 0).ToList();
        // Some skills turn attacks into healing.
        var (dealt, healed) = (attacks.Sum(), attacks.Where(static points => points < 0).Sum());
        return Math.Abs(damage) <= MostDamage && damage >= healed - 1 && damage <= Math.Max(dealt, 0) * (1 + Tolerance) + 1 ? null : $"{damage:0} points of damage, of which it knows {dealt:0}";
    }

    /// <returns>Why the ledger contradicts clearing a wave of a guild war; null if it is valid.</returns>
    public static string? DoubtWave(ProofOfWork? ledger, OpenBattle open, PvPBattleWave wave, Realm realm) =>
        IsAllowedCheat(ledger, realm) ? null : Receive(ledger, open) ?? DoubtDeaths(ledger!, wave.Enemies.Select(enemy => enemy.EnemyInstanceId));

    /// <summary>Developers may end battles by the tools of their game. Other servers refuse the result.</summary>
    private static bool IsAllowedCheat(ProofOfWork? ledger, Realm realm) => realm.IsDeveloper && ledger is not null && HasCheat(ledger);

    private static bool HasCheat(ProofOfWork ledger) => ledger.Ledger.Exists(entry => entry.DebugCheat is not null);

    /// <summary>Checks a part of the ledger of a long battle, and stores its time.</summary>
    private static string? Receive(ProofOfWork? ledger, OpenBattle open)
    {
        if (FindContradiction(ledger, open.InstanceId, isFirst: !open.IsSetLedgerTime) is { } doubt) return doubt;
        open.LedgerTime = Math.Max(open.LedgerTime, ledger!.ReferenceTimestamp);
        return null;
    }

    /// <param name="isFirst">Long battles send their ledger in parts. Only the first one names the battle.</param>
    private static string? FindContradiction(ProofOfWork? ledger, string battle, bool isFirst)
    {
        if (ledger is null) return "there is no ledger";
        var start = ledger.Ledger.Find(entry => entry.NewGame is not null)?.NewGame;
        if (start is null ? isFirst : start.MissionInstanceID != battle) return "it is the ledger of another battle";
        return HasCheat(ledger) ? "a developer's tool was used" : null;
    }

    /// <summary>Turns are numbered by the moves before them. The last turn needs no move, since a skill can win the battle too.</summary>
    private static string? DoubtMoves(ProofOfWork ledger, GameOver end, int moves)
    {
        var turn = -1;
        foreach (var begun in ledger.Ledger.Select(entry => entry.TurnBegin).OfType<Turn>())
        {
            if (begun.TurnCount != turn && begun.TurnCount != turn + 1) return $"turn {begun.TurnCount} after turn {turn}";
            turn = begun.TurnCount;
        }
        return end.TurnCount == moves && turn >= 0 && moves - turn is 0 or 1 ? null : $"{moves} moves, of which it knows {end.TurnCount} in {turn + 1} turns";
    }

    /// <param name="paid">The number of continues that were paid with currency. Others send no request.</param>
    private static string? DoubtContinues(ProofOfWork ledger, int paid)
    {
        var continues = ledger.Ledger.Select(entry => entry.InvestedContinue).OfType<PlayerInvestedContinue>().Where(next => next.Method != InvestedContinueMethod.Quit).ToList();
        var deaths = ledger.Ledger.Count(entry => entry.Death is not null);
        if (deaths > continues.Count) return $"the team has fallen {deaths} times, and stood up {continues.Count} times";
        var bought = continues.Count(next => next.Method == InvestedContinueMethod.Currency);
        return bought > paid ? $"{bought} continues, of which {paid} were paid" : null;
    }

    private static string? DoubtDeaths(ProofOfWork ledger, IEnumerable<int> enemies)
    {
        var indexes = ledger.Enemies ?? [];
        var fallen = ledger.Ledger.Select(entry => entry.EnemyDeath).OfType<EnemyDeath>().Select(death => indexes.GetValueOrDefault(death.EnemyIdx)).ToHashSet();
        var standing = enemies.Where(enemy => !fallen.Contains(enemy)).ToList();
        return standing.Count > 0 ? $"enemies still standing: {string.Join(", ", standing)}" : null;
    }
}
