using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine.Tests.Drawing;

/// <summary>A world with a small window whose pixels can be read. One pixel is one unit.</summary>
internal sealed class TestCanvas : IDisposable
{
    private readonly SKBitmap _pixels;

    public ManualTime Time { get; } = new();
    public World World { get; }
    public SKCanvas Skia { get; }

    /// <summary>A page in the size of the window.</summary>
    public SceneObject Page { get; }

    public TestCanvas(int height = 200, int scale = 1)
    {
        World = new World(Time);
        (World.Screen.Width, World.Screen.Height) = ((int)Screen.CanvasWidth * scale, height * scale);
        _pixels = new SKBitmap(World.Screen.Width, World.Screen.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        Skia = new SKCanvas(_pixels);
        Page = new SceneObject("Page", layout: true);
        Page.Add<Canvas>();
        World.Step();
    }

    /// <summary>Creates a component in a rectangle on the page, given from the lower left.</summary>
    public T Put<T>(Box box, SceneObject? below = null) where T : Component, new() => Place(new SceneObject(typeof(T).Name, below ?? Page), box).Add<T>();

    public static SceneObject Place(SceneObject sceneObject, Box box)
    {
        sceneObject.Rect.AnchorMin = sceneObject.Rect.AnchorMax = Vector2.Zero;
        sceneObject.Rect.SizeDelta = box.Size;
        sceneObject.Rect.AnchoredPosition = box.Center;
        return sceneObject;
    }

    public TestCanvas Draw()
    {
        World.Step();
        Skia.Clear();
        World.Renderer.Draw(Skia);
        World.EndFrame();
        return this;
    }

    /// <summary>Returns the colour of a pixel, Y up.</summary>
    public Color this[int x, int y]
    {
        get
        {
            var pixel = _pixels.GetPixel(x, _pixels.Height - 1 - y);
            return new(pixel.Red / 255f, pixel.Green / 255f, pixel.Blue / 255f, pixel.Alpha / 255f);
        }
    }

    public static Picture Plain(int width, int height, SKColor color, SKColor? lowerHalf = null)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.Clear(color);
        if (lowerHalf is { } other) surface.Canvas.DrawRect(0, height / 2f, width, height, new SKPaint { Color = other, BlendMode = SKBlendMode.Src });
        return Picture.From(surface.Snapshot());
    }

    public void Dispose()
    {
        World.Dispose();
        Skia.Dispose();
        _pixels.Dispose();
    }
}
