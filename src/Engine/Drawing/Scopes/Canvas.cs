using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// The top of a tree that is laid out and painted like a page: 320 units wide, in the order of the tree.
/// Without a camera it lies flat over the window; with one, it stands before that camera and fills its view.
/// </summary>
public class Canvas : DrawingScope, ILateUpdate
{
    private Camera? _camera;

    /// <summary>The camera that sees this page, and nobody else.</summary>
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

    /// <summary>How far before its camera the page stands.</summary>
    [Set] public float PlaneDistance { get; set; } = 100;

    /// <summary>The page stands where its object stands, for every camera of its scene.</summary>
    [Set] public bool InWorld { get; set; }

    /// <summary>Among pages, and for cameras among everything else that they see. Higher ones cover lower ones.</summary>
    [Set] public int SortingLayer { get; set; }
    [Set] public int Order { get; set; }

    /// <summary>On a page within a page: it takes part in the order of all pages, instead of lying where it is in the tree.</summary>
    [Set] public bool OverridesSorting { get; set; }

    /// <summary>Whether it is painted as a page of its own, not as a part of the page around it.</summary>
    public bool StandsAlone => !InWorld && (OverridesSorting || _camera.IsAlive() || Above is not { InWorld: false });

    /// <summary>Its own camera, or that of the page on which it lies. None: it lies flat over the window.</summary>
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

    /// <summary>A world place on this page, in pixels of the window, Y up.</summary>
    public Vector2 ToScreen(Vector3 world)
    {
        var view = World.Renderer.ViewOf(this);
        var at = Vector4.Transform(new Vector4(world, 1), view.Matrix);
        return new(at.X / at.W, World.Screen.Height - at.Y / at.W);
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
