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
