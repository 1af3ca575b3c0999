namespace Vantorial.Engine;

public enum FontFace
{
    /// <summary>Narrow letters, used by the whole interface.</summary>
    Condensed,

    Normal,
}
