using Vantorial.Engine;

namespace QV;

/// <summary>
/// Fades by a progress value that animation clips set: 0 is invisible or dark, 1 is the initial look.
/// </summary>
public abstract class ProgressFade : Component, IUpdate
{
    private float _applied = -1;

    [Set] public float Progress { get; set; }

    /// <summary>Whether to fade the opacity.</summary>
    [Set] public bool Alpha { get; set; } = true;

    /// <summary>Whether to fade to black.</summary>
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
