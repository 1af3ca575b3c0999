using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows nothing, without delays. Callbacks of flights are still called.</summary>
public sealed class EmptyBoardFxController : IBoardFxController
{
    public BattleAudio? BattleAudio { get; set; }

    public void CreateComboTextBackground(SceneObject? template) { }
    public void Configure(IGemBoardRenderer gemBoard, SceneObject? dustTemplate, SceneObject? textTemplate, Camera? boardCamera, Camera? overlayCamera) { }

    public void AddFxEmitter(IMatchInfo match) { }
    public IEnumerator BeginMatchRipples() => RoutineUtil.Nothing();
    public IEnumerator WaitForMatchRipplesCompletion(bool end) => RoutineUtil.Nothing();
    public void FinalizeMatchRipples() { }

    public IEnumerator PerformTilesToHeroes(
        BattleTeamView? teamView, List<BoardEventTile2Hero> events, float spacingDelay, float duration, bool invertCurve) => Land(events);

    public IEnumerator PerformCollapse(BattleTeamView? teamView, List<BoardEventTile2Hero> events) => Land(events);

    public IEnumerator PerformComboText(
        IReadOnlyDictionary<string, string> strings, SceneObject container, Camera? sourceCamera, Vector3 sourceWorld, Camera? overlayCamera,
        float duration, AffinityID affinity, bool showProjectile) => RoutineUtil.Nothing();

    public IEnumerator AnimateOutComboText(
        SceneObject container, Vector3 targetWorld, Vector3 targetScale, Camera? targetCamera, Camera? overlayCamera, float duration) => RoutineUtil.Nothing();

    public void SetCallouts(IReadOnlyDictionary<int, Asset> callouts) { }
    public SceneObject? CreateCrushComboVFX(List<MatchGroup> matches) => null;
    public CollapseFX? CreateCollapseFX(MatchGroup match) => null;

    private static IEnumerator Land(List<BoardEventTile2Hero> events)
    {
        foreach (var flight in events)
        {
            flight.Spawn();
            flight.Complete();
        }
        yield break;
    }
}
