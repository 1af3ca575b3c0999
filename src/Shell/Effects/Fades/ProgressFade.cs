using Vantorial.Engine;

namespace QV;

/// <summary>A look that follows a progress, which clips write: 0 is invisible or dark, 1 is how it was at the start.</summary>
public abstract class ProgressFade : Component, IUpdate
{
    private float _applied = -1;

    [Set] public float Progress { get; set; }

    /// <summary>Whether it grows transparent.</summary>
    [Set] public bool Alpha { get; set; } = true;

    /// <summary>Whether it grows dark.</summary>
    [Set] public bool Luminance { get; set; }

    public void Update()
    {
        if (Progress == _applied) return;
        _applied = Progress;
        Apply();
    }

    protected abstract void Apply();

    protected Color Faded(Color start)
    {
        var (light, alpha) = (Luminance ? Progress : 1, Alpha ? Progress : 1);
        return new(start.R * light, start.G * light, start.B * light, start.A * alpha);
    }
}
