using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>How something painted mixes with what lies behind it.</summary>
public enum BlendMode
{
    Normal,

    /// <summary>Light on light: for flames, sparks and glows.</summary>
    Additive,
    Screen,
    Multiply,
    Overlay,
    SoftLight,
    Lighten,
    Darken,

    /// <summary>Replaces what lies behind it, its holes included.</summary>
    Replace,
}

internal static class BlendModes
{
    public static SKBlendMode ToSkia(this BlendMode mode) => mode switch
    {
        BlendMode.Additive => SKBlendMode.Plus,
        BlendMode.Screen => SKBlendMode.Screen,
        BlendMode.Multiply => SKBlendMode.Multiply,
        BlendMode.Overlay => SKBlendMode.Overlay,
        BlendMode.SoftLight => SKBlendMode.SoftLight,
        BlendMode.Lighten => SKBlendMode.Lighten,
        BlendMode.Darken => SKBlendMode.Darken,
        BlendMode.Replace => SKBlendMode.Src,
        _ => SKBlendMode.SrcOver,
    };
}
