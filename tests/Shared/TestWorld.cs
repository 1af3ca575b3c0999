using System.Runtime.CompilerServices;
using Vantorial.Engine;
using Vantorial.Tests;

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

    /// <summary>Runs frames until a condition holds that depends on other threads, such as those that load assets.</summary>
    protected void Until(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (var end = DateTime.UtcNow + TestMachine.Patience; !condition(); Thread.Sleep(1))
        {
            if (DateTime.UtcNow > end) throw new TimeoutException($"waited in vain: {what}");
            Frames();
        }
    }

    public virtual void Dispose() => World.Dispose();
}
