using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the output of cameras in the image beside it, at the resolution of the panel. It fades in.
/// </summary>
public sealed class RenderToPanel : Component, ILateUpdate
{
    private RawImage _rawImage = null!;
    private PaintedImage _panel = null!;
    private Color _startingColor;
    private double? _fadeFinish;
    private bool _isShown;

    [Set] public Camera[] Cameras { get; set; } = [];
    [Set] public float FadeInTime { get; set; } = 0.7f;

    /// <summary>The initial opacity.</summary>
    [Set] public float CurrentAlpha { get; set; }

    public void LateUpdate()
    {
        if (Object.GetAbove<Canvas>() is not { } page) return;
        Fade();
        Span<Vector3> corners = stackalloc Vector3[4];
        Rect.GetWorldCorners(corners);
        var size = Vector2.Abs(page.ToScreen(corners[2]) - page.ToScreen(corners[0]));
        var (width, height) = ((int)Util.Round(size.X), (int)Util.Round(size.Y));
        if (width > 0 && height > 0) _panel.Resize(width, height);
    }

    /// <summary>Stops the cameras and clears the image.</summary>
    public void Release() => _panel.Release();

    protected override void OnCreated()
    {
        _rawImage = Object.Need<RawImage>();
        _startingColor = _rawImage.Color;
        _rawImage.Color = Color.Clear;
        _panel = new(_rawImage, Cameras);
    }

    protected override void OnDestroyed() => Release();

    private void Fade()
    {
        if (!_isShown)
        {
            _isShown = true;
            _fadeFinish = Clock.Time + FadeInTime;
            _rawImage.Color = _startingColor.WithAlpha(CurrentAlpha);
        }
        else if (_fadeFinish is { } finish)
        {
            var part = Clock.Time > finish ? 1 : 1 - Math.Clamp((float)(finish - Clock.Time) / FadeInTime, 0, 1);
            if (part == 1) _fadeFinish = null;
            _rawImage.Color = _startingColor.WithAlpha(PennerEasingFunctions.CubicEaseIn(part, 0, 1, 1));
        }
    }
}
