using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// The root of a page: 320 units wide, drawn in the order of its tree. Without a camera, it covers the window; with
/// one, it is placed in front of the camera and fills its view.
/// </summary>
public class Canvas : DrawingScope, ILateUpdate
{
    private Camera? _camera;

    /// <summary>The only camera that renders this page.</summary>
    [Set]
    public Camera? Camera
    {
        get => _camera;
        set
        {
            _camera = value;
            if (IsRunning) FillView();
        }
    }

    /// <summary>The distance between the camera and the page.</summary>
    [Set] public float PlaneDistance { get; set; } = 100;

    /// <summary>Whether the page stays at its object's position in the world, visible to all cameras of its scene.</summary>
    [Set] public bool InWorld { get; set; }

    /// <summary>The drawing order among pages, and among all objects that a camera renders. Higher values are in front.</summary>
    [Set] public int SortingLayer { get; set; }
    [Set] public int Order { get; set; }

    /// <summary>For nested pages: whether the page is sorted among all pages, instead of being drawn in the order of the tree.</summary>
    [Set] public bool OverridesSorting { get; set; }

    /// <summary>Whether the page is drawn separately, not as a part of its parent page.</summary>
    public bool StandsAlone => !InWorld && (OverridesSorting || _camera.IsAlive() || Above is not { InWorld: false });

    /// <summary>The camera of this page or of its parent page. Null if the page covers the window.</summary>
    internal Camera? Viewer => _camera.IsAlive() ? _camera : Above is { InWorld: false } above ? above.Viewer : null;

    internal Canvas? Above => Object.Parent?.GetAbove<Canvas>();

    public void LateUpdate()
    {
        if (_camera.IsAlive()) FillView();
    }

    protected override void OnCreated()
    {
        if (!InWorld) World.Layout.AddPage(Rect);
    }

    protected override void OnEnabled()
    {
        World.Renderer.Add(this);
        if (_camera.IsAlive()) FillView();
    }

    protected override void OnDisabled() => World.Renderer.Remove(this);

    /// <summary>Converts a world position on this page to window pixels, Y up.</summary>
    public Vector2 ToScreen(Vector3 world)
    {
        var view = World.Renderer.ViewOf(this);
        var point = Vector4.Transform(new Vector4(world, 1), view.Matrix);
        return new(point.X / point.W, World.Screen.Height - point.Y / point.W);
    }

    private void FillView()
    {
        if (!_camera.IsAlive()) return;
        var view = _camera.Transform;
        var height = _camera.ViewHeightAt(PlaneDistance);
        Transform.Rotation = view.Rotation;
        Transform.Position = view.Position + Vector3.Transform(new(0, 0, PlaneDistance), view.Rotation);
        var parent = Object.Parent is { } above ? Vector3.TransformNormal(Vector3.UnitY, above.Transform.Matrix).Length() : 1;
        if (parent > 0 && Rect.Height > 0) Transform.LocalScale = new(height / Rect.Height / parent);
    }
}
