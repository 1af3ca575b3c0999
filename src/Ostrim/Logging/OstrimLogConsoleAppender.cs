using Vantorial.Engine;

namespace Quorvik.Ostrim;

/// <summary>Writes to the log of the world.</summary>
internal sealed class OstrimLogConsoleAppender(Log log) : IOstrimLogAppender
{
    public void Append(OstrimLogEvent entry)
    {
        var text = $"OstrimSDK : {entry.Text}";
        if (entry.Level >= LogLevel.Error) log.Error(text);
        else if (entry.Level == LogLevel.Warn) log.Warning(text);
        else log.Info(text);
    }
}
