using Vantorial.Engine;

namespace QV;

/// <summary>Applies the next effect to a figure with each tap.</summary>
public sealed class EffectCycler : Component
{
    private int _current;

    [Set] public required AsyncImageMaterial Target { get; set; }
    [Set] public required Label Label { get; set; }

    /// <summary>Paths of effects.</summary>
    [Set] public string[] Effects { get; set; } = [];

    /// <summary>After the last one, no effect is applied.</summary>
    public void Next()
    {
        _current = (_current + 1) % (Effects.Length + 1);
        Target.Setup(null, _current == 0 ? null : Effects[_current - 1]);
        Label.Text = _current == 0 ? "AS SHE IS" : Effects[_current - 1].ToUpperInvariant();
    }
}
