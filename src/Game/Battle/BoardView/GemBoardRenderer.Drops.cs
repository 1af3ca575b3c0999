/*
 * Runs the frame-by-frame motion of gem views and the coroutines that wait for it. Drop methods
 * only set a view's start and its GemAnimation; UpdateAnimations then advances it each frame, and
 * WaitForAnimation polls until no view is in the given states. FloatGem and LandGems form a pair
 * through _activeFloaters: the first records a gem, the second writes it back to the board and
 * lowers its view.
 */
using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

public sealed partial class GemBoardRenderer
{
    private readonly List<BoardGem> _activeFloaters = [];

    public void UpdateAnimations()
    {
        if (!EnableAnimation) return;
        foreach (var (gem, view) in _gems)
        {
            if (!view.IsAlive())
            {
                _deadGems.Add(gem);
                continue;
            }
            // UpdateOrphans positions the effects of these views.
            if (view.GemAnimation == GemAnimation.Orphaned) continue;
            if (view.IsAnimating) view.Animate();
            view.PositionVFX();
        }
        foreach (var gem in _deadGems) _gems.Remove(gem);
        _deadGems.Clear();
    }

    /// <summary>
    /// The argument is a mask, and one matching bit in a live view is enough. While EnableAnimation
    /// is off the last answer stands: a wait that starts then yields one frame and ends, but one
    /// that had already seen movement goes on until animation is enabled again.
    /// </summary>
    public IEnumerator WaitForAnimation(GemAnimation specificAnimations)
    {
        var moves = false;
        do
        {
            if (EnableAnimation) moves = Moves(specificAnimations);
            if (moves || !EnableAnimation) yield return null;
        }
        while (moves);
    }

    public void PrepareForDropOn(float columnVariance, float rowVariance)
    {
        var start = new DropStart(World.Random, columnVariance, rowVariance);
        foreach (var view in ViewsByColumn()) StartFall(view, start.Next(view.Gem!.Coord.X));
    }

    /// <summary>
    /// The gems of a column must follow each other from below, or their offsets do not grow with
    /// height. Gems that already have a view fall from where they are; the others start above the
    /// board.
    /// </summary>
    public void PlaceNewGemsForDrops(IReadOnlyList<BoardGem> dropGems, float columnVariance, float rowVariance)
    {
        var start = new DropStart(World.Random, columnVariance, rowVariance);
        foreach (var gem in dropGems)
        {
            var offset = start.Next(gem.Coord.X);
            var isNew = !_gems.ContainsKey(gem);
            if (!isNew)
            {
                RefreshGem(gem, false);
                // The board reuses destroyed gems.
                isNew = gem.Destroyed;
            }
            if (isNew) StartFall(PlaceGem(gem), offset);
            else if (GetGemRenderer(gem) is { } view) (view.GemAnimation, view.Velocity) = (GemAnimation.FallOn, Vector3.Zero);
        }
    }

    /// <summary>
    /// This is not an iterator, so the views change state at the call itself, and only the wait is
    /// left to the caller.
    /// </summary>
    public IEnumerator PerformDropOff(float columnVariance, float rowVariance)
    {
        var delay = new DropStart(World.Random, columnVariance, rowVariance);
        foreach (var view in ViewsByColumn()) (view.GemAnimation, view.DropWait) = (GemAnimation.FallOff, delay.Next(view.Gem!.Coord.X));
        return WaitForAnimation(GemAnimation.FallOff);
    }

    /// <summary>Ends when the gem floats. It does not wait for the flight that may replace its view: without a team there is none.</summary>
    public IEnumerator FloatGem(BoardGem gem)
    {
        // Recorded even without a view, so that LandGems still writes the gem back.
        _activeFloaters.Add(gem);
        if (GetGemRenderer(gem) is not { } view) yield break;
        view.GemAnimation = GemAnimation.FloatStart;
        while (view.IsAlive() && view.Gem == gem && view.GemAnimation == GemAnimation.FloatStart && EnableAnimation) yield return null;
    }

    public IEnumerator LandGems()
    {
        if (_activeFloaters.Count == 0) yield break;
        foreach (var gem in _activeFloaters)
        {
            // Read before the refresh, which may destroy or replace this view.
            var view = GetGemRenderer(gem);
            Board!.OverwriteBoardGem(gem);
            RefreshGems([gem], false);
            if (view.IsAlive()) view.GemAnimation = GemAnimation.FloatEnd;
        }
        // Cleared before the wait, so gems that start to float meanwhile are kept for the next
        // landing.
        _activeFloaters.Clear();
        yield return WaitForAnimation(GemAnimation.Floating);
    }

    private bool Moves(GemAnimation specific)
    {
        foreach (var view in _gems.Values)
            if (view.IsAlive() && (view.GemAnimation & specific) != 0) return true;
        return false;
    }

    private void StartFall(GemRenderer view, float offset)
    {
        // Relative to the gem's own tile: with 8 rows and no offset, the gem of row 0 starts at
        // height 8, just above the top row, and that of row 7 at 15.
        view.Transform.LocalPosition = new(0, NumRow + offset, 0);
        (view.GemAnimation, view.Velocity) = (GemAnimation.FallOn, Vector3.Zero);
    }

    /// <summary>Column by column, each from below.</summary>
    private IEnumerable<GemRenderer> ViewsByColumn() => _gems
        .Where(entry => entry.Value.IsAlive() && entry.Value.Gem is not null)
        .OrderBy(entry => entry.Key.Coord.X).ThenBy(entry => entry.Key.Coord.Y)
        .Select(entry => entry.Value).ToArray();

    /// <summary>Offsets that grow along each column, so that its gems keep their order.</summary>
    private struct DropStart(Random random, float columnVariance, float rowVariance)
    {
        private int _column = int.MinValue;
        private float _offset;

        /// <summary>
        /// With variances of 2 for columns and 0.5 for rows, random values of 0.5 and then 0.4 give
        /// a column's first two gems 1.0 and 1.2. Another column starts afresh.
        /// </summary>
        public float Next(int column)
        {
            var step = random.NextSingle() * rowVariance;
            _offset = column == _column ? _offset + step : random.NextSingle() * columnVariance;
            _column = column;
            return _offset;
        }
    }
}
