using Vantorial.Engine;

namespace QV;

/// <summary>
/// A layer beside a scroll view that follows its content more slowly. A factor of 1 keeps it in place, 0 moves it with the
/// content.
/// </summary>
public sealed class ScrollRectParallax : Component, ILateUpdate
{
    [Set] public float ParallaxFactor { get; set; }

    /// <summary>The edge of the parent from which the layer is placed.</summary>
    [Set] public Edge Edge { get; set; } = Edge.Bottom;

    /// <summary>The distance of the layer's pivot from that edge while the content is at its start, as a fraction of the content's size.</summary>
    [Set] public float PercentFromEdge { get; set; }

    /// <summary>On the map of a region, the screen sets it.</summary>
    [Set] public ScrollView? ScrollRect { get; set; }

    /// <summary>Does nothing while the whole content is in view.</summary>
    public void LateUpdate()
    {
        if (!ScrollRect.IsAlive()) return;
        var axis = Edge is Edge.Left or Edge.Right ? Axis.Horizontal : Axis.Vertical;
        var (view, content) = axis == Axis.Horizontal ? (ScrollRect.Rect.Width, ScrollRect.Content.Width) : (ScrollRect.Rect.Height, ScrollRect.Content.Height);
        if (view >= content) return;
        var preferred = LayoutUtils.GetPreferredSizeLayoutRectFallback(Rect);
        var size = axis == Axis.Horizontal ? preferred.X : preferred.Y;
        var pivot = Edge switch
        {
            Edge.Left => Rect.Pivot.X,
            Edge.Right => 1 - Rect.Pivot.X,
            Edge.Top => 1 - Rect.Pivot.Y,
            _ => Rect.Pivot.Y,
        };
        Rect.SetInset(Edge, content * PercentFromEdge + ScrollRect.Content.GetInsetFromParentEdge(Edge) * (1 - ParallaxFactor) - pivot * size, size);
    }
}
