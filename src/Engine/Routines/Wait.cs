namespace Vantorial.Engine;

/// <summary>The waits that routines can yield. They can also yield null (until the next frame), other routines and custom conditions.</summary>
public static class Wait
{
    /// <summary>Waits until the end of the frame, after all updates.</summary>
    public static readonly object EndOfFrame = new();

    /// <summary>Waits in game time. The time starts with the yield, so the result can be reused.</summary>
    public static object Seconds(double seconds) => new Span(seconds, ClockKind.Game);

    /// <summary>Waits in frame time, regardless of <see cref="Clock.Rate"/> or pauses.</summary>
    public static object Unscaled(double seconds) => new Span(seconds, ClockKind.Unscaled);

    /// <summary>Waits in real time.</summary>
    public static object Real(double seconds) => new Span(seconds, ClockKind.Real);

    public static IWait Until(Func<bool> condition) => new Condition(condition, true);

    public static IWait While(Func<bool> condition) => new Condition(condition, false);

    internal enum ClockKind { Game, Unscaled, Real }

    internal sealed record Span(double Length, ClockKind Kind)
    {
        public double Now(Clock clock) => Kind switch
        {
            ClockKind.Game => clock.Time,
            ClockKind.Unscaled => clock.UnscaledTime,
            _ => clock.RealTime,
        };
    }

    private sealed class Condition(Func<bool> holds, bool goal) : IWait
    {
        public bool KeepWaiting => holds() != goal;
    }
}
