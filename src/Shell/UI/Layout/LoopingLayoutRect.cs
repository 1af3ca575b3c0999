/*
 * Adds the rate times the elapsed time to the anchored position, then jumps back once the
 * rectangle has wholly left the parent on the side it moves towards.
 */
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Moves across its parent and re-enters at the other side, for clouds, boats and scrolling texts.</summary>
public sealed class LoopingLayoutRect : Component, IUpdate
{
    /// <summary>Units per second.</summary>
    [Set] public Vector2 MovementRate { get; set; }

    public bool MovementEnabled { get; set; } = true;

    public void Update()
    {
        if (!MovementEnabled || Object.Parent?.Transform is not LayoutRect parent) return;
        var place = Rect.AnchoredPosition + MovementRate * Clock.Delta;
        // Assigned before the checks, since the insets are read from the moved rectangle.
        Rect.AnchoredPosition = place;
        // With a width of 20 in a parent of 100, passing a left inset of 100 moves it back by 120,
        // just outside the left edge.
        var distance = parent.Size + Rect.Size;
        if (MovementRate.X > 0 && Rect.GetInsetFromParentEdge(Edge.Left) > parent.Width) place.X -= distance.X;
        if (MovementRate.X < 0 && Rect.GetInsetFromParentEdge(Edge.Right) > parent.Width) place.X += distance.X;
        if (MovementRate.Y > 0 && Rect.GetInsetFromParentEdge(Edge.Bottom) > parent.Height) place.Y -= distance.Y;
        if (MovementRate.Y < 0 && Rect.GetInsetFromParentEdge(Edge.Top) > parent.Height) place.Y += distance.Y;
        Rect.AnchoredPosition = place;
    }
}
