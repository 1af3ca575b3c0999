using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Collapses groups of gems into one, automatically or after a tap, and stores their matches.</summary>
public sealed partial class BoardRenderController
{
    /// <summary>The springs of the crush targets, from left to right.</summary>
    private static readonly AffinityID[] Springs = [AffinityID.Dark, AffinityID.Fire, AffinityID.Water, AffinityID.Earth, AffinityID.Light, AffinityID.Health];

    /// <summary>
    /// The maximum number of generations that collapse automatically in a turn. Good gems need few neighbours to collapse
    /// again, so a board could go on forever.
    /// </summary>
    private const int MostCollapses = 20;

    private readonly List<MatchStored> _storedMatches = [];
    private MatchBounce? _infoBounce;

    /// <summary>Flies gems out of a crush target and back.</summary>
    [Set] public MatchBounce? MatchBounceFX { get; set; }

    /// <summary>Arranges the crush targets, with one spring for each.</summary>
    [Set] public SpringGroup? CrushTargetGroup { get; set; }

    /// <summary>The displays of stored gems, by affinity.</summary>
    [Set] public AffinityIDObject[] CrushTargets { get; set; } = [];

    [Set] public AffinityIDObject[] BounceTargets { get; set; } = [];

    /// <summary>The area for stored gems while their crush target is touched.</summary>
    [Set] public LayoutRect? BounceArea { get; set; }

    /// <summary>Seconds between two collapses of one generation.</summary>
    public float DelayBetweenCollapse { get; private set; }

    public IReadOnlyList<MatchStored> StoredMatches => _storedMatches;

    /// <summary>The number of collapsed generations in the current run.</summary>
    public int CollapseTileGeneration { get; private set; }

    // --- Crush targets

    public SceneObject GetCrushTarget(AffinityID which) => TargetOf(CrushTargets, which);
    public SceneObject GetBounceTarget(AffinityID which) => TargetOf(BounceTargets, which);
    public Vector3 GetCrushTargetWorldPos(AffinityID which) => GetCrushTarget(which).Transform.Position;

    public AffinityID GetAffinityFromCrushTarget(SceneObject? target) =>
        Array.Find(CrushTargets, entry => ReferenceEquals(entry.Object, target))?.Affinity ?? AffinityID.Any;

    public void ExpandAffinityTarget(AffinityID affinity)
    {
        if (CrushTargetGroup.Live() is { } springs && Array.IndexOf(Springs, affinity) is >= 0 and var index) springs[index] = true;
    }

    public void CollapseAffinityTargets()
    {
        if (CrushTargetGroup.Live() is not { } springs) return;
        for (var i = 0; i < Springs.Length; i++) springs[i] = false;
    }

    public IEnumerator WaitForCrushGroup()
    {
        while (CrushTargetGroup.IsAlive() && CrushTargetGroup.Object.ActiveInTree && CrushTargetGroup.IsAnimating()) yield return null;
    }

    /// <summary>Stores a collapse match, and shows the total value of the stored gems of its affinity.</summary>
    public void UpgradeStoredMatches(IMatchInfo match)
    {
        var stored = new MatchStored(match);
        _storedMatches.Add(stored);
        if (!HasScreen) return;
        var affinity = stored.InfoGetUpgradeGem()!.BaseAffinity;
        var value = _storedMatches.Where(one => one.PrimaryAffinity == affinity).Sum(one => one.InfoGetGems().Sum(gem => gem.GemType.StoredValue));
        var target = GetCrushTarget(affinity);
        ClearStoredGems(target);
        if (RenderBoard.PlaceGemForVFX(stored.StoredType.GetStoredValue(value), target) is { } picture)
            BoardLayers.SetLayer(picture.Object, BoardLayers.MatchBoardOverlay);
    }

    public void ClearStoredGemVisuals()
    {
        foreach (var entry in CrushTargets)
            if (entry.Object.IsAlive()) ClearStoredGems(entry.Object);
    }

    /// <summary>Shows the stored gems of a crush target while the player holds it.</summary>
    public void StoredTouchDown(SceneObject icon)
    {
        StoredTouchUp(null);
        if (MatchBounceFX.Live() is not { } template) return;
        var affinity = GetAffinityFromCrushTarget(icon);
        _infoBounce = BounceAt(template, affinity);
        _infoBounce.Configure(RenderBoard, [.. _storedMatches.Where(match => match.PrimaryAffinity == affinity)], BounceArea, ordered: true);
        _infoBounce.Play();
    }

