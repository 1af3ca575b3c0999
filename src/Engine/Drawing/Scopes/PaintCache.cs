namespace Vantorial.Engine;

/// <summary>
/// Draws its object and all descendants from a cached image while nothing in them changes. Useful for trees with several
/// overlapping pictures that rarely change. The result looks the same as without the cache.
/// </summary>
public sealed class PaintCache : CachingScope
{
    /// <summary>The number of unchanged frames before the tree is cached. Gives workers time to render the pictures in the right size.</summary>
    internal const int FramesBefore = 30;
}
