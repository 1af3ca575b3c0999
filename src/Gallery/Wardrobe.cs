using Vantorial.Engine;

namespace QV;

/// <summary>Applies the next effect to a figure with each tap.</summary>
public sealed class Wardrobe : Component
{
    private int _worn;

    [Set] public required AsyncImageMaterial Wearer { get; set; }
    [Set] public required Label Sign { get; set; }

    /// <summary>Paths of effects.</summary>
    [Set] public string[] Effects { get; set; } = [];

    /// <summary>After the last one, no effect is applied.</summary>
    public void Next()
    {
        _worn = (_worn + 1) % (Effects.Length + 1);
        Wearer.Setup(null, _worn == 0 ? null : Effects[_worn - 1]);
        Sign.Text = _worn == 0 ? "AS SHE IS" : Effects[_worn - 1].ToUpperInvariant();
    }
}
