using System.Diagnostics;
using SkiaSharp;
using Vantorial.Engine;

namespace Vantorial.Desktop;

/// <summary>Runs a scene without a window, with simulated time, and saves screenshots.</summary>
internal sealed class Rehearsal(Options options, Action<World>? equip = null)
{
    private const double Frame = 1 / 60d;

    /// <summary>The total time to wait for background loading, so that screenshots don't depend on timing.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    public int Run()
    {
        var time = new ManualTime();
        using var stage = new Stage(time, options, equip);
        // Use a fixed seed, so that the same command always produces the same picture.
        stage.World.Random = new Random(1);
        var gestures = new Gestures(stage.World, options.Gestures);
        var workers = stage.World.Service<Workers>();
        var waited = new Stopwatch();
        using var surface = SKSurface.Create(new SKImageInfo(stage.World.Screen.Width, stage.World.Screen.Height));
        for (var frame = 1; frame <= options.LastFrame && !stage.HasFailed; frame++)
        {
            gestures.Play(frame);
            time.Advance(Frame);
            stage.World.Step();
            var isKept = options.Every > 0 && frame % options.Every == 0;
            // Render only the frames that are needed.
            if (frame == 1 || frame == options.LastFrame || isKept)
            {
                surface.Canvas.Clear(SKColors.Black);
                stage.World.Renderer.Draw(surface.Canvas);
            }
            if (isKept && options.Picture is { } name) Save(surface, Path.ChangeExtension(name, $"{frame:0000}.png"));
            stage.World.EndFrame();
            waited.Start();
            while (workers.AreBusy && waited.Elapsed < Patience) Thread.Sleep(1);
            waited.Stop();
        }
        if (options.Picture is { } file) Save(surface, file);
        return stage.HasFailed ? 1 : 0;
    }

    internal static void Save(SKSurface surface, string file)
    {
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        using var output = File.Create(file);
        png.SaveTo(output);
    }
}
