using SkiaSharp;

namespace Vantorial.Engine.Tests.Drawing;

public class DriverWarmUpTests
{
    [Fact]
    public void The_warm_up_ends_and_leaves_nothing_on_the_window()
    {
        using var window = SKSurface.Create(new SKImageInfo(80, 80));
        using var warmUp = new DriverWarmUp(new(
        [
            new Effect("invert", "half4 main(half4 color) { return half4(color.a - color.rgb, color.a); }"),
            new Effect("mirror", "uniform shader picture; half4 main(float2 at) { return picture.eval(1 - at); }"),
        ]));
        window.Canvas.Clear(SKColors.Black);
        for (var frame = 0; !warmUp.HasEnded; frame++)
        {
            Assert.True(frame < 1000);
            warmUp.DrawNext(window.Canvas);
        }

        Assert.True(window.Canvas.TotalMatrix.IsIdentity);
        using var pixels = window.PeekPixels();
        Assert.All(pixels.GetPixelSpan<uint>().ToArray(), static pixel => Assert.Equal((uint)SKColors.Black, pixel));
    }
}
