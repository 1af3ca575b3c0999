using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>A rendered picture.</summary>
/// <param name="Scale">Pixels per unit.</param>
/// <param name="HasClearEdges">Whether the edges are fully transparent, so that they can be drawn without antialiasing, which is faster.</param>
public readonly record struct Bitmap(SKImage Image, float Scale, bool HasClearEdges = false)
{
    /// <summary>Creates a bitmap and checks the pixels for <see cref="HasClearEdges"/>.</summary>
    internal static Bitmap Of(SKImage image, float scale)
    {
        using var pixels = image.PeekPixels();
        if (pixels is null || pixels.BytesPerPixel != sizeof(uint)) return new(image, scale);
        var colors = pixels.GetPixelSpan<uint>();
        var (width, height) = (image.Width, image.Height);
        var isClear = !colors[..width].ContainsAnyExcept(0u) && !colors[^width..].ContainsAnyExcept(0u);
        for (var y = 0; y < height && isClear; y++) isClear = colors[y * width] == 0 && colors[y * width + width - 1] == 0;
        return new(image, scale, isClear);
    }
}
