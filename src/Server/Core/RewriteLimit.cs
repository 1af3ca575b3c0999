using System.Diagnostics;

namespace QV.Server;

/// <summary>
/// Limits rewriting of a file to a hundredth of the time, however often accounts are deleted, since others wait for it.
/// </summary>
internal sealed class RewriteLimit
{
    private static readonly TimeSpan PauseAfterError = TimeSpan.FromHours(1);

    private long _next;

    public bool IsDue => Stopwatch.GetTimestamp() >= _next;

    public void Run(Action rewrite)
    {
        var start = Stopwatch.GetTimestamp();
        _next = start + (long)(PauseAfterError.TotalSeconds * Stopwatch.Frequency);
        rewrite();
        _next = start + 100 * (Stopwatch.GetTimestamp() - start);
    }
}
