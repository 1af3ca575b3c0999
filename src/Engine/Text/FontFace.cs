namespace Vantorial.Engine;

public enum FontFace
{
    /// <summary>Narrow letters: all of the interface.</summary>
    Condensed,

    Normal,
}
