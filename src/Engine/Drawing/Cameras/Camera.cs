using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// Renders the objects of its scene that are not on a separate page, looking along its Z axis. The drawing order is
/// sorting layer, then order, then distance, back to front.
/// </summary>
public sealed class Camera : Component
{
    [Set] public bool Orthographic { get; set; }

    /// <summary>Half the visible height in units. Only without perspective.</summary>
    [Set] public float OrthographicSize { get; set; } = Screen.CanvasHeight / 2;

    /// <summary>The vertical field of view in degrees. Only with perspective.</summary>
    [Set] public float FieldOfView { get; set; } = 60;

    /// <summary>The distance of the near plane. Closer objects are clipped.</summary>
    [Set] public float Near { get; set; } = 0.3f;
    [Set] public float Far { get; set; } = 10_000;

    /// <summary>Cameras with a higher depth are drawn over those with a lower one.</summary>
    [Set] public float Depth { get; set; }

    /// <summary>A bit mask of the layers that the camera renders.</summary>
    [Set] public int Layers { get; set; } = -1;

    /// <summary>The area in the window or target, from 0 to 1, Y up.</summary>
    [Set] public Box Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>Clears the viewport with this colour before drawing; null to keep the content.</summary>
    [Set] public Color? Background { get; set; }

    /// <summary>The light that tints figures. Scenery is not affected.</summary>
    [Set] public Color Light { get; set; } = Color.White;

    [Set] public bool SeesAllScenes { get; set; }

    /// <summary>Renders to this target instead of the window.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>Raised each frame before the visible objects are determined, so handlers may still move objects.</summary>
    public event Action<Camera>? BeforeCulling;
    public event Action<Camera>? BeforeDrawing;
    public event Action<Camera>? AfterDrawing;

    /// <summary>The aspect ratio, width divided by height.</summary>
    public float Aspect => Pixels.Width / Pixels.Height;

    /// <summary>The viewport in pixels, Y up.</summary>
    public Box Pixels
    {
        get
        {
            var size = TargetSize;
            return new(Viewport.X * size.X, Viewport.Y * size.Y, Viewport.Width * size.X, Viewport.Height * size.Y);
        }
    }

    /// <summary>Renders one frame to the <see cref="Target"/> immediately, even if the camera is disabled. Waits for pictures.</summary>
    public void Render() => World.Renderer.DrawCompletely(this);

    /// <summary>Returns the visible height at that distance, in units.</summary>
    public float ViewHeightAt(float distance) => Orthographic ? 2 * OrthographicSize : 2 * distance * MathF.Tan(float.DegreesToRadians(FieldOfView) / 2);

    /// <returns>The position in pixels, Y up, with the distance from the camera as Z.</returns>
    public Vector3 WorldToScreen(Vector3 world)
    {
        var point = Vector4.Transform(new Vector4(world, 1), View.Matrix);
        return new(point.X / point.W, TargetSize.Y - point.Y / point.W, point.Z);
    }

    /// <param name="screen">The position in pixels, Y up, with the distance from the camera as Z.</param>
    public Vector3 ScreenToWorld(Vector3 screen)
    {
        var area = Pixels;
        var units = ViewHeightAt(screen.Z) / area.Height;
        var viewPoint = new Vector3((new Vector2(screen.X, screen.Y) - area.Center) * units, screen.Z);
        return Vector3.Transform(viewPoint, Transform.Rotation) + Transform.Position;
    }

    /// <returns>The position in the viewport from 0 to 1, Y up, with the distance from the camera as Z.</returns>
    public Vector3 WorldToViewport(Vector3 world) => ScreenToViewport(WorldToScreen(world));
    public Vector3 ViewportToWorld(Vector3 viewport) => ScreenToWorld(ViewportToScreen(viewport));

    public Vector3 ScreenToViewport(Vector3 screen)
    {
        var area = Pixels;
        return new((screen.X - area.X) / area.Width, (screen.Y - area.Y) / area.Height, screen.Z);
    }

    public Vector3 ViewportToScreen(Vector3 viewport)
    {
        var area = Pixels;
        return new(area.X + viewport.X * area.Width, area.Y + viewport.Y * area.Height, viewport.Z);
    }

    /// <summary>Fills in the planes of the view frustum, with normals pointing inwards: left, right, bottom, top, near, far.</summary>
    public void GetFrustum(Span<Plane> planes)
    {
        ReadOnlySpan<Vector2> corners = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];
        Span<Vector3> near = stackalloc Vector3[4], far = stackalloc Vector3[4];
        for (var i = 0; i < 4; i++) (near[i], far[i]) = (ViewportToWorld(new(corners[i], Near)), ViewportToWorld(new(corners[i], Far)));
        planes[0] = Plane.CreateFromVertices(near[0], near[1], far[0]);
        planes[1] = Plane.CreateFromVertices(near[2], near[3], far[2]);
        planes[2] = Plane.CreateFromVertices(near[3], near[0], far[3]);
        planes[3] = Plane.CreateFromVertices(near[1], near[2], far[1]);
        var forward = Vector3.Transform(Vector3.UnitZ, Transform.Rotation);
        planes[4] = new Plane(forward, -Vector3.Dot(forward, near[0]));
        planes[5] = new Plane(-forward, Vector3.Dot(forward, far[0]));
        var inside = ViewportToWorld(new(0.5f, 0.5f, (Near + Far) / 2));
        for (var i = 0; i < 4; i++)
            if (Plane.DotCoordinate(planes[i], inside) < 0) planes[i] = new Plane(-planes[i].Normal, -planes[i].D);
    }

    internal View View
    {
        get
        {
            var (area, target) = (Pixels, TargetSize);
            var pose = Matrix4x4.CreateFromQuaternion(Transform.Rotation) * Matrix4x4.CreateTranslation(Transform.Position);
            Matrix4x4.Invert(pose, out var matrix);
            var pixels = area.Height / ViewHeightAt(1);
            var (x, y) = (area.Center.X, target.Y - area.Center.Y);
            matrix *= Orthographic
                ? new Matrix4x4(pixels, 0, 0, 0, 0, -pixels, 0, 0, 0, 0, 1, 0, x, y, 0, 1)
                : new Matrix4x4(pixels, 0, 0, 0, 0, -pixels, 0, 0, x, y, 1, 1, 0, 0, 0, 0);
            return new View(matrix, Near, Far);
        }
    }

    internal void RaiseBeforeCulling() => Notify(BeforeCulling);
    internal void RaiseBeforeDrawing() => Notify(BeforeDrawing);
    internal void RaiseAfterDrawing() => Notify(AfterDrawing);

    protected override void OnEnabled() => World.Renderer.Add(this);
    protected override void OnDisabled() => World.Renderer.Remove(this);

    private void Notify(Action<Camera>? listeners)
    {
        try { listeners?.Invoke(this); }
        catch (Exception error) { World.Report(error, this); }
    }

    private Vector2 TargetSize => Target is { } target ? new(target.Width, target.Height) : new(World.Screen.Width, World.Screen.Height);
}
