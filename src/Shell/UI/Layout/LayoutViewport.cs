using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The base of components that follow a rectangle of a page. Their targets are updated once after each layout that
/// changed it.
/// </summary>
public abstract class LayoutViewport : Component, ILayoutController, IRectChanged, ILateUpdate
{
    private bool _dirty = true;

    /// <summary>Padding around the rectangle, in its own units.</summary>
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

    /// <summary>Returns a corner of the padded rectangle as a fraction of the window.</summary>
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
