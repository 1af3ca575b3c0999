namespace Vantorial.Engine;

/// <summary>The source of a world's time. Tests use <see cref="ManualTime"/>.</summary>
public abstract class TimeSource
{
    /// <summary>Seconds since an arbitrary start; never decreases.</summary>
    public abstract double Seconds { get; }

    public abstract DateTime UtcNow { get; }
}
