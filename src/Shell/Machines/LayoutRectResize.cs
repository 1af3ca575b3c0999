using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Eases a rectangle to a size and keeps its anchors.</summary>
public class LayoutRectResize : EaseAction
{
    private Vector2 _beginSize;
    private Vector2? _endSize;

    [Set] public Target Target { get; set; }
    [Set] public Value<Vector2> ToSize { get; set; }

    /// <returns>Null to keep the size.</returns>
    protected virtual Vector2? FindEnd() => ToSize.Of(Machine);

    protected override void Begin() => (_beginSize, _endSize) = Target.IsThere(Machine) ? (Target.Of(Machine).Rect.Size, FindEnd()) : default;

    protected override void Show(float part)
    {
        if (_endSize is not { } end || !Target.IsThere(Machine)) return;
        var size = Vector2.Lerp(_beginSize, end, part);
        Target.Of(Machine).Rect.SetDimensionsWithCurrentAnchors(size.X, size.Y);
    }
}
