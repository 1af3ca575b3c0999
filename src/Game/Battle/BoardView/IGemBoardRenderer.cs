using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the gems and tiles of a <see cref="MatchBoard"/>. The board changes first; these operations bring the views into
/// line with it. <see cref="EmptyGemBoardRenderer"/> stands in for it where a battle has no screen.
/// </summary>
public interface IGemBoardRenderer
{
    /// <summary>The board's own object; null without a screen.</summary>
    SceneObject? Object { get; }

    // --- Set-up and geometry

    /// <summary>The pack of each gem type, by the type's id.</summary>
    IReadOnlyDictionary<string, GemPack2> GemPacks { get; set; }

    /// <summary>Off until the first gems drop in; while it is off no gem moves.</summary>
    bool EnableAnimation { get; set; }

    /// <summary>Seconds in which a gem rises when its sweep starts.</summary>
    float SweepLiftTime { get; }

    /// <summary>Lowers the number of rows to what fits the board's place.</summary>
    void ClampBoardDimensions(BoardConfig config);

    void BindBoard(MatchBoard board);
    void Init();

    /// <summary>The object of a tile, or null.</summary>
    SceneObject? GetTile(BoardCoord coord);

    /// <summary>The middle of a tile.</summary>
    Vector3 BoardCoordToWorld(BoardCoord coord);

    /// <summary>The lower left corner of a tile.</summary>
    Vector3 GetWorldLocationAt(BoardCoord coord);

    Vector3 BoardCenterToWorld();
    BoardGem? GetGemAtWorldLocation(Vector3 world);

    /// <summary>Where an effect of that depth covers the tile; at depth 0 the tile itself.</summary>
    Vector3 GetFxPos(Camera? boardCamera, Camera? overlayCamera, BoardCoord coord, float z);

    // --- Views

    GemRenderer? GetGemRenderer(BoardGem? gem);

    /// <summary>A gem picture for an effect. The board does not keep track of it.</summary>
    GemRenderer? PlaceGemForVFX(GemType type, SceneObject parent);

    void PlaceAllGems();
    void RefreshGem(BoardCoord coord, bool force);
    void RefreshGem(BoardGem? gem, bool force);
    void RefreshGems(IReadOnlyList<BoardGem?> gems, bool force);
    void RefreshGemsInMatches(IReadOnlyList<IMatchInfo> matches, bool force);
    void RefreshAllGems(bool force);
    void ClearAllGems(bool ignoreFloaters);

    // --- Drops and floats

    void PlaceNewGemsForDrops(IReadOnlyList<BoardGem> dropGems, float columnVariance, float rowVariance);
    void PrepareForDropOn(float columnVariance, float rowVariance);

    /// <summary>Lets all gems fall out of the board, and waits for it.</summary>
    IEnumerator PerformDropOff(float columnVariance, float rowVariance);

    /// <summary>Waits until no view moves in one of these ways.</summary>
    IEnumerator WaitForAnimation(GemAnimation specificAnimations);

    /// <summary>Ends when the gem floats and its view is replaced, or when it has landed.</summary>
    IEnumerator FloatGem(BoardGem gem);
    IEnumerator LandGems();

    // --- Dimming; durations in seconds

    IEnumerator DimBase(float duration);
    IEnumerator UnDimBase(float duration);
    IEnumerator UnDimGems(float amount, float duration, IReadOnlyList<BoardGem> gems);
    void RedimSomeGems(IReadOnlyList<BoardGem> gems);

    // --- Dragging

    /// <summary>Where the drag began, in the world. A sweep moves it along from tile to tile.</summary>
    Vector3 TouchBegin { get; set; }

    /// <summary>How far the held gem is dragged, from 0 to 1 tile.</summary>
    float TouchProgress { get; set; }

    BoardGem? PickedGem { get; set; }

    BoardGem? PickUp(Vector3 world);

    /// <summary>Moves the held gem's view to the finger.</summary>
    /// <returns>The drag so far, in tiles.</returns>
    Vector3 UpdateTouch(Vector3 world, bool sweep);

    /// <summary>Lets the neighbour in that direction lean towards the held gem, and the others go home.</summary>
    void SetSwapCandidate(SwapDir dir);

    void UnpickUp(BoardCoord center, bool sweep);

    /// <summary>Shows a swap that the board has made.</summary>
    /// <param name="floating">The views stay where they are: a finger holds one of them.</param>
    void ForceSwap(BoardCoord a, BoardCoord b, bool floating);

    // --- Effects on gems; the empty tag means effects of every tag

    void KillAllVFX(string tag);
    void KillVFX(BoardGem gem, string tag);
    void KillVFXInMatch(IMatchInfo? match, string tag);
    void SetVFXDurationInMatch(IMatchInfo match, float duration);
    void DestroyVFX(IReadOnlyList<BoardGem> gems);
    void DetachAllVFXWithTag(string tag);

    /// <summary>Keeps a view with its effects when its gem has left the board, until the effects have ended.</summary>
    void Orphan(GemRenderer view);
    void OrphanVFXInMatch(IMatchInfo match);
}
