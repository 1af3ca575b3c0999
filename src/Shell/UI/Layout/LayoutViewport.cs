using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Follows its rectangle on a page: once after each layout that touched it, what hangs on it gets its place.</summary>
public abstract class LayoutViewport : Component, ILayoutController, IRectChanged, ILateUpdate
{
    private bool _dirty = true;

    /// <summary>Room around the rectangle, in its own units.</summary>
    [Set] public int PadLeft { get; set; }
    [Set] public int PadTop { get; set; }
    [Set] public int PadRight { get; set; }
    [Set] public int PadBottom { get; set; }

    public void LateUpdate()
    {
        if (!_dirty) return;
        _dirty = false;
        Follow();
    }

    void ILayoutController.Arrange(Axis axis) => _dirty = true;
    void IRectChanged.RectChanged() => _dirty = true;

    protected override void OnEnabled() => this.TouchLayout();

    protected abstract void Follow();

    /// <summary>A corner of the padded rectangle, as a part of the window.</summary>
    /// <param name="corner">0 or 1 on both axes, Y up.</param>
    protected Vector2 Seen(Vector2 corner)
    {
        var box = Rect.Box;
        var local = new Vector2(
            corner.X == 0 ? box.Left - PadLeft : box.Right + PadRight,
            corner.Y == 0 ? box.Bottom - PadBottom : box.Top + PadTop);
        return World.Renderer.ToScreen(Rect, local) / new Vector2(World.Screen.Width, World.Screen.Height);
    }
}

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

/// <summary>An object of the world stands where another camera shows it over this rectangle, as high as that.</summary>
public sealed class LayoutPlane : LayoutViewport
{
    [Set] public required Camera TargetCamera { get; set; }

    /// <summary>One unit high at a scale of 1.</summary>
    [Set] public required SceneObject Target { get; set; }

    /// <summary>Units from the camera.</summary>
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
