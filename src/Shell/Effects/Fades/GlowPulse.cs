using Vantorial.Engine;

namespace QV;

/// <summary>Lets the drawable beside it rise slowly from nothing to its own opacity, and fall back.</summary>
public sealed class GlowPulse : Component, IUpdate
{
    private Drawable _drawable = null!;
    private float _opacity;

    /// <summary>For each direction.</summary>
    [Set] public float Seconds { get; set; } = 1.5f;

    protected override void OnCreated()
    {
        _drawable = Object.Need<Drawable>();
        _opacity = _drawable.Color.A;
    }

    public void Update()
    {
        var phase = (float)(Clock.Time / Seconds % 2);
        var rise = phase < 1 ? phase * (2 - phase) : 1 - MathF.Pow(phase - 1, 4);
        _drawable.Color = _drawable.Color.WithAlpha(_opacity * rise);
    }
}
