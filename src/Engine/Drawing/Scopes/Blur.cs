namespace Vantorial.Engine;

/// <summary>Blurs its object and all descendants. The result is cached while nothing changes.</summary>
public sealed class Blur : CachingScope
{
    /// <summary>In units; 0 for no blur.</summary>
    [Set] public float Radius { get; set; } = 4;
}
