using Vantorial.Engine;

namespace QV;

/// <summary>Moves one edge of a rectangle out of the way of what the machine covers, or over it.</summary>
public sealed class SafeAreaRectFitter : Component
{
    public enum Edge { Top, Bottom }

    /// <summary>Whose inset counts.</summary>
    [Set] public Edge SafeAreaEdge { get; set; }

    /// <summary>What moves.</summary>
    [Set] public Edge RectEdge { get; set; }

    /// <summary>Upwards instead of downwards.</summary>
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
