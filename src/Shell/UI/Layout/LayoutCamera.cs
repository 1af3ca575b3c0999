using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Renders cameras into its rectangle, for figures and scenery between the parts of a page.</summary>
public sealed class LayoutCamera : LayoutViewport
{
    [Set] public List<Camera> TargetCameras { get; set; } = [];

    /// <summary>The scenery that is framed for the first camera, whatever the aspect ratio.</summary>
    [Set] public Stage? Stage { get; set; }

    protected override void Follow()
    {
        var (low, high) = (Seen(Vector2.Zero), Seen(Vector2.One));
        foreach (var camera in TargetCameras)
            if (camera.IsAlive()) camera.Viewport = new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
        if (Stage.IsAlive() && TargetCameras is [var first, ..] && first.IsAlive()) Stage.Frame(first);
    }
}
