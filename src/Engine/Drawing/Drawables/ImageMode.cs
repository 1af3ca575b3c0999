namespace Vantorial.Engine;

public enum ImageMode
{
    /// <summary>The middle stretches, the margins keep their size. A picture without margins is stretched as a whole.</summary>
    Sliced,

    /// <summary>All of it is stretched.</summary>
    Simple,

    /// <summary>Repeated in its own size.</summary>
    Tiled,
}
