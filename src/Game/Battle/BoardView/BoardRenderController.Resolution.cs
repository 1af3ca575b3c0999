using System.Collections;
using System.Text;
using QV.Config;
using QV.Protocol.POW;
using Vantorial.Engine;

namespace QV;

/// <summary>Resolves moves: matches are scored, shown and cleared one after another, then gems fall and may match again.</summary>
public sealed partial class BoardRenderController : IStaticLocalizer
{
    private static readonly LocalizedString COMBO_MULTIPLIER = LocalizedString.Create("COMBO_MULTIPLIER", "{0}");
    private static readonly LocalizedString COMBO_LABEL = LocalizedString.Create("COMBO_LABEL", "COMBO");

    /// <summary>The generation from which new gems avoid matches, so that every move ends.</summary>
    private const int CalmFrom = 25;

    /// <summary>The maximum number of generations, for boards that can't avoid matches, such as those with a single affinity.</summary>
    private const int MostGenerations = 50;

    private readonly List<SwapMove> _moveChoices = [];
    private readonly Dictionary<string, string> _comboTextStrings = [];
    private bool _initialTilesDropped;
    private float _juiceDuration;
    private Routine? _debugMatch;

    /// <summary>Seconds between two matches.</summary>
    [Set] public float DelayBetweenMatchResolution { get; set; } = 0.25f;

    /// <summary>The duration of a match's effects in seconds, by the number of earlier matches in the move.</summary>
    [Set] public Curve JuiceDurationCurve { get; set; } = Curve.Between(0, 1, 8, 0.4f);

    public IEnumerator? GamerScoreTimeout()
    {
        var move = new MoveResolution();
        SetJuice(0);
        StartRoutineFast(FxController.BeginMatchRipples());
        for (var generation = 0; generation < MostGenerations; generation++)
        {
            yield return ResolveGeneration(move, generation);
            yield return PerformDrop(Refill(null, generation + 1 < CalmFrom ? int.MaxValue : 0));
            MatchBoard.ClearUpgrades();
            BoardMatcher.Reset(clearComboCount: false);
            if (BoardMatcher.PerformMatch(generation + 1, markUpgrades: true) == 0) break;
        }
        if (Data.Settings.EnableStoredGems) yield return ResolveStoredMatches(move);

        StartRoutineFast(FxController.WaitForMatchRipplesCompletion(true));
        Battle.POWMatchList(move.Ledger);
        BoardMatcher.Reset(clearComboCount: true);
        Controller.Scoring.ScoreTeamHealth();
    }

    private IEnumerator ResolveGeneration(MoveResolution move, int generation)
    {
        var matches = BoardMatcher.GetMatches(generation, RouteType.Manhattan, null).OrderBy(match => match.InfoGetSequenceCount()).ToList();
        for (var i = 0; i < matches.Count; i++)
        {
            yield return ResolveMatch(move, matches[i], generation);
            if (i < matches.Count - 1) yield return Pause(DelayBetweenMatchResolution);
        }
        yield return WaitForAll(move.Waits);
    }

    private IEnumerator ResolveMatch(MoveResolution move, IMatchInfo match, int generation)
    {
        var isTeamUp = match.MatchType == MatchType.TeamUp;
        List<BoardGem> gems = [.. match.InfoGetGems(), .. match.InfoGetSpecialGems()];
        var codes = gems.Select(Battle.Pow.GemCode).ToList();
        foreach (var gem in gems)
            if (MatchBoard.IsValidBoardCoord(gem.Coord)) MatchBoard.ClearTileStatus(gem.Coord);
        Score(move, match, generation, codes);

        var flights = GenerateTile2HeroEvents(TeamView, match, false);
        yield return Controller.Scoring.NewMatch(match);
        // The player's own matches were already marked during the move.
        if (generation > 0)
        {
            UpdateRunningMatches();
            CreateMatchFX(match);
        }
        UpdateTileStatusFX(false);
        BattleAudio.Live()?.PlayMatch(move.JuiceCount);
        if (!isTeamUp) FxController.AddFxEmitter(match);
        var flying = FxController.PerformTilesToHeroes(TeamView, flights, 0, _juiceDuration, false);
        if (HasScreen) this.Launch(flying, move.Waits);
        SetJuice(++move.JuiceCount);
        if (isTeamUp)
        {
            RenderBoard.OrphanVFXInMatch(match);
            RenderBoard.KillVFXInMatch(match, "");
        }

        // Skills can still read the cleared gems.
        var scoring = StartRoutineFast(Controller.SkillTurns.ScoreSkills(match));
        MatchBoard.ClearMatch(match);
        if (scoring is not null) yield return scoring;
        // Without a screen, flights land immediately and upgrade gems, so this must follow the scoring.
        if (!HasScreen) this.Launch(flying, move.Waits);
        EventQueue.AddEvent(new BoardEventMatchResolution());
    }

