using System.Globalization;
using System.Text;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Logs the time at which each step of a long operation was reached. <see cref="Instance"/> is never null: without a
/// running sequence it does nothing.
/// </summary>
public class SequenceProfiler : IDisposable
{
    private const int LinesPerEntry = 8;

    private readonly string _name;
    private readonly double _began = World.Current.Clock.RealTime;
    private readonly long _startTime;
    private readonly List<Event> _events = [];
    private readonly List<SequenceProfiler> _subSequences = [];
    private bool _running = true;

    public static SequenceProfiler Instance => World.Current.Service<Running>().Profiler;

    private SequenceProfiler(string name, long startTime)
    {
        (_name, _startTime) = (name, startTime);
        _events.Add(new($"{name} -> Start", startTime));
    }

    /// <summary>Ends the current sequence and starts another one.</summary>
    public static void Start(string name)
    {
        Stop();
        World.Current.Service<Running>().Profiler = new SequenceProfiler(name, 0);
    }

    public static void Stop()
    {
        Instance.Dispose();
        Instance.Display();
        World.Current.Service<Running>().Profiler = new NullSequenceProfiler();
    }

    public virtual void NewEvent(string name) => _events.Add(new($"{_name} -> {name}", Now));

    /// <summary>
    /// Starts a nested sequence. It must end before this one; its events are logged among those of this one.
    /// </summary>
    public virtual SequenceProfiler NewSubSequence(string name)
    {
        var sequence = new SequenceProfiler($"{_name} -> {name}", Now);
        _subSequences.Add(sequence);
        return sequence;
    }

    public virtual void Dispose()
    {
        if (!_running) return;
        _running = false;
        var end = Now;
        foreach (var sequence in _subSequences)
        {
            if (sequence._running) World.Current.Log.Warning("Sequence Profiler subsequence still running, ignoring");
            else _events.AddRange(sequence._events);
        }
        _events.Sort(static (a, b) => a.Time.CompareTo(b.Time));
        _events.Add(new(string.Create(CultureInfo.CurrentCulture, $"{_name} -> End ({end - _startTime:N1}ms)"), end));
        GC.SuppressFinalize(this);
    }

    public virtual void Display()
    {
        foreach (var some in _events.Chunk(LinesPerEntry))
        {
            var lines = new StringBuilder();
            foreach (var (name, time) in some) lines.Append(CultureInfo.CurrentCulture, $"{time:N0}ms: {name}\n");
            World.Current.Log.Warning(lines.ToString());
        }
    }

    /// <summary>Milliseconds since the outermost sequence began.</summary>
    private long Now => _startTime + (long)Math.Round((World.Current.Clock.RealTime - _began) * 1000);

    private readonly record struct Event(string Name, long Time);

    private sealed class Running
    {
        public SequenceProfiler Profiler { get; set; } = new NullSequenceProfiler();
    }

    private sealed class NullSequenceProfiler() : SequenceProfiler("Null Sequence", 0)
    {
        public override void NewEvent(string name) { }
        public override SequenceProfiler NewSubSequence(string name) => this;
        public override void Dispose() { }
        public override void Display() { }
    }
}
