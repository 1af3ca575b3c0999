namespace Vantorial.Engine;

/// <summary>How a drawable is blended with what is behind it.</summary>
public enum BlendMode
{
    Normal,

    /// <summary>Adds the colours, for flames, sparks and glows.</summary>
    Additive,
    Screen,
    Multiply,
    Overlay,
    SoftLight,
    Lighten,
    Darken,

    /// <summary>Replaces the background, even where the picture is transparent.</summary>
    Replace,
}
