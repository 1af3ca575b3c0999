using Vantorial.Engine;

namespace QV;

/// <summary>Eases the head of a trail to another width, and then stops updating it.</summary>
public sealed class WidenTrailRenderer : Component, IUpdate
{
    private const float Near = 0.001f;
    private bool _lerp = true;
    private float? _startWidth;

    /// <summary>By default the trail on the parent.</summary>
    [Set] public Trail? Trail { get; set; }

    [Set] public float StartWidthTarget { get; set; } = 2;

    /// <summary>The fraction of the remaining difference covered per frame.</summary>
    [Set] public float Smooth { get; set; } = 0.5f;

    public void Update()
    {
        if (!_lerp || !Trail.IsAlive()) return;
        _startWidth ??= Trail.StartWidth;
        Trail.StartWidth = float.Lerp(Trail.StartWidth, StartWidthTarget, Math.Clamp(Smooth, 0, 1));
        _lerp = MathF.Abs(StartWidthTarget - Trail.StartWidth) >= Near;
    }

    /// <summary>Resets the state for pooled effects.</summary>
    protected override void OnDisabled()
    {
        if (_startWidth is { } width && Trail.IsAlive()) Trail.StartWidth = width;
        _lerp = true;
    }

    protected override void OnFirstFrame()
    {
        if (!Trail.IsAlive()) Trail = Object.Parent?.Get<Trail>();
    }
}
