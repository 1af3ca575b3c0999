namespace Vantorial.Engine;

/// <summary>The console of a world. Whoever wants to keep its lines listens to <see cref="Written"/>, which any thread may raise.</summary>
public sealed class Log
{
    public event Action<LogLevel, string>? Written;

    public void Info(string text) => Written?.Invoke(LogLevel.Info, text);
    public void Warning(string text) => Written?.Invoke(LogLevel.Warning, text);
    public void Error(string text) => Written?.Invoke(LogLevel.Error, text);
}
