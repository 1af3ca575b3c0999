/*
 * Moves gem views under a touch. PickUp selects a gem, UpdateTouch moves its view and reports the
 * drag, SetSwapCandidate marks the neighbour that would trade places, and UnpickUp ends the drag;
 * PickedGem and TouchBegin carry it between these calls. The board must already hold the new
 * positions when UnpickUp or ForceSwap runs, since both put views on the tile of each gem's
 * current Coord.
 */
using System.Numerics;

namespace QV;

public sealed partial class GemBoardRenderer
{
    private float _sweepLift;

    public Vector3 TouchBegin { get; set; }
    public float TouchProgress { get; set; }
    public BoardGem? PickedGem { get; set; }

    public BoardGem? PickUp(Vector3 world)
    {
        PickedGem = GetGemAtWorldLocation(world);
        TouchProgress = 0;
        if (PickedGem is null) return null;
        if (GetGemRenderer(PickedGem) is { } view && view.GemAnimation != GemAnimation.SweepPrimary) view.GemAnimation = GemAnimation.SwapPrimary;
        TouchBegin = world;
        return PickedGem;
    }

    /// <summary>
    /// Both points are converted to the tile's space, so a drag of one and a half tiles to the
    /// right gives X = 1.5 at any board size. The result is zero while no picked gem has a live
    /// view.
    /// </summary>
    public Vector3 UpdateTouch(Vector3 world, bool sweep)
    {
        if (GetGemRenderer(PickedGem) is not { } view) return Vector3.Zero;
        view.AnimateSwapPrimary(world, ref _sweepLift, sweep);
        return view.Object.Parent?.Transform is { } tile ? tile.ToLocal(world) - tile.ToLocal(TouchBegin) : Vector3.Zero;
    }

    public void SetSwapCandidate(SwapDir dir)
    {
        if (PickedGem is not { } picked) return;
        var offset = dir.Offset();
        for (var y = -1; y <= 1; y++)
        {
            for (var x = -1; x <= 1; x++)
            {
                if ((x, y) == (0, 0) || ViewAt(new(picked.Coord.X + x, picked.Coord.Y + y)) is not { } view) continue;
                if (dir != SwapDir.None && (x, y) == (offset.X, offset.Y)) view.GemAnimation = GemAnimation.SwapSecondary;
                else ReturnToTile(view);
            }
        }
    }

    /// <summary>
    /// The centre is the cell where the drag began. In a sweep PickedGem stays set and TouchBegin
    /// moves along with the gem: a drag of 1.1 tiles from column 3 measures 0.1 once the gem
    /// belongs to column 4.
    /// </summary>
    public void UnpickUp(BoardCoord center, bool sweep)
    {
        if (PickedGem is null) return;
        for (var y = -1; y <= 1; y++)
        {
            for (var x = -1; x <= 1; x++)
            {
                if (ViewAt(new(center.X + x, center.Y + y)) is not { Gem: { } gem } view || GetTile(gem.Coord) is not { } tile) continue;
                // Keeping the place avoids a visible jump when the parent changes.
                view.Object.SetParent(tile, keepPlace: true);
                // The distance of the drag is now measured from the gem's new tile.
                if (sweep && view.GemAnimation is GemAnimation.SwapPrimary or GemAnimation.SweepPrimary)
                    TouchBegin = tile.Transform.ToWorld(GetTile(center)!.Transform.ToLocal(TouchBegin));
                else ReturnToTile(view);
            }
        }
        if (!sweep) PickedGem = null;
    }

    public void ForceSwap(BoardCoord a, BoardCoord b, bool floating)
    {
        if (Board is not { } board) return;
        var (one, other) = (board.GetBoardGem(a), board.GetBoardGem(b));
        RefreshGem(one, false);
        RefreshGem(other, false);
        // Floating gems change tiles but keep their current animation.
        if (floating) return;
        if (GetGemRenderer(one) is { } first) ReturnToTile(first);
        if (GetGemRenderer(other) is { } second) ReturnToTile(second);
    }

    /// <summary>Returns the view of the gem in a cell, unless it only remains for its effects.</summary>
    private GemRenderer? ViewAt(BoardCoord coord) =>
        GetTile(coord) is not null && GetGemRenderer(Board!.GetBoardGem(coord)) is { GemAnimation: not GemAnimation.Orphaned } view ? view : null;

    private static void ReturnToTile(GemRenderer view) => (view.GemAnimation, view.Velocity) = (GemAnimation.SwapFinish, Vector3.Zero);
}
