namespace Vantorial.Engine;

/// <summary>What routines yield, besides nothing (the next frame), other routines and conditions of their own.</summary>
public static class Wait
{
    /// <summary>The end of the same frame, after all updates.</summary>
    public static readonly object EndOfFrame = new();

    /// <summary>Seconds of game time, counted from the yield; the result can be kept and yielded again.</summary>
    public static object Seconds(double seconds) => new Span(seconds, ClockKind.Game);

    /// <summary>Seconds of the frame clock, whatever the rate of the game time.</summary>
    public static object Unscaled(double seconds) => new Span(seconds, ClockKind.Unscaled);

    /// <summary>Seconds of real time.</summary>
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
