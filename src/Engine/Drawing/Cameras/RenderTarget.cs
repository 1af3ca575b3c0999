using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>An offscreen render target, whose content can be shown as a picture.</summary>
public sealed class RenderTarget : IDisposable
{
    private readonly SKSurface _surface;
    private SKImage? _painted;

    public int Width { get; }
    public int Height { get; }

    /// <summary>Always shows the latest content. One pixel is one unit.</summary>
    public Picture Picture { get; }

    internal RenderTarget(GRContext? gpu, int width, int height)
    {
        (Width, Height) = (width, height);
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        _surface = (gpu is null ? SKSurface.Create(info) : SKSurface.Create(gpu, true, info))
            ?? throw new InvalidOperationException($"there is no memory for {width} x {height} pixels");
        Picture = new Picture(new Painted(this));
    }

    /// <summary>Returns the canvas. The previous content is kept.</summary>
    public SKCanvas Begin()
    {
        _painted?.Dispose();
        _painted = null;
        return _surface.Canvas;
    }

    public void Clear(Color color = default) => Begin().Clear(color.ToSkia());

    /// <summary>Returns a snapshot of the content, which later drawing doesn't change.</summary>
    public SKImage Snapshot() => _surface.Snapshot();

    public void Dispose()
    {
        _painted?.Dispose();
        _surface.Dispose();
    }

    private sealed class Painted(RenderTarget target) : PictureSource
    {
        public override Vector2 Size => new(target.Width, target.Height);
        public override bool IsScalable => false;
        public override Bitmap Paint(float pixelsPerUnit) => new(target._painted ??= target._surface.Snapshot(), 1);
    }
}