    private IEnumerator ResolveStoredMatches(MoveResolution move)
    {
        var affinities = new HashSet<AffinityID>();
        foreach (var stored in _storedMatches)
        {
            Score(move, stored, 0, stored.InfoGetGems().Select((gem, i) => Battle.Pow.GemCode(gem.GemType.GemTypeId, i + 1, 0)).ToList());
            if (affinities.Add(stored.PrimaryAffinity))
                this.Launch(FxController.PerformTilesToHeroes(TeamView, GenerateStored2HeroEvents(TeamView, stored), 0, _juiceDuration, true), move.Waits);
        }
        yield return WaitForAll(move.Waits);
        CollapseAffinityTargets();
        yield return WaitForCrushGroup();
        _storedMatches.Clear();
        ClearStoredGemVisuals();
    }

    /// <summary>Scores a match, and adds it to the move's combo and ledger.</summary>
    /// <param name="codes">The codes of its gems in the ledger.</param>
    private void Score(MoveResolution move, IMatchInfo match, int generation, List<int> codes)
    {
        var (isTeamUp, isStored) = (match.MatchType == MatchType.TeamUp, match is MatchStored);
        Controller.Scoring.ScoreHeroes(match, false);
        Controller.Scoring.ScoreTeamHealth();
        move.Count(isTeamUp ? match.InfoGetSpecialGems() : match.InfoGetGems());
        var entry = new Match3((sbyte)Math.Min(generation, sbyte.MaxValue), codes, move.LedgerCombo, isTeamUp);
        // Other matches are sent without this field.
        if (isStored) entry.IsStored = true;
        move.Ledger.Add(entry);
        ShowCombo(move, match, isBonus: generation > 0 || isStored);
    }

    /// <param name="isBonus">Whether the match was not made by the player directly.</param>
    private void ShowCombo(MoveResolution move, IMatchInfo match, bool isBonus)
    {
        var rules = Battle.Board;
        if (move.ComboCount < rules.MatchComboMin) return;
        if (isBonus) move.BonusAttackCount++;
        if (rules.ComboTexts.Count == 0 || !HasScreen) return;
        _comboTextStrings["comboText"] = LocalizationManager.Instance.Get(rules.ComboTexts[Math.Min(rules.ComboTexts.Count - 1, move.ComboCount)]);
        _comboTextStrings["comboCount"] = COMBO_MULTIPLIER.Format(move.ComboCount);
        _comboTextStrings["comboMessage"] = $"{COMBO_LABEL}";
        var showProjectile = move.ComboCount == rules.MatchComboMin || move.BonusAttackCount < 2;
        var affinity = match is MatchStored ? match.PrimaryAffinity : match.MatchGroup?.Affinity ?? AffinityID.Any;
        this.Launch(
            FxController.PerformComboText(
                _comboTextStrings, Object, BoardCamera, RenderBoard.Object.Live()?.Transform.Position ?? default, BoardOverlayCamera, _juiceDuration * 0.4f,
                affinity, showProjectile),
            move.Waits);
    }

    private void SetJuice(int matchesBefore) => _juiceDuration = JuiceDurationCurve.At(matchesBefore);

    // --- Drops

    /// <summary>Drops gems and fills the board. New gems may match.</summary>
    /// <param name="gaps">Tiles that stay empty.</param>
    /// <param name="allowance">The matches that new gems may make.</param>
    private List<LineSegment<BoardCoord>> Refill(IReadOnlySet<BoardCoord>? gaps, int allowance = int.MaxValue)
    {
        List<LineSegment<BoardCoord>> lines = [.. MatchBoard.DropTiles(gaps), .. MatchBoard.FillBoardWithMatchAllowance(gaps, allowance)];
        EventQueue.AddEvent(new BoardEventTileDrop());
        return lines;
    }

    /// <summary>Animates the fall of gems.</summary>
    public IEnumerator PerformDrop(List<LineSegment<BoardCoord>> lines)
    {
        if (lines.Count == 0) yield break;
        var gems = MatchBoard.GetLines(lines);
        RenderBoard.PlaceNewGemsForDrops(gems, 0, 0.1f);
        RenderBoard.RedimSomeGems(gems);
        yield return RenderBoard.WaitForAnimation(GemAnimation.FallOn);
    }

    /// <summary>Drops a new board in, once.</summary>
    public IEnumerator PerformDropInitialTiles()
    {
        if (_initialTilesDropped) yield break;
        _initialTilesDropped = true;
        RenderBoard.EnableAnimation = true;
        yield return RenderBoard.WaitForAnimation(GemAnimation.FallOn);
    }

    public IEnumerator PerformDropClear()
    {
        yield return RenderBoard.PerformDropOff(0.25f, 0.1f);
        RenderBoard.ClearAllGems(ignoreFloaters: true);
    }

    /// <summary>Upgrades some gems of a shuffled board.</summary>
    public void PerformAddBonusShuffleTiles()
    {
        foreach (var type in Battle.Board.BonusShuffleGems)
        {
            var gems = MatchBoard.UpgradeRandomGems(1, type.Rank, AffinityID.Any, TargetPattern.cr);
            if (gems.Count == 0) continue;
            RenderBoard.RefreshGems(gems, true);
            CreateUpgradeFX(gems);
            RenderBoard.RefreshGems(gems, true);
            Play(BoardSoundEffects.SpecialDropTile);
        }
    }

