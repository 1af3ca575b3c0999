using Vantorial.Engine;

namespace QV;

/// <summary>Lets the clip of an effect animate the gem that it is attached to: the position on its path, and its size.</summary>
public sealed class TravelPathAnimator : Component, IUpdate
{
    private TravelPath? _path;
    private GemPicture? _picture;
    private float _shown = -1;

    /// <summary>From 0 to 1.</summary>
    [Set] public float Progress { get; set; }

    /// <summary>Multiplies the gem's size.</summary>
    [Set] public float Size { get; set; } = 1;

    public void Update()
    {
        if (_picture.Live() is { } picture) picture.Swell = Size;
        if (_shown == Progress) return;
        _shown = Progress;
        _path.Live()?.SetProgress(Progress);
    }

    protected override void OnFirstFrame()
    {
        _path = Object.GetAbove<TravelPath>();
        _picture = Object.GetAbove<GemRenderer>()?.Object.GetBelow<GemPicture>();
    }
}
