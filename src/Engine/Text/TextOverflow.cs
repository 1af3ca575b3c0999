namespace Vantorial.Engine;

public enum TextOverflow
{
    /// <summary>Goes on beyond its box.</summary>
    Show,

    /// <summary>Ends with an ellipsis where the box ends.</summary>
    Ellipsis,

    /// <summary>Is cut off at the edges of the box.</summary>
    Clip,
}
