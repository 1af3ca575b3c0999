using System.Globalization;
using System.Runtime.CompilerServices;
using Vantorial.Engine;

namespace QV;

public static class Code
{
    /// <summary>
    /// Tells the log how long something took: <c>using var timer = new Code.Timer("Read the map in {ms} ms");</c>
    /// The text may name {ms}, {s}, {file} and {line}.
    /// </summary>
    public sealed class Timer(string format, LogLevel level = LogLevel.Info, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) : IDisposable
    {
        private readonly double _began = World.Current.Clock.RealTime;
        private bool _disposed;

        public void Dispose()
        {
            if (_disposed) return;
            _disposed = true;
            var seconds = World.Current.Clock.RealTime - _began;
            var text = format.Replace(new Dictionary<string, string>
            {
                ["ms"] = ((long)(seconds * 1000)).ToString(CultureInfo.CurrentCulture),
                ["s"] = seconds.ToString(CultureInfo.CurrentCulture),
                ["file"] = Path.GetFileName(file),
                ["line"] = line.ToString(CultureInfo.CurrentCulture),
            });
            var log = World.Current.Log;
            Action<string> write = level switch { LogLevel.Error => log.Error, LogLevel.Warning => log.Warning, _ => log.Info };
            write(text);
        }
    }
}
