namespace Vantorial.Engine;

public enum TextOverflow
{
    /// <summary>Text extends beyond its box.</summary>
    Show,

    /// <summary>Text that doesn't fit ends with an ellipsis.</summary>
    Ellipsis,

    /// <summary>Text is clipped at the edges of its box.</summary>
    Clip,
}
