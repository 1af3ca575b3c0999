using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Eases a rectangle to a size and keeps its anchors.</summary>
public class LayoutRectResize : EaseAction
{
    private Vector2 _beginSize, _endSize;

    [Set] public Target Target { get; set; }
    [Set] public Value<Vector2> ToSize { get; set; }

    protected virtual Vector2 FindEnd() => ToSize.Of(Machine);

    protected override void Begin()
    {
        if (Target.IsThere(Machine)) (_beginSize, _endSize) = (Target.Of(Machine).Rect.Size, FindEnd());
    }

    protected override void Show(float part)
    {
        if (!Target.IsThere(Machine)) return;
        var size = Vector2.Lerp(_beginSize, _endSize, part);
        Target.Of(Machine).Rect.SetDimensionsWithCurrentAnchors(size.X, size.Y);
    }
}
