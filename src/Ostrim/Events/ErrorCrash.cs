namespace Quorvik.Ostrim;

/// <summary>The previous run has crashed.</summary>
public sealed class ErrorCrash : CustomEvent
{
    /// <param name="crashTimestamp">The last time at which it was running, in milliseconds since 1970.</param>
    public ErrorCrash(long crashTimestamp) : base("Error", "Crash") => SetDimension("tts", crashTimestamp);
}
