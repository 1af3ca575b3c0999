namespace Vantorial.Engine.Tests.Motion;

/// <summary>A world that a test moves on by seconds, in frames of a sixtieth.</summary>
internal sealed class MotionWorld : IDisposable
{
    private readonly ManualTime _time = new();

    public World World { get; }
    public List<string> Complaints { get; } = [];

    public MotionWorld()
    {
        World = new World(_time);
        World.Log.Written += (level, text) => { if (level != LogLevel.Info) Complaints.Add(text); };
    }

    public SceneObject Object(string name = "it", SceneObject? parent = null, bool? layout = null) => new(name, parent, layout);

    public void Frame(double seconds = 1 / 60d)
    {
        _time.Advance(seconds);
        World.Step();
        World.EndFrame();
    }

    public void Run(double seconds)
    {
        for (var frames = Math.Round(seconds * 60); frames > 0; frames--) Frame();
    }

    /// <summary>Bytes that a steady frame takes from the heap, over many of them.</summary>
    public long Allocated(int frames = 120)
    {
        Run(0.5);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < frames; i++) Frame();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    public void Dispose() => World.Dispose();
}
