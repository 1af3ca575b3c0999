using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the gems and tiles of a <see cref="MatchBoard"/>. The board changes first; these operations update the views
/// afterwards. Battles without a screen use <see cref="EmptyGemBoardRenderer"/>.
/// </summary>
public interface IGemBoardRenderer
{
    /// <summary>The board's own object; null without a screen.</summary>
    SceneObject? Object { get; }

    // --- Set-up and geometry

    /// <summary>The pack of each gem type, by the type's id.</summary>
    IReadOnlyDictionary<string, GemPack2> GemPacks { get; set; }

    /// <summary>Whether gems move. False until the first gems drop in.</summary>
    bool EnableAnimation { get; set; }

    /// <summary>Seconds in which a gem rises when its sweep starts.</summary>
    float SweepLiftTime { get; }

    /// <summary>Reduces the number of rows to those that fit into the board's area.</summary>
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

    /// <summary>Returns the position at a depth that covers the tile on the screen. At depth 0, the tile itself.</summary>
    Vector3 GetFxPos(Camera? boardCamera, Camera? overlayCamera, BoardCoord coord, float z);

    // --- Views

    GemRenderer? GetGemRenderer(BoardGem? gem);

    /// <summary>Creates a gem's picture for an effect. The board doesn't manage it.</summary>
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

    /// <summary>Drops all gems out of the board, and waits until they are gone.</summary>
    IEnumerator PerformDropOff(float columnVariance, float rowVariance);

    /// <summary>Waits until no view has one of these motions.</summary>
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

    /// <summary>The world position at which the drag started. A sweep updates it for each tile.</summary>
    Vector3 TouchBegin { get; set; }

    /// <summary>The distance of the drag, from 0 to 1 tile.</summary>
    float TouchProgress { get; set; }

    BoardGem? PickedGem { get; set; }

    BoardGem? PickUp(Vector3 world);

    /// <summary>Moves the held gem's view to the finger.</summary>
    /// <returns>The drag so far, in tiles.</returns>
    Vector3 UpdateTouch(Vector3 world, bool sweep);

    /// <summary>Moves the neighbour in that direction slightly towards the held gem, and the others back to their tiles.</summary>
    void SetSwapCandidate(SwapDir dir);

    void UnpickUp(BoardCoord center, bool sweep);

    /// <summary>Shows a swap that the board has made.</summary>
    /// <param name="floating">Whether the views keep their positions, since one of them is held.</param>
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
