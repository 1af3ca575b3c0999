using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;

namespace Quorvik.Ostrim;

/// <summary>Keeps the newest lines for an export.</summary>
internal sealed class OstrimLogBufferAppender(int bufferSize) : IOstrimLogAppender
{
    /// <summary>The innermost calls of a stack trace, which belong to the log itself.</summary>
    private const int StackTraceSkipFrames = 4;

    private readonly ConcurrentQueue<string> _lines = new();

    public void Append(OstrimLogEvent entry)
    {
        // Without files: their paths contain the user's name.
        var stack = entry.Level >= LogLevel.Error ? $"{Environment.NewLine}{new StackTrace(StackTraceSkipFrames, fNeedFileInfo: false)}" : "";
        while (_lines.Count >= bufferSize) _lines.TryDequeue(out _);
        _lines.Enqueue(string.Create(CultureInfo.InvariantCulture,
            $"[{DateTime.UtcNow:yyyy-MM-ddTHH:mm:ssZ}] [{Environment.CurrentManagedThreadId}] [{entry.Level}] : {entry.Text}{stack}"));
    }

    /// <summary>Returns the lines, oldest first, and keeps them.</summary>
    public string[] ExportLogs() => [.. _lines];
}
