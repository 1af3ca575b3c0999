using Vantorial.Engine;

namespace Quorvik.Ostrim;

/// <summary>Reports the errors in the log of the world.</summary>
internal sealed class ClientErrorSubscriber : IDisposable
{
    /// <summary>Further errors are dropped, since an error in each frame would displace all other events.</summary>
    private const int MaxPerMinute = 60;

    private readonly Lock _lock = new();
    private readonly World _world;
    private readonly Action<ErrorClient> _report;
    private (int Minute, int Count) _reported;

    public ClientErrorSubscriber(World world, Action<ErrorClient> report)
    {
        (_world, _report) = (world, report);
        world.Log.Written += HandleLog;
    }

    public void Dispose() => _world.Log.Written -= HandleLog;

    /// <summary>The first line is the message, the rest the stack trace. Called on any thread.</summary>
    private void HandleLog(Vantorial.Engine.LogLevel level, string text)
    {
        if (level != Vantorial.Engine.LogLevel.Error || !IncrementIfPossible()) return;
        var lines = text.Split('\n', 2);
        _report(new(lines[0].TrimEnd('\r'), lines.Length > 1 ? lines[1] : ""));
    }

    private bool IncrementIfPossible()
    {
        lock (_lock)
        {
            var minute = (int)(_world.Clock.RealTime / 60);
            _reported = minute == _reported.Minute ? (minute, _reported.Count + 1) : (minute, 1);
            return _reported.Count <= MaxPerMinute;
        }
    }
}
