using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Applies the statuses of gems and tiles in each turn, shows hints, and handles boards without a move.</summary>
public sealed partial class BoardRenderController
{
    private const string ArrowHint = "ArrowHint";

    public IEnumerator? ResolveBoardStatus()
    {
        if (!_hasConfiguredBoard) yield break;
        var totals = new StatusTotals();
        foreach (var gem in MatchBoard.GetStatusGems())
        {
            // An egg that has hatched before may have destroyed the gem or ended its status.
            if (gem is { Destroyed: false, Status: { } status }) yield return ResolveStatus(gem, status, totals);
        }
        for (var y = 0; y < MatchBoard.NumRows; y++)
            for (var x = 0; x < MatchBoard.NumCols; x++)
                if (MatchBoard.BoardStatus[x, y] is { } status) ResolveStatus(status, totals);
        UpdateTileStatusFX(true);
        UpdateGemStatusFX();
        Controller.EnemyTurn.POWGemTileStatus(totals.GemEffects, totals.TileEffects);
        // Health is always a whole number, so that a team shown with 0 health has lost.
        var (damage, heal) = (Math.Round(totals.Damage), Math.Round(totals.Heal));
        if (damage > 0) yield return Controller.EnemyTurn.TakeGemDamage(damage, totals.DamageGems);
        if (heal > 0) yield return Controller.EnemyTurn.GiveGemHeal(heal, totals.HealSource);
        yield return PreventBoardLock();
    }

    public IEnumerator? UpdateBoardStatus()
    {
        UpdateGemStatusFX();
        return null;
    }

    /// <summary>Shuffles a board on which nothing can be matched.</summary>
    public IEnumerator? PreventBoardLock()
    {
        if (!_hasConfiguredBoard || !SwapController.DetectLockedBoard(1)) yield break;
        World.Log.Info("LOCKED BOARD");
        yield return Shuffle();
        PerformAddBonusShuffleTiles();
    }

    private IEnumerator ResolveStatus(BoardGem gem, BattleGemStatus status, StatusTotals totals)
    {
        var (value, owner) = (status.Value, status.OwnerSkill as AbstractSkill);
        totals.GemEffects[status.Status] = totals.GemEffects.GetValueOrDefault(status.Status) + 1;
        if (status.Work.HasFlag(StatusWork.Damages)) totals.AddDamage(value, gem);
        if (status.Work.HasFlag(StatusWork.Heals)) totals.AddHeal(value, owner);
        if (!status.DecrementTurns()) yield break;

        gem.ClearGemStatus(removed: true);
        if (status.Work.HasFlag(StatusWork.Hatches) && value <= 0) yield return Controller.SkillTurns.HatchEgg(status.SkillEffect.Egg ?? "", false, owner);
        if (status.Work.HasFlag(StatusWork.Explodes) && value > 0) totals.AddDamage(value, gem);
    }

    private void ResolveStatus(BattleTileStatus status, StatusTotals totals)
    {
        var value = status.Value;
        totals.TileEffects[status.Status] = totals.TileEffects.GetValueOrDefault(status.Status) + 1;
        if (status.Work.HasFlag(StatusWork.Damages)) totals.AddDamage(value, MatchBoard.GetBoardGem(status.Coord));
        if (status.Work.HasFlag(StatusWork.Heals)) totals.AddHeal(value, status.OwnerSkill as AbstractSkill);
        if (status.DecrementTurns()) MatchBoard.ClearTileStatus(status.Coord);
    }

    /// <summary>The total effects of all statuses in one turn.</summary>
    private sealed class StatusTotals
    {
        public double Damage { get; private set; }
        public double Heal { get; private set; }

        /// <summary>The first skill that heals.</summary>
        public AbstractSkill? HealSource { get; private set; }

        public List<BoardGem> DamageGems { get; } = [];
        public Dictionary<GemStatus, int> GemEffects { get; } = [];
        public Dictionary<TileStatus, int> TileEffects { get; } = [];

        public void AddDamage(double value, BoardGem? gem)
        {
            Damage += value;
            if (gem is not null) DamageGems.Add(gem);
        }

        public void AddHeal(double value, AbstractSkill? source)
        {
            Heal += value;
            HealSource ??= source;
        }
    }

    // --- Hints

    /// <summary>Finds a move for the next hint.</summary>
    public IEnumerator? UpdateHint()
    {
        if (_hasConfiguredBoard) SwapController.DetectLockedBoard(1);
        return null;
    }

    /// <summary>Whether hints show a move without hearts if there is one. While the team has its full health, hearts have no effect.</summary>
    public bool HintsAvoidHearts { get; set; }

    /// <summary>Whether hints show a team-up of power gems if there is one.</summary>
    public bool HintsPreferTeamUps { get; set; }

    /// <summary>The current hint.</summary>
    public HintedMove? ShownHint { get; private set; }

    /// <param name="Match">The gems that the move matches, at their positions before it.</param>
    public sealed record HintedMove(BoardCoord Start, SwapDir Dir, IReadOnlyList<BoardGem> Match);

    /// <summary>Shows a hint for a possible move as soon as the board isn't touched.</summary>
    public IEnumerator? ShowHint()
    {
        while (TouchInProgress) yield return null;
        // The first lesson explains its hint, and keeps it until the player moves.
        if (!HasScreen || (ShownHint is not null && Controller.Scene is { IsFirstLesson: true })) yield break;
        ClearPotentialMatches();
        FindHint();
        if (SwapController.PossibleSwapDir == SwapDir.None) yield break;
        RenderBoard.DetachAllVFXWithTag(ArrowHint);
        if (MatchBoard.GetBoardGem(SwapController.PossibleSwapCoord) is not { } gem || AttachFX(HintArrowFX, gem, ArrowHint) is not { } arrow) yield break;
        RemovePotentialFX(gem);
        _potentialMatchFXInstances[gem] = arrow;
        // The arrow's picture points up.
        var offset = SwapController.PossibleSwapDir.Offset();
        ShownHint = new(SwapController.PossibleSwapCoord, SwapController.PossibleSwapDir, SwapController.PossibleMatch);
        arrow.Transform.Turn = float.RadiansToDegrees(MathF.Atan2(-offset.X, offset.Y));
    }

    /// <summary>Chooses a random move, unless a lesson asks for certain ones.</summary>
    private void FindHint()
    {
        const int Attempts = 12;
        if (HintsPreferTeamUps && SwapController.HintTeamUp()) return;
        for (var attempt = 0; attempt < Attempts; attempt++)
        {
            SwapController.DetectLockedBoard(1);
            if (!HintsAvoidHearts || SwapController.PossibleMatch is not [{ Affinity: AffinityID.Health }, ..]) return;
        }
    }
}
