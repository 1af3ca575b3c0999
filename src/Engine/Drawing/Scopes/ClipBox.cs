using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Clips all descendants to its object's rectangle, both for drawing and for hit testing.</summary>
public sealed class ClipBox : DrawingScope, IRaycastFilter
{
    /// <summary>Positive values make the visible area smaller.</summary>
    [Set] public Insets Margins { get; set; }

    public Box Box
    {
        get
        {
            var box = Rect.Box;
            return new(box.X + Margins.Left, box.Y + Margins.Bottom,
                MathF.Max(0, box.Width - Margins.Left - Margins.Right), MathF.Max(0, box.Height - Margins.Top - Margins.Bottom));
        }
    }

    public bool IsRaycastLocationValid(Vector2 screenPoint) =>
        World.Renderer.TryToLocal(Transform, screenPoint, out var local) && Box.Contains(local);
}
