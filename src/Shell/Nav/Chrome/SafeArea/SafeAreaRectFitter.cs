using Vantorial.Engine;

namespace QV;

/// <summary>Moves one edge of a rectangle inside the safe area, or extends it to the edge of the screen.</summary>
public sealed class SafeAreaRectFitter : Component
{
    public enum Edge { Top, Bottom }

    /// <summary>The edge whose inset is used.</summary>
    [Set] public Edge SafeAreaEdge { get; set; }

    /// <summary>The edge that is moved.</summary>
    [Set] public Edge RectEdge { get; set; }

    /// <summary>Whether to move it upwards instead of downwards.</summary>
    [Set] public bool Envelope { get; set; }

    protected override void OnCreated()
    {
        var insets = SafeAreaUtil.GetInsets();
        var inset = SafeAreaEdge == Edge.Top ? insets.Top : insets.Bottom;
        if (!Envelope) inset = -inset;
        if (RectEdge == Edge.Top) Rect.OffsetMax = Rect.OffsetMax with { Y = inset };
        else Rect.OffsetMin = Rect.OffsetMin with { Y = inset };
    }
}
