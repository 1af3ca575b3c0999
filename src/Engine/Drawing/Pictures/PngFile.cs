using SkiaSharp;

namespace Vantorial.Engine;

public static class PngFile
{
    public static void SavePng(this SKImage image, string file)
    {
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        using var output = File.Create(file);
        png.SaveTo(output);
    }
}
