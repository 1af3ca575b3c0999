using QV.Protocol.Battle;
using QV.Protocol.POW;

namespace QV.Server;

/// <summary>Validates the event ledger that the client records during a battle.</summary>
internal static class Ledgers
{
    /// <summary>Less than the enemies of a wave need to walk in and to fall.</summary>
    private const int FastestWaveMilliseconds = 1000;

    private const int FastestTurnMilliseconds = 250;

    /// <summary>Far more than any team can deal in a turn. Sums of such numbers stay finite.</summary>
    private const double MaxDamage = 1e15;

    /// <summary>The tolerance for rounding in a sum of attacks.</summary>
    private const double Tolerance = 1e-6;

    /// <summary>The events that the client must record: all except those of older clients.</summary>
    public static readonly EventType[] Events =
    [
        .. Enum.GetValues<EventType>().Except([EventType.NoEvent, EventType.PlayerSkillInitialization, EventType.EnemySkillInitialization, EventType.TurnEnd]),
    ];

    public static int MatchedGems(ProofOfWork ledger) => ledger.Ledger.Sum(entry => entry.MatchList?.Match3.Sum(match => match.Gems.Count) ?? 0);

    /// <summary>Counts the hero skills that the player has used, without those of relics and scrolls.</summary>
    public static int UsedSkills(ProofOfWork ledger) => ledger.Ledger.Count(entry => entry.HeroSkill is { IsSetRelicIdx: false });

    /// <returns>Why the ledger doesn't prove the victory; null if it does.</returns>
    public static string? CheckVictory(ProofOfWork? ledger, OpenMission open, int moves, Player player)
    {
        var game = player.Game;
        if (IsAllowedCheat(ledger, game)) return null;
        if (CheckPart(ledger, open.Start.MissionInstanceId, isFirst: true) is { } problem) return problem;
        if (moves < 1 && !HasStrike(ledger!)) return "nobody has moved a gem, and no skill has hurt an enemy";
        if (IsTooFast(open.StartedAt, game, open.Start.MissionWaves.Count, moves)) return $"{moves} moves in {game.UnixSeconds - open.StartedAt} s";
        if (ledger!.Ledger.FindLast(entry => entry.GameOver is not null)?.GameOver is not { PlayerDidWin: true } end) return "it contains no victory";
        return CheckMoves(ledger, end, moves) ?? CheckContinues(ledger, open, player)
            ?? CheckDeaths(ledger, open.Start.MissionWaves.SelectMany(wave => wave.Enemies).Select(enemy => enemy.EnemyInstanceId));
    }

    /// <summary>Checks the damage to a raid boss since the last part of the ledger. Each part counts once.</summary>
    /// <returns>Why the ledger doesn't prove the damage; null if it does.</returns>
    public static string? CheckDamage(ProofOfWork? ledger, OpenBattle open, double damage, GameState game)
    {
        if (IsAllowedCheat(ledger, game)) return null;
        var (isFirst, last) = (!open.IsSetLedgerTime, open.IsSetLedgerTime ? open.LedgerTime : long.MinValue);
        if (ReceivePart(ledger, open) is { } problem) return problem;
        if (ledger!.ReferenceTimestamp <= last) return "that part was counted already";
        if (IsTooFast(open.StartedAt, game, waves: 1, moves: 1)) return "an attack before the boss stood there";
        if (isFirst && !ledger.Ledger.Exists(static entry => entry.MatchList is not null) && !HasStrike(ledger)) return "an attack without a match or a skill";
        var attacks = ledger.Ledger.Select(entry => entry.HeroAttack?.AttackPoints ?? 0).ToList();
        // Some skills turn attacks into healing.
        var (dealt, healed) = (attacks.Sum(), attacks.Where(static points => points < 0).Sum());
        return Math.Abs(damage) <= MaxDamage && damage >= healed - 1 && damage <= Math.Max(dealt, 0) * (1 + Tolerance) + 1
            ? null
            : $"{damage:0} points of damage, but the ledger contains {dealt:0}";
    }

    /// <returns>Why the ledger doesn't prove that a wave of a guild war was cleared; null if it does.</returns>
    public static string? CheckWave(ProofOfWork? ledger, OpenBattle open, PvPBattleWave wave, GameState game) =>
        IsAllowedCheat(ledger, game) ? null
        : IsTooFast(open.StartedAt, game, open.WavesCleared + 1, moves: 1) ? $"{open.WavesCleared + 1} waves in {game.UnixSeconds - open.StartedAt} s"
        : ReceivePart(ledger, open) ?? CheckDeaths(ledger!, wave.Enemies.Select(enemy => enemy.EnemyInstanceId));

