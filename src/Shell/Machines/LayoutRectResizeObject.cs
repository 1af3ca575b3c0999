using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Eases a rectangle to the current size of another one.</summary>
public sealed class LayoutRectResizeObject : LayoutRectResize
{
    [Set] public required Target Destination { get; set; }

    protected override Vector2? FindEnd() => Destination.IsThere(Machine) ? Destination.Of(Machine).Rect.Size : null;
}
