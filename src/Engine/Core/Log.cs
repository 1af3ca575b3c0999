namespace Vantorial.Engine;

/// <summary>The log of a world. <see cref="Written"/> may be raised on any thread.</summary>
public sealed class Log
{
    public event Action<LogLevel, string>? Written;

    /// <summary>Removes secrets from everything that is written. Called on any thread.</summary>
    public Func<string, string> Filter { get; set; } = static text => text;

    public void Info(string text) => Write(LogLevel.Info, text);
    public void Warning(string text) => Write(LogLevel.Warning, text);
    public void Error(string text) => Write(LogLevel.Error, text);

    private void Write(LogLevel level, string text) => Written?.Invoke(level, Filter(text));
}
