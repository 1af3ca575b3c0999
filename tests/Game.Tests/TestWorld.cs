using Vantorial.Engine;

namespace QV.Tests;

/// <summary>A world with a clock that the test advances.</summary>
public abstract class TestWorld : IDisposable
{
    private readonly ManualTime _time = new();

    protected World World { get; }

    /// <summary>For tests of whole screens.</summary>
    protected Driver Driver { get; }

    protected TestWorld()
    {
        World = new World(_time) { Random = new Random(1) };
        Driver = new(World, seconds => Frames(1, seconds));
        GameParts.AddTo(World);
        GalleryParts.AddTo(World);
        World.Log.Written += (level, text) => Lines.Add($"{level}: {text}");
    }

    /// <summary>The logged lines, in the form "Warning: text".</summary>
    protected List<string> Lines { get; } = [];

    protected void Frames(int count = 1, double seconds = 1 / 64d)
    {
        for (var i = 0; i < count; i++)
        {
            _time.Advance(seconds);
            World.Step();
            World.EndFrame();
        }
    }

    public virtual void Dispose() => World.Dispose();
}
