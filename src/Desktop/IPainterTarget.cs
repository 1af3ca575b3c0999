using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Vantorial.Desktop;

/// <summary>What the window's picture is painted on.</summary>
internal interface IPainterTarget : IDisposable
{
    /// <summary>Who paints, in its own words.</summary>
    string Graphics { get; }

    /// <summary>The graphics processor that paints, if one does.</summary>
    GRContext? Gpu { get; }

    /// <summary>The canvas for the next picture, as large as the window is by now.</summary>
    /// <param name="sharpness">Less than 1 for a smaller canvas, which is stretched over the window.</param>
    SKCanvas Begin(float sharpness);

    /// <summary>Shows the picture.</summary>
    void End();

    void Save(string file);
}

/// <summary>Paints on the graphics processor.</summary>
internal sealed unsafe class GlTarget : IPainterTarget
{
    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _gl;
    private readonly GRContext _context;
    private SKSurface? _surface;
    private SKSurface? _smaller;
    private (int Width, int Height) _size;
    private float _sharpness;

    public string Graphics { get; }
    public GRContext? Gpu => _context;

    private GlTarget(SDL_Window* window, SDL_GLContextState* gl, GRContext context)
    {
        _window = window;
        _gl = gl;
        _context = context;
        const uint renderer = 0x1F01;
        var getString = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString");
        Graphics = Marshal.PtrToStringUTF8(getString(renderer)) ?? "OpenGL";
    }

    public static bool TryCreate(SDL_Window* window, [NotNullWhen(true)] out GlTarget? target)
    {
        target = null;
        var gl = SDL_GL_CreateContext(window);
        if (gl is null) return false;
        using var loader = GRGlInterface.Create();
        if (loader is null || GRContext.CreateGl(loader) is not { } context)
        {
            SDL_GL_DestroyContext(gl);
            return false;
        }
        SDL_GL_SetSwapInterval(1);
        target = new(window, gl, context);
        return true;
    }

    public SKCanvas Begin(float sharpness)
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        if (_surface is null || _size != (width, height) || _sharpness != sharpness)
        {
            (_size, _sharpness) = ((width, height), sharpness);
            _surface?.Dispose();
            _surface = MakeSurface();
            _smaller?.Dispose();
            _smaller = sharpness < 1 ? SKSurface.Create(_context, true, new SKImageInfo(width, height).Smaller(sharpness)) : null;
        }
        return (_smaller ?? _surface).Canvas;
    }

    private SKSurface MakeSurface()
    {
        const uint rgba8 = 0x8058;
        using var window = new GRBackendRenderTarget(_size.Width, _size.Height, 0, 8, new GRGlFramebufferInfo(0, rgba8));
        return SKSurface.Create(_context, window, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888)
            ?? throw new PlatformException("the graphics processor gives no surface for the window");
    }

    public void End()
    {
        if (_smaller is not null)
        {
            using var painted = _smaller.Snapshot();
            _surface!.Canvas.DrawImage(painted, new SKRect(0, 0, _size.Width, _size.Height), new SKSamplingOptions(SKFilterMode.Linear));
        }
        _context.Flush();
        SDL_GL_SwapWindow(_window);
    }

    public void Save(string file) => Rehearsal.Save(_surface!, file);

    public void Dispose()
    {
        _smaller?.Dispose();
        _surface?.Dispose();
        _context.Dispose();
        SDL_GL_DestroyContext(_gl);
    }
}

/// <summary>
/// Paints in memory and copies it to the window, where there is no graphics processor to talk to. The picture is noted
/// down first: then all processors paint it together, a band each.
/// </summary>
internal sealed unsafe class CpuTarget(SDL_Window* window) : IPainterTarget
{
    /// <summary>More than there are processors, so that those with the quiet bands help with the busy ones.</summary>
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

    public void Save(string file) => Rehearsal.Save(_surface!, file);

    public void Dispose()
    {
        _recorder.Dispose();
        _surface?.Dispose();
    }
}

internal static class Sharpness
{
    public static SKImageInfo Smaller(this SKImageInfo info, float sharpness) =>
        info.WithSize(Math.Max(1, (int)(info.Width * sharpness)), Math.Max(1, (int)(info.Height * sharpness)));
}
