using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Vantorial.Desktop;

/// <summary>
/// Renders on the CPU if there is no graphics processor. The drawing commands are recorded first, then rendered in
/// horizontal bands on all cores.
/// </summary>
internal sealed unsafe class CpuTarget(SDL_Window* window) : IPainterTarget
{
    /// <summary>More bands than cores balance the load.</summary>
    private static readonly int Bands = 2 * Environment.ProcessorCount;

    private readonly SKPictureRecorder _recorder = new();
    private SKSurface? _surface;
    private SKImageInfo _info;

    public string Graphics => "software";
    public GRContext? Gpu => null;

    public SKCanvas Begin(float sharpness)
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        var info = new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul).Smaller(sharpness);
        if (_surface is null || _info != info)
        {
            _surface?.Dispose();
            _info = info;
            _surface = SKSurface.Create(_info);
        }
        return _recorder.BeginRecording(_info.Rect);
    }

    public void End()
    {
        using var picture = _recorder.EndRecording();
        using var pixels = _surface!.PeekPixels();
        Paint(picture, pixels);
        var from = SDL_CreateSurfaceFrom(_info.Width, _info.Height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888, pixels.GetPixels(), pixels.RowBytes);
        SDL_BlitSurfaceScaled(from, null, SDL_GetWindowSurface(window), null, SDL_ScaleMode.SDL_SCALEMODE_LINEAR);
        SDL_DestroySurface(from);
        SDL_UpdateWindowSurface(window);
    }

    private void Paint(SKPicture picture, SKPixmap pixels)
    {
        var height = (_info.Height + Bands - 1) / Bands;
        Parallel.For(0, Bands, band =>
        {
            var top = band * height;
            if (top >= _info.Height) return;
            var info = _info.WithSize(_info.Width, Math.Min(height, _info.Height - top));
            using var part = SKSurface.Create(info, pixels.GetPixels() + top * pixels.RowBytes, pixels.RowBytes);
            part.Canvas.Translate(0, -top);
            part.Canvas.DrawPicture(picture);
        });
    }

    public void Save(string file) => HeadlessRun.Save(_surface!, file);

    public void Dispose()
    {
        _recorder.Dispose();
        _surface?.Dispose();
    }
}
