using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Positions a world object so that another camera shows it over this rectangle, at the same height.
/// </summary>
public sealed class LayoutPlane : LayoutViewport
{
    [Set] public required Camera TargetCamera { get; set; }

    /// <summary>The object. It must be one unit high at a scale of 1.</summary>
    [Set] public required SceneObject Target { get; set; }

    /// <summary>The distance from the camera, in units.</summary>
    [Set] public float Distance { get; set; } = 100;

    protected override void Follow()
    {
        if (!TargetCamera.IsAlive() || !Target.IsAlive()) return;
        var (low, high) = (Seen(Vector2.Zero), Seen(Vector2.One));
        var middle = (low + high) / 2;
        var place = TargetCamera.ViewportToWorld(new(middle, Distance));
        var top = TargetCamera.ViewportToWorld(new(middle.X, high.Y, Distance));
        Target.Transform.Position = place;
        Target.Transform.Rotation = TargetCamera.Transform.Rotation;
        var height = 2 * Vector3.Distance(top, place);
        var around = Target.Parent is { } parent ? parent.Transform.WorldScale : Vector3.One;
        Target.Transform.LocalScale = new(height / around.X, height / around.Y, 1);
    }
}
