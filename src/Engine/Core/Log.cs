namespace Vantorial.Engine;

/// <summary>The log of a world. <see cref="Written"/> may be raised on any thread.</summary>
public sealed class Log
{
    public event Action<LogLevel, string>? Written;

    public void Info(string text) => Written?.Invoke(LogLevel.Info, text);
    public void Warning(string text) => Written?.Invoke(LogLevel.Warning, text);
    public void Error(string text) => Written?.Invoke(LogLevel.Error, text);
}
