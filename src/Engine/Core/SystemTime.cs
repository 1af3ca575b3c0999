using System.Diagnostics;

namespace Vantorial.Engine;

public sealed class SystemTime : TimeSource
{
    private readonly long _start = Stopwatch.GetTimestamp();

    public override double Seconds => Stopwatch.GetElapsedTime(_start).TotalSeconds;
    public override DateTime UtcNow => DateTime.UtcNow;
}
