using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A bar that fills from the left or from the top, and can fade out when it is nearly full.</summary>
public sealed class HudBar : Component, IRectChanged
{
    private Vector2 _margin;
    private float _progress = -1;

    /// <summary>The progress from which the fill fades out; -1 for never.</summary>
    [Set] public float FadeProgress { get; set; } = -1;

    [Set] public float InitialProgress { get; set; } = 1;
    [Set] public bool IsVertical { get; set; }
    [Set] public SceneObject? BarBorder { get; set; }
    [Set] public required SceneObject BarFill { get; set; }

    /// <summary>From 0 to 1; -1 before the first frame.</summary>
    public float Progress { get => _progress; set => SetProgress(value); }

    public void ResetProgress() => SetProgress(InitialProgress);

    /// <summary>Like <see cref="SetProgress"/>, but also works before the first frame.</summary>
    public void Show(float prog)
    {
        InitialProgress = prog;
        SetProgress(prog);
    }

    public void SetProgress(float prog)
    {
        if (_progress < 0) return;
        _progress = Math.Clamp(prog, 0, 1);
        var size = BarFill.Parent!.Rect.Size - _margin;
        BarFill.Rect.SetInsetAndSize(0, 0, size.X * (IsVertical ? 1 : _progress), size.Y * (IsVertical ? _progress : 1));
        if (FadeProgress < 0) return;
        var faded = prog <= FadeProgress ? 0 : Math.Clamp((prog - FadeProgress) / (1 - FadeProgress), 0, 1);
        var image = BarFill.Need<Image>();
        image.Color = image.Color.WithAlpha(1 - faded);
    }

    /// <summary>A layout group may set the size later.</summary>
    void IRectChanged.RectChanged() => SetProgress(_progress);

    protected override void OnFirstFrame()
    {
        _margin = BarFill.Parent!.Rect.Size - BarFill.Rect.Size;
        _progress = InitialProgress;
        SetProgress(InitialProgress);
    }
}