    public void StoredTouchUp(SceneObject? icon)
    {
        _infoBounce.Live()?.Stop();
        _infoBounce = null;
    }

    private MatchBounce BounceAt(MatchBounce template, AffinityID affinity)
    {
        var bounce = CopyOf(template);
        bounce.Transform.Position = GetCrushTargetWorldPos(affinity);
        return bounce.Need<MatchBounce>();
    }

    private static void ClearStoredGems(SceneObject target)
    {
        foreach (var gem in target.GetAllBelow<GemRenderer>(inactiveToo: true)) gem.Destroy();
    }

    private SceneObject TargetOf(AffinityIDObject[] targets, AffinityID which) =>
        Array.Find(targets, entry => entry.Affinity == which)?.Object.Live() ?? Object;

    // --- Collapses

    /// <param name="touching">Only matches with one of these tiles; null for all.</param>
    /// <param name="matchesAreGreedy">No tile is used twice.</param>
    public List<MatchGroup> GetCollapseMatches(int tileGeneration, IReadOnlyCollection<BoardCoord>? touching, bool matchesAreGreedy)
    {
        BoardMatcher.PerformCollapseMatch(tileGeneration, matchesAreGreedy);
        return [.. BoardMatcher.GetMatches(tileGeneration, RouteType.EightWay, touching).OfType<MatchGroup>().OrderBy(match => match.InfoGetSequenceCount())];
    }

    /// <summary>Finds groups that collapse automatically.</summary>
    public IEnumerator? TryCollapseGems()
    {
        var matches = GetCollapseMatches(0, null, Rules.CollapseMode == CollapseMode.Auto);
        BoardMatcher.Reset(clearComboCount: true);
        if (matches.Count == 0) yield break;
        LightenGems(0.8f, GemsOf(matches), 0.2f);
        yield return Pause(0.3f);
        Controller.Scoring.MarkAutoCollapse(matches);
        yield return NextFrame();
    }

    /// <summary>Collapses one generation after another until no group is left, or <see cref="MostCollapses"/> have collapsed.</summary>
    public IEnumerator? AutoCollapseGems()
    {
        if (Rules.CollapseMode != CollapseMode.Auto) yield break;
        CollapseTileGeneration = 0;
        var floaters = new List<BoardGem>();
        int before;
        do
        {
            before = CollapseTileGeneration;
            yield return CollapseGeneration(floaters, null);
        }
        while (CollapseTileGeneration > before && CollapseTileGeneration < MostCollapses);
        yield return EnableUserInteraction();
    }

    public IEnumerator? TapCollapseGem(BoardGem gem)
    {
        if (Rules.CollapseMode != CollapseMode.TapToCrush) yield break;
        BoardMatcher.Reset(clearComboCount: true);
        gem.Locked = false;
        // The group collapses into its newest gem.
        gem.RefreshTimeStamp();
        SetJuice(0);
        CollapseTileGeneration = 0;
        yield return CollapseGeneration([], [gem.Coord]);
        yield return EnableUserInteraction();
    }

    /// <param name="floaters">Gems that have absorbed others, and float until the board below is filled.</param>
    /// <param name="touching">Only groups with one of these tiles; null for all.</param>
    public IEnumerator CollapseGeneration(List<BoardGem> floaters, IReadOnlyCollection<BoardCoord>? touching)
    {
        var matches = GetCollapseMatches(CollapseTileGeneration, touching, matchesAreGreedy: true);
        if (matches.Count == 0) yield break;
        if (CollapseTileGeneration > 0)
        {
            LightenGems(0.8f, GemsOf(matches), 0.1f);
            yield return Pause(0.1f);
        }
        if (Data.Settings.EnableStoredGems)
        {
            foreach (var match in matches) ExpandAffinityTarget(match.InfoGetUpgradeGem()!.BaseAffinity);
            yield return WaitForCrushGroup();
        }

        var upgrades = new List<(BoardCoord Coord, int Rank)>();
        var shows = matches.ConvertAll(match => new CollapseShow(match, FxController.CreateCollapseFX(match), PrepareCollapse(match, upgrades)));
        var callout = FxController.CreateCrushComboVFX(matches);
        yield return NextFrame();
        callout.Live()?.Get<CalloutFX>()?.Play();
        yield return PlayCollapses(shows, floaters);

        yield return PerformDrop(Refill(floaters.Select(gem => gem.Coord).ToHashSet()));
        yield return Land(floaters);
        if (Rules.UpgradeInPlace == true) UpgradeInPlace(upgrades);
        MatchBoard.ClearUpgrades();
        BoardMatcher.Reset(clearComboCount: false);
        CollapseTileGeneration++;
    }

