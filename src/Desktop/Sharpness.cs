using SkiaSharp;

namespace Vantorial.Desktop;

internal static class Sharpness
{
    public static SKImageInfo Smaller(this SKImageInfo info, float sharpness) =>
        info.WithSize(Math.Max(1, (int)(info.Width * sharpness)), Math.Max(1, (int)(info.Height * sharpness)));
}
