using System.Numerics;

namespace Vantorial.Engine;

/// <summary>What lies below its object is seen through the shape of a picture, soft edges included.</summary>
public sealed class Mask : DrawingScope
{
    /// <summary>Its opacity counts, its colours don't. Stretched into the object's rectangle.</summary>
    [Set] public required Picture Picture { get; set; }

    /// <summary>Shows what lies outside of the shape instead.</summary>
    [Set] public bool Inverted { get; set; }

    internal Box Area => Transform is LayoutRect rect ? rect.Box : new(-Picture.Size.X / 2, -Picture.Size.Y / 2, Picture.Size.X, Picture.Size.Y);
}