    /// <summary>Plays and scores collapses one after another, and waits for all of their flights.</summary>
    private IEnumerator PlayCollapses(List<CollapseShow> shows, List<BoardGem> floaters)
    {
        var routines = new List<Routine>();
        foreach (var (played, show) in shows.Index())
        {
            if (played > 0) yield return Pause(DelayBetweenCollapse);
            if (show.Effect.Live() is { } effect)
            {
                effect.Object.Active = true;
                effect.Play();
            }
            var floater = show.Match.InfoGetUpgradeGem()!;
            floaters.Add(floater);
            this.Launch(FloatGem(floater), routines);
            var flying = FxController.PerformCollapse(TeamView, show.Flights);
            if (HasScreen) this.Launch(flying, routines);
            yield return Controller.Scoring.ScoreCollapse(show.Match);
            MatchBoard.CollapseMatch(show.Match);
            // As with other matches, score the gem before its upgrade.
            if (!HasScreen) this.Launch(flying, routines);
        }
        yield return WaitForAll(routines);
    }

    public IEnumerator FloatGem(BoardGem gem) => RenderBoard.FloatGem(gem);
    public IEnumerator LandGems() => RenderBoard.LandGems();

    /// <returns>The flights of the match's energy.</returns>
    private List<BoardEventTile2Hero> PrepareCollapse(MatchGroup match, List<(BoardCoord Coord, int Rank)> upgrades)
    {
        var gems = match.InfoGetGems();
        Battle.AddCollapse(gems);
        foreach (var gem in gems) MatchBoard.ClearTileStatus(gem.Coord);
        var upgrade = match.InfoGetUpgradeGem()!;
        if (upgrade.UpgradeTargetRank <= upgrade.GemType.Rank)
        {
            // The match can't create a better gem, so its power gems pass their rank on to the gems that replace them.
            foreach (var gem in gems)
                if (gem is { IsPowerGem: true, UpgradeTargetRank: 0 }) upgrades.Add((gem.Coord, gem.GemType.Rank));
        }
        var flights = GenerateCollapseEvents(TeamView, match);
        if (Data.Settings.EnableStoredGems) UpgradeStoredMatches(match);
        return flights;
    }

    private IEnumerator Land(List<BoardGem> floaters)
    {
        // Without views, nothing else returns them to the board.
        if (!HasScreen)
            foreach (var gem in floaters) MatchBoard.OverwriteBoardGem(gem);
        yield return LandGems();
        RenderBoard.RefreshGems(floaters, false);
        floaters.Clear();
    }

    private void UpgradeInPlace(List<(BoardCoord Coord, int Rank)> upgrades)
    {
        var gems = new List<BoardGem>();
        foreach (var (coord, rank) in upgrades)
        {
            if (MatchBoard.GetBoardGem(coord) is not { } gem) continue;
            gem.UpgradeGem(rank);
            gems.Add(gem);
        }
        RenderBoard.RefreshGems(gems, false);
        CreateUpgradeFX(gems);
    }

    private static List<BoardGem> GemsOf(List<MatchGroup> matches) => [.. matches.SelectMany(match => match.InfoGetGems())];

    // --- Shows of collapses

    /// <param name="callouts">By the number of groups that collapse at once.</param>
    public void SetCallouts(IReadOnlyDictionary<int, Asset> callouts) => FxController.SetCallouts(callouts);
    public SceneObject? CreateCrushComboVFX(List<MatchGroup> matches) => FxController.CreateCrushComboVFX(matches);
    public CollapseFX? CreateCollapseFX(MatchGroup match) => FxController.CreateCollapseFX(match);

    private sealed record CollapseShow(MatchGroup Match, CollapseFX? Effect, List<BoardEventTile2Hero> Flights);
}
