using System.Collections;
using System.Diagnostics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// Prepares pictures, so that the first frame that shows them isn't delayed. Drivers that render on the processor need new memory for
/// each, which takes up to 3 ms for a megabyte on virtual machines.
/// </summary>
public sealed class PicturePreparation
{
    /// <summary>The time in each frame for copying pictures to the graphics processor.</summary>
    private const double CopyingMilliseconds = 6;

    private readonly Renderer _renderer = World.Current.Renderer;
    private readonly Workers _workers = World.Current.Service<Workers>();

    /// <summary>The frame in which images were copied last, and the milliseconds that this took.</summary>
    private (long Frame, double Time) _copying;

    /// <summary>The milliseconds that a byte of the last new texture took.</summary>
    private double _timePerByte;

    /// <summary>Renders pictures on worker threads.</summary>
    public IEnumerator Render(IEnumerable<PictureUse> pictures)
    {
        var missing = pictures.Distinct().Where(static shown => !shown.Picture.IsRendered(shown.Resolution)).ToList();
        if (missing.Count > 0) yield return _workers.Run(() => Parallel.ForEach(missing, static shown => shown.Picture.At(shown.Resolution)));
    }

    /// <summary>Renders pictures and copies them to the graphics processor, a few in each frame.</summary>
    public IEnumerator Copy(IEnumerable<PictureUse> pictures)
    {
        var shown = pictures.Distinct().ToList();
        yield return Render(shown);
        if (_renderer.Gpu is null) yield break;
        var images = shown.Select(static one => (Bitmap: one.Picture.At(one.Resolution), one.Pixels))
            .Select(static one => (one.Bitmap.Image, one.Bitmap.Image.Info.BytesSize64, Painter.Shrinks(one.Bitmap, one.Pixels))).Distinct().ToList();
        foreach (var (image, size, isShrunk) in images)
        {
            while (!HasTimeFor(size)) yield return null;
            // The picture may have been unloaded in the meantime.
            if (image.Handle == 0) continue;
            var start = Stopwatch.GetTimestamp();
            Copy(image, isShrunk);
            var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            _copying.Time += time;
            // Images that have a texture already take no time.
            if (time > 1) _timePerByte = time / size;
        }
    }

    /// <summary>Whether an image of that many bytes can be copied in this frame. Each frame copies one at least.</summary>
    private bool HasTimeFor(long size)
    {
        if (_copying.Frame != _renderer.World.Clock.Frame) _copying = (_renderer.World.Clock.Frame, 0);
        return _copying.Time == 0 || _copying.Time + _timePerByte * size < CopyingMilliseconds;
    }

    /// <summary>
    /// Draws the image where nobody sees it. The drawing library creates its texture immediately, and drops the drawing itself with the next
    /// clear, so that the driver compiles no program for it.
    /// </summary>
    /// <param name="isShrunk">Whether it needs mipmaps.</param>
    private void Copy(SKImage image, bool isShrunk)
    {
        var target = _renderer.TakeTarget(1, 1);
        target.Begin().DrawImage(image, new SKRect(0, 0, 1, 1), isShrunk ? Painter.Shrunk : Painter.Smooth);
        target.Clear();
        _renderer.Release(target);
    }
}
