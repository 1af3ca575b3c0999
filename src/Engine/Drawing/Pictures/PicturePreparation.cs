using System.Collections;
using System.Diagnostics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// Renders pictures on worker threads and copies them to the graphics processor, so that the first frame that shows them isn't
/// delayed. Drivers that render on the processor need as much new memory as the pictures have pixels.
/// </summary>
public static class PicturePreparation
{
    /// <summary>The time in each frame for copying pictures to the graphics processor.</summary>
    private const double CopyingMilliseconds = 8;

    private const int MemoryBlock = 1 << 20, MaxBlocks = 48;

    /// <summary>For what else the first frame needs, such as layers for faded groups.</summary>
    private const int MoreBlocks = 8;

    /// <param name="pictures">The pictures and the numbers of pixels per unit. Those that are rendered already cost nothing.</param>
    public static IEnumerator Run(World world, IEnumerable<(Picture Picture, float Scale)> pictures)
    {
        var (renderer, workers) = (world.Renderer, world.Service<Workers>());
        var missing = pictures.Distinct().Where(static shown => !shown.Picture.IsRendered(shown.Scale)).ToList();
        if (missing.Count == 0) yield break;
        var rendering = workers.Run(() => missing.AsParallel().Select(static shown => shown.Picture.At(shown.Scale).Image).ToList());
        while (!rendering.Done) yield return null;
        if (renderer.Gpu is null) yield break;
        var images = rendering.Result;
        var reserving = ReserveMemory(workers, images.Sum(static image => image.Info.BytesSize64));
        while (!reserving.Done) yield return null;
        var frameStart = Stopwatch.GetTimestamp();
        foreach (var image in images)
        {
            Copy(image, renderer);
            if (Stopwatch.GetElapsedTime(frameStart).TotalMilliseconds < CopyingMilliseconds) continue;
            yield return null;
            frameStart = Stopwatch.GetTimestamp();
        }
    }

    /// <summary>
    /// Lets the C library reserve memory for the next allocations of this thread. The system provides memory when it is first written,
    /// which takes up to 4 ms for a megabyte on virtual machines, so a worker thread does that.
    /// </summary>
    private static unsafe Work<bool> ReserveMemory(Workers workers, long size)
    {
        // Allocated here, since threads have different heaps.
        var blocks = new nint[Math.Min(size / MemoryBlock + MoreBlocks, MaxBlocks)];
        for (var i = 0; i < blocks.Length; i++) blocks[i] = (nint)NativeMemory.Alloc(MemoryBlock);
        return workers.Run(() =>
        {
            foreach (var block in blocks) NativeMemory.Clear((void*)block, MemoryBlock);
            foreach (var block in blocks) NativeMemory.Free((void*)block);
        });
    }

    /// <summary>Draws the image where nobody sees it. The drawing library then keeps a texture of it.</summary>
    private static void Copy(SKImage image, Renderer renderer)
    {
        var target = renderer.TakeTarget(1, 1);
        target.Begin().DrawImage(image, new SKRect(0, 0, 1, 1), new SKSamplingOptions(SKFilterMode.Linear));
        renderer.Release(target);
    }
}