    // --- Skills that match and choose gems

    /// <summary>Makes the best move automatically.</summary>
    public IEnumerator MakeMatch(Component? host, AbstractSkill? skill, SkillEffect? effect, List<AbstractSkill>? resolveThese)
    {
        yield return Controller.Skills.WaitForDelayedSkillResolution();
        _moveChoices.Clear();
        SwapController.RankMatches(_moveChoices);
        World.Log.Warning($"moveChoices:{_moveChoices.Count}");
        if (_moveChoices is not [var best, ..]) yield break;

        var start = best.Start;
        if (!SwapController.PickUp(MatchBoard.GetBoardGem(start)!)) yield break;
        SwapController.MoveTo(best.Dir);
        var target = SwapController.TrialCoord;
        SwapController.UnPickup(forceSwap: true, detect: true);
        SwapController.ClearPotentialMatches();
        RenderBoard.ForceSwap(start, target, false);
        FindMatches(SwapController.LastTeamUp);
        RenderBoard.EnableAnimation = true;
        Controller.Moves.MatchMove(new(RenderBoard.GetWorldLocationAt(start), RenderBoard.GetWorldLocationAt(target)));
        Play(BoardSoundEffects.MatchTile);
        yield return RenderBoard.WaitForAnimation(GemAnimation.SwapFinish);
    }

    public IEnumerator PickGems(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        skill.AddGemCount(MatchBoard.AddGemCandidates(skill, effect, 0, false, false, false));
        yield break;
    }

    /// <summary>Changes the affinity of gems if the skill has too few of its own.</summary>
    public IEnumerator GetGems(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        var affinity = skill.GetSkillAffinity(effect);
        var changed = new List<BoardGem>();
        var missing = Math.Max((int)effect.ExCount, 1) - MatchBoard.AddGemCandidates(skill, effect, 0, false, false, false);
        if (missing > 0) missing -= Convert(MatchBoard.AddGemCandidates(skill, effect, missing, true, false, true));
        if (missing > 0) Convert(MatchBoard.AddGemCandidates(skill, effect, missing, true, true, true));
        RenderBoard.RefreshGems(changed, false);
        yield break;

        int Convert(int count)
        {
            if (count == 0 || affinity == AffinityID.Any) return count;
            foreach (var gem in skill.CandidateGems)
            {
                if (gem.Affinity == affinity) continue;
                gem.SetAffinity(affinity);
                changed.Add(gem);
            }
            return count;
        }
    }

    // --- For developers

    public void DebugMakeMatch()
    {
        if (!UserInteractionEnabled) return;
        Battle.POWDebugCheat("Random Match");
        _debugMatch = StartRoutineFast(After(_debugMatch));

        IEnumerator After(Routine? previous)
        {
            if (previous is { Ended: false }) yield return previous.Outcome;
            yield return MakeMatch(null, null, null, null);
        }
    }

    /// <summary>Returns the board as text: letters and ranks from the top row down, followed by the statuses of its gems.</summary>
    /// <param name="rtfColor">Whether to add colour tags.</param>
    public string GetBoardState(bool rtfColor)
    {
        var (cells, statuses) = (new StringBuilder(), new StringBuilder());
        for (var y = MatchBoard.NumRows - 1; y >= 0; y--)
        {
            for (var x = 0; x < MatchBoard.NumCols; x++)
            {
                var gem = MatchBoard.GetBoardGem(x, y);
                var cell = gem?.ToCode() ?? "X0";
                var color = gem is null ? "#000000" : gem.BaseAffinity.GetBaseColor().ToString();
                cells.Append(rtfColor ? $"<color={color}>{cell}</color>" : cell);
                if (gem?.Status is not { } status) continue;
                var skill = (status.OwnerSkill as AbstractSkill)?.SkillId;
                statuses.Append($"\n[{x},{y}]{status.Status}").Append(rtfColor ? $"<size=50%>\n{skill}</size>" : $"\n{skill}");
            }
            cells.Append('\n');
        }
        return $"{cells}{statuses}";
    }

    /// <summary>The matches and gems of the current move.</summary>
    private sealed class MoveResolution
    {
        public int ComboCount { get; private set; }

        /// <summary>The number of matches that count for combos and were not made by the player directly.</summary>
        public int BonusAttackCount { get; set; }

        public int JuiceCount { get; set; }
        public List<Match3> Ledger { get; } = [];
        public List<Routine> Waits { get; } = [];

        public short LedgerCombo => (short)Math.Min(ComboCount, short.MaxValue);

        /// <summary>Adds one match, and the value of its gems.</summary>
        public void Count(List<BoardGem> gems) => ComboCount += gems.Sum(gem => gem.GemType.ComboScore) + 1;
    }
}
