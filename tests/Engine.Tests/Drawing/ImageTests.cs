using SkiaSharp;

namespace Vantorial.Engine.Tests.Drawing;

public class ImageTests
{
    private static readonly Color Red = new(1, 0, 0), Green = new(0, 1, 0), Blue = new(0, 0, 1);

    [Fact]
    public void A_stretched_frame_keeps_the_width_of_its_margins()
    {
        using var easel = new Easel();
        using var surface = SKSurface.Create(new SKImageInfo(12, 12));
        surface.Canvas.Clear(SKColors.Red);
        surface.Canvas.DrawRect(4, 4, 4, 4, new SKPaint { Color = SKColors.Blue });
        easel.Put<Image>(new(20, 20, 100, 50)).Picture = Picture.From(surface.Snapshot(), border: new(4, 4, 4, 4));
        easel.Draw();
        Assert.Equal((Red, Blue, Blue, Red), (easel[22, 40], easel[26, 40], easel[113, 40], easel[118, 40]));
        Assert.Equal((Red, Blue, Red), (easel[70, 22], easel[70, 26], easel[70, 68]));
    }

    [Fact]
    public void Colour_and_opacity_of_an_image_apply_to_its_picture()
    {
        using var easel = new Easel();
        var image = easel.Put<Image>(new(0, 0, 20, 20));
        image.Picture = Easel.Plain(4, 4, SKColors.White);
        image.Color = new(1, 0.5f, 0, 0.5f);
        var painted = easel.Draw()[10, 10];
        Assert.Equal(0.5f, painted.A, 0.01f);
        Assert.Equal((1f, 0.5f, 0f), (painted.R, MathF.Round(painted.G, 1), painted.B));
    }

    [Fact]
    public void Pictures_stand_upright_whole_or_repeated()
    {
        using var easel = new Easel();
        easel.Put<Image>(new(0, 0, 20, 20)).Picture = Easel.Plain(4, 10, SKColors.Red, lowerHalf: SKColors.Lime);
        var tiled = easel.Put<Image>(new(40, 0, 20, 25));
        (tiled.Picture, tiled.Mode) = (Easel.Plain(10, 10, SKColors.Red, lowerHalf: SKColors.Lime), ImageMode.Tiled);
        easel.Draw();
        Assert.Equal((Green, Red), (easel[10, 5], easel[10, 15]));
        Assert.Equal((Green, Red, Green, Red, Green), (easel[50, 2], easel[50, 7], easel[50, 12], easel[50, 17], easel[50, 22]));
    }
}
