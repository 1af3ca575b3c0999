namespace Vantorial.Engine;

/// <summary>Where a world's time comes from. Tests set and step a <see cref="ManualTime"/>.</summary>
public abstract class TimeSource
{
    /// <summary>Seconds since some start; never runs backwards.</summary>
    public abstract double Seconds { get; }

    public abstract DateTime UtcNow { get; }
}