    /// <summary>Developers may end battles by the tools of their game. Other servers refuse the result.</summary>
    private static bool IsAllowedCheat(ProofOfWork? ledger, GameState game) => game.IsDeveloper && ledger is not null && HasCheat(ledger);

    /// <summary>Whether an enemy has lost health. Skills that need no tap do so without an entry of their own.</summary>
    private static bool HasStrike(ProofOfWork ledger) => ledger.Ledger.Exists(static entry => entry.EnemyHealthChange is { ChangeAsDouble: < 0 });

    private static bool HasCheat(ProofOfWork ledger) => ledger.Ledger.Exists(entry => entry.DebugCheat is not null);

    /// <summary>Whether less time has passed than the battle takes at least. It is unknown if the clock was set back meanwhile.</summary>
    private static bool IsTooFast(long startedAt, GameState game, int waves, int moves)
    {
        // Both times are whole seconds.
        var longest = (game.UnixSeconds - startedAt + 1) * 1000;
        return game.UnixSeconds >= startedAt && longest < (long)waves * FastestWaveMilliseconds + (long)moves * FastestTurnMilliseconds;
    }

    /// <summary>Checks a part of the ledger of a long battle, and stores its time.</summary>
    private static string? ReceivePart(ProofOfWork? ledger, OpenBattle open)
    {
        if (CheckPart(ledger, open.InstanceId, isFirst: !open.IsSetLedgerTime) is { } problem) return problem;
        open.LedgerTime = Math.Max(open.LedgerTime, ledger!.ReferenceTimestamp);
        return null;
    }

    /// <param name="isFirst">Long battles send their ledger in parts. Only the first one names the battle.</param>
    private static string? CheckPart(ProofOfWork? ledger, string battle, bool isFirst)
    {
        if (ledger is null) return "there is no ledger";
        var start = ledger.Ledger.Find(entry => entry.NewGame is not null)?.NewGame;
        if (start is null ? isFirst : start.MissionInstanceID != battle) return "it is the ledger of another battle";
        return HasCheat(ledger) ? "a developer's tool was used" : null;
    }

    /// <summary>Turns are numbered by the moves before them. The last turn needs no move, since a skill can win the battle too.</summary>
    private static string? CheckMoves(ProofOfWork ledger, GameOver end, int moves)
    {
        var turn = -1;
        foreach (var begin in ledger.Ledger.Select(entry => entry.TurnBegin).OfType<Turn>())
        {
            if (begin.TurnCount != turn && begin.TurnCount != turn + 1) return $"turn {begin.TurnCount} after turn {turn}";
            turn = begin.TurnCount;
        }
        return end.TurnCount == moves && turn >= 0 && moves - turn is 0 or 1
            ? null
            : $"{moves} moves, but the ledger contains {end.TurnCount} in {turn + 1} turns";
    }

    /// <summary>Each paid continue must have sent its request. Only the first continue can be free.</summary>
    private static string? CheckContinues(ProofOfWork ledger, OpenMission open, Player player)
    {
        var continues = ledger.Ledger.Select(entry => entry.InvestedContinue?.Method).OfType<InvestedContinueMethod>()
            .Where(method => method != InvestedContinueMethod.Quit).ToList();
        var deaths = ledger.Ledger.Count(entry => entry.Death is not null);
        if (deaths > continues.Count) return $"{deaths} defeats of the team, but {continues.Count} continues";
        if (HasUnearned(InvestedContinueMethod.Video, open.HadVideos || player.Game.Config.Settings.InvestedContinueVideoAdEnabled))
            return "a continue for a video that wasn't offered";
        if (HasUnearned(InvestedContinueMethod.Vip, player.HadVipSince(open.StartedAt))) return "a free continue that the player isn't entitled to";
        var bought = continues.Count(method => method == InvestedContinueMethod.Currency);
        return bought > open.Continues ? $"{bought} continues, of which {open.Continues} were paid" : null;

        bool HasUnearned(InvestedContinueMethod method, bool isOffered) => continues.Skip(isOffered ? 1 : 0).Contains(method);
    }

    private static string? CheckDeaths(ProofOfWork ledger, IEnumerable<int> enemies)
    {
        var indexes = ledger.Enemies ?? [];
        var defeated =
            ledger.Ledger.Select(entry => entry.EnemyDeath).OfType<EnemyDeath>().Select(death => indexes.GetValueOrDefault(death.EnemyIdx)).ToHashSet();
        var remaining = enemies.Where(enemy => !defeated.Contains(enemy)).ToList();
        return remaining.Count > 0 ? $"enemies that weren't defeated: {string.Join(", ", remaining)}" : null;
    }
}
