namespace Vantorial.Engine;

/// <summary>Shows its object and everything below it out of focus. While nothing in there moves, it costs one picture.</summary>
public sealed class Blur : CachingScope
{
    /// <summary>In units; 0 is sharp.</summary>
    [Set] public float Radius { get; set; } = 4;
}
