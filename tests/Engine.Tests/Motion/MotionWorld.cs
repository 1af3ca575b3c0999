namespace Vantorial.Engine.Tests.Motion;

/// <summary>A world that tests advance by seconds, in frames of 1/60 s.</summary>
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

    /// <summary>Returns the number of bytes allocated per frame, averaged over many frames.</summary>
    public long Allocated(int frames = 120)
    {
        Run(0.5);
        return Allocations.Of(() =>
        {
            for (var i = 0; i < frames; i++) Frame();
        });
    }

    public void Dispose() => World.Dispose();
}
