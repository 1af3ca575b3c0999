using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Renders a page below it to a texture and shows that as one image, so that overlapping parts fade together. The
/// texture can have a lower resolution than the screen.
/// </summary>
public sealed class CanvasWindow : Component, ILateUpdate
{
    private PaintedImage _window = null!;
    private Camera _camera = null!;

    [Set] public required Canvas Page { get; init; }

    /// <summary>Texture pixels per screen pixel, horizontally and vertically.</summary>
    [Set] public Vector2 BufferScale { get; set; } = Vector2.One;

    /// <summary>The maximum size of the texture in pixels; 0 for no limit.</summary>
    [Set] public int MaxBufferDimension { get; set; }

    public void LateUpdate()
    {
        if (Object.GetAbove<Canvas>() is not { } around) return;
        Span<Vector3> corners = stackalloc Vector3[4];
        Rect.GetWorldCorners(corners);
        var size = Vector2.Abs(around.ToScreen(corners[2]) - around.ToScreen(corners[0])) * BufferScale;
        var largest = MathF.Max(size.X, size.Y);
        if (MaxBufferDimension > 0 && largest > MaxBufferDimension) size *= MaxBufferDimension / largest;
        _camera.OrthographicSize = MathF.Max(Rect.Height / 2, 1);
        _window.Resize(Math.Max(1, (int)Util.Round(size.X)), Math.Max(1, (int)Util.Round(size.Y)));
    }

    protected override void OnCreated()
    {
        Page.Camera = _camera = Object.Add(new Camera { Orthographic = true, Near = -10, Far = 10, Background = Color.Clear, Layers = 0 });
        Page.PlaneDistance = 0;
        _window = new(Object.Need<RawImage>(), [_camera]);
    }

    protected override void OnDestroyed() => _window.Release();
}
