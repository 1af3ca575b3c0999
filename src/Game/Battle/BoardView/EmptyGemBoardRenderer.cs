using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows nothing, without delays. Used for battles without a screen.</summary>
public sealed class EmptyGemBoardRenderer : IGemBoardRenderer
{
    public SceneObject? Object => null;
    public IReadOnlyDictionary<string, GemPack2> GemPacks { get; set; } = new Dictionary<string, GemPack2>();
    public bool EnableAnimation { get; set; }
    public float SweepLiftTime => 0;
    public Vector3 TouchBegin { get; set; }
    public float TouchProgress { get; set; }
    public BoardGem? PickedGem { get; set; }

    public void ClampBoardDimensions(BoardConfig config) { }
    public void BindBoard(MatchBoard board) { }
    public void Init() { }
    public SceneObject? GetTile(BoardCoord coord) => null;

    // Moves without touch input still have a start and an end.
    public Vector3 BoardCoordToWorld(BoardCoord coord) => coord.ToVector3(0);
    public Vector3 GetWorldLocationAt(BoardCoord coord) => coord.ToVector3(0);
    public Vector3 BoardCenterToWorld() => default;
    public BoardGem? GetGemAtWorldLocation(Vector3 world) => null;
    public Vector3 GetFxPos(Camera? boardCamera, Camera? overlayCamera, BoardCoord coord, float z) => default;

    public GemRenderer? GetGemRenderer(BoardGem? gem) => null;
    public GemRenderer? PlaceGemForVFX(GemType type, SceneObject parent) => null;
    public void PlaceAllGems() { }
    public void RefreshGem(BoardCoord coord, bool force) { }
    public void RefreshGem(BoardGem? gem, bool force) { }
    public void RefreshGems(IReadOnlyList<BoardGem?> gems, bool force) { }
    public void RefreshGemsInMatches(IReadOnlyList<IMatchInfo> matches, bool force) { }
    public void RefreshAllGems(bool force) { }
    public void ClearAllGems(bool ignoreFloaters) { }

    public void PlaceNewGemsForDrops(IReadOnlyList<BoardGem> dropGems, float columnVariance, float rowVariance) { }
    public void PrepareForDropOn(float columnVariance, float rowVariance) { }
    public IEnumerator PerformDropOff(float columnVariance, float rowVariance) => RoutineUtil.Nothing();
    public IEnumerator WaitForAnimation(GemAnimation specificAnimations) => RoutineUtil.Nothing();
    public IEnumerator FloatGem(BoardGem gem) => RoutineUtil.Nothing();
    public IEnumerator LandGems() => RoutineUtil.Nothing();

    public IEnumerator DimBase(float duration) => RoutineUtil.Nothing();
    public IEnumerator UnDimBase(float duration) => RoutineUtil.Nothing();
    public IEnumerator UnDimGems(float amount, float duration, IReadOnlyList<BoardGem> gems) => RoutineUtil.Nothing();
    public void RedimSomeGems(IReadOnlyList<BoardGem> gems) { }

    public BoardGem? PickUp(Vector3 world) => null;
    public Vector3 UpdateTouch(Vector3 world, bool sweep) => default;
    public void SetSwapCandidate(SwapDir dir) { }
    public void UnpickUp(BoardCoord center, bool sweep) { }
    public void ForceSwap(BoardCoord a, BoardCoord b, bool floating) { }

    public void KillAllVFX(string tag) { }
    public void KillVFX(BoardGem gem, string tag) { }
    public void KillVFXInMatch(IMatchInfo? match, string tag) { }
    public void SetVFXDurationInMatch(IMatchInfo match, float duration) { }
    public void DestroyVFX(IReadOnlyList<BoardGem> gems) { }
    public void DetachAllVFXWithTag(string tag) { }
    public void Orphan(GemRenderer view) { }
    public void OrphanVFXInMatch(IMatchInfo match) { }
}
