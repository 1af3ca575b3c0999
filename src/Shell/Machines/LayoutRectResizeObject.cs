using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Eases a rectangle to the size that another one has now.</summary>
public sealed class LayoutRectResizeObject : LayoutRectResize
{
    [Set] public required Target Destination { get; set; }

    protected override Vector2 FindEnd() => Destination.Of(Machine).Rect.Size;
}
