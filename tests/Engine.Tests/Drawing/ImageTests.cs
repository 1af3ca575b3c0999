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

    [Theory]
    [InlineData(FillMode.FromLeft, 0.25f, "lower left, upper left")]
    [InlineData(FillMode.FromTop, 0.5f, "upper left, upper right")]
    [InlineData(FillMode.Clockwise, 0.25f, "upper right")]
    [InlineData(FillMode.CounterClockwise, 0.5f, "lower left, upper left")]
    [InlineData(FillMode.Clockwise, 0, "")]
    [InlineData(FillMode.All, 0, "lower left, lower right, upper left, upper right")]
    public void A_filled_image_shows_a_part_of_its_picture(FillMode mode, float amount, string seen)
    {
        using var easel = new Easel();
        var image = easel.Put<Image>(new(0, 0, 40, 40));
        (image.Picture, image.FillMode, image.FillAmount) = (Easel.Plain(4, 4, SKColors.Red), mode, amount);
        easel.Draw();
        var corners = new[] { ("lower left", 5, 5), ("lower right", 35, 5), ("upper left", 5, 35), ("upper right", 35, 35) };
        Assert.Equal(seen, string.Join(", ", corners.Where(corner => easel[corner.Item2, corner.Item3].A > 0.5f).Select(corner => corner.Item1)));
    }

    [Fact]
    public void An_image_that_fails_to_paint_spoils_nothing_but_itself()
    {
        using var easel = new Easel();
        Exception? told = null;
        easel.World.Failed = (error, _) => told = error;
        easel.Put<Broken>(new(0, 0, 20, 20));
        easel.Put<Image>(new(40, 0, 20, 20)).Color = Red;
        Assert.Equal(Red, easel.Draw()[50, 10]);
        Assert.IsType<InvalidOperationException>(told);
    }

    private sealed class Broken : Drawable
    {
        public override Box Bounds => Rect.Box;

        protected internal override void Draw(Painter painter)
        {
            painter.Skia.Save();
            painter.Skia.ClipRect(default);
            throw new InvalidOperationException();
        }
    }
}
