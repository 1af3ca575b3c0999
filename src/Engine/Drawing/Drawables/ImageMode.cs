namespace Vantorial.Engine;

public enum ImageMode
{
    /// <summary>The centre is stretched, the borders keep their size. Pictures without borders are stretched as a whole.</summary>
    Sliced,

    /// <summary>The whole picture is stretched.</summary>
    Simple,

    /// <summary>The picture is repeated in its own size.</summary>
    Tiled,
}
