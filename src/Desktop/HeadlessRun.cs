using SkiaSharp;
using Vantorial.Engine;

namespace Vantorial.Desktop;

/// <summary>Runs a scene without a window, with simulated time, and saves screenshots.</summary>
internal sealed class HeadlessRun(Options options, Action<World>? addServices = null)
{
    private const double Frame = 1 / 60d;

    /// <summary>
    /// How long a frame waits for background work, so that pictures don't depend on the machine's speed. Work that takes longer is an error.
    /// </summary>
    public TimeSpan WaitLimit { get; init; } = TimeSpan.FromMinutes(1);

    public int Run()
    {
        var time = new ManualTime();
        using var host = new GameHost(time, options, addServices);
        host.LoadFirstScene();
        // Use a fixed seed, so that the same command always produces the same picture.
        host.World.Random = new Random(1);
        var gestures = new Gestures(host.World, options.Gestures);
        var workers = host.World.Service<Workers>();
        using var surface = SKSurface.Create(new SKImageInfo(host.World.Screen.Width, host.World.Screen.Height));
        for (var frame = 1; frame <= options.LastFrame && !host.HasFailed; frame++)
        {
            gestures.Play(frame);
            time.Advance(Frame);
            host.World.Step();
            var isKept = options.Every > 0 && frame % options.Every == 0;
            // Render only the frames that are needed.
            if (frame == 1 || frame == options.LastFrame || isKept)
            {
                surface.Canvas.Clear(SKColors.Black);
                host.World.Renderer.Draw(surface.Canvas);
            }
            if (isKept && options.Picture is { } name) Save(surface, Path.ChangeExtension(name, $"{frame:0000}.png"));
            host.World.EndFrame();
            if (!SpinWait.SpinUntil(() => !workers.AreBusy, WaitLimit))
                host.World.Log.Error($"background work hasn't ended after {WaitLimit.TotalSeconds} s: the picture may be incomplete");
        }
        if (options.Picture is { } file) Save(surface, file);
        return host.HasFailed ? 1 : 0;
    }

    internal static void Save(SKSurface surface, string file)
    {
        using var image = surface.Snapshot();
        image.SavePng(file);
    }
}
