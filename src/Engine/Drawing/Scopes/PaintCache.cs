namespace Vantorial.Engine;

/// <summary>
/// Paints its object and everything below it as one picture while nothing in there moves. It pays for trees of several
/// pictures over each other that rest most of the time, and changes nothing about their look.
/// </summary>
public sealed class PaintCache : CachingScope
{
    /// <summary>By then workers have painted the pictures in their right size, and what was on its way has arrived.</summary>
    internal const int FramesBefore = 30;
}
