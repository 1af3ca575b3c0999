using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Cameras paint into its rectangle: figures and stages between the parts of a page.</summary>
public sealed class LayoutCamera : LayoutViewport
{
    [Set] public List<Camera> TargetCameras { get; set; } = [];

    /// <summary>Fills the rectangle of the first of them, whatever its shape.</summary>
    [Set] public Stage? Stage { get; set; }

    protected override void Follow()
    {
        var (low, high) = (Seen(Vector2.Zero), Seen(Vector2.One));
        foreach (var camera in TargetCameras)
            if (camera.IsAlive()) camera.Viewport = new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
        if (Stage.IsAlive() && TargetCameras is [var first, ..] && first.IsAlive()) Stage.Frame(first);
    }
}
