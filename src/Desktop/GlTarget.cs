using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Vantorial.Desktop;

/// <summary>Renders on the graphics processor.</summary>
internal sealed unsafe class GlTarget : IPainterTarget
{
    /// <summary>
    /// The maximum memory for textures, as a multiple of the window's pixels. A screen needs 4 to 12. Pictures that were not drawn for a while are
    /// uploaded again when they are needed.
    /// </summary>
    private const int CachedWindows = 28;

    /// <summary>More programs than the game uses. The drawing library would drop some, and compile them again when they are needed.</summary>
    private const int CachedPrograms = 2048;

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
        // The library itself finds the functions of GLX contexts only. GLX in turn returns stubs for EGL functions, which crash when called.
        using var loader = GRGlInterface.Create() ?? GRGlInterface.CreateOpenGl(static name => SDL_GL_GetProcAddress(name));
        if (loader is null || GRContext.CreateGl(loader, new() { RuntimeProgramCacheSize = CachedPrograms }) is not { } context)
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
            _context.SetResourceCacheLimit((long)CachedWindows * width * height * SKColorType.Rgba8888.GetBytesPerPixel());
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
            ?? throw new PlatformException("the graphics processor can't create a surface for the window");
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

    public void Save(string file) => HeadlessRun.Save(_surface!, file);

    public void Dispose()
    {
        _smaller?.Dispose();
        _surface?.Dispose();
        _context.Dispose();
        SDL_GL_DestroyContext(_gl);
    }
}
