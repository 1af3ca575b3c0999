using SkiaSharp;

namespace Vantorial.Engine.Tests.Drawing;

public class ImageTests
{
    private static readonly Color Red = new(1, 0, 0), Green = new(0, 1, 0), Blue = new(0, 0, 1);

    [Fact]
    public void A_sliced_picture_keeps_the_width_of_its_borders()
    {
        using var testCanvas = new TestCanvas();
        using var surface = SKSurface.Create(new SKImageInfo(12, 12));
        surface.Canvas.Clear(SKColors.Red);
        surface.Canvas.DrawRect(4, 4, 4, 4, new SKPaint { Color = SKColors.Blue });
        testCanvas.Put<Image>(new(20, 20, 100, 50)).Picture = Picture.From(surface.Snapshot(), border: new(4, 4, 4, 4));
        testCanvas.Draw();
        Assert.Equal((Red, Blue, Blue, Red), (testCanvas[22, 40], testCanvas[26, 40], testCanvas[113, 40], testCanvas[118, 40]));
        Assert.Equal((Red, Blue, Red), (testCanvas[70, 22], testCanvas[70, 26], testCanvas[70, 68]));
    }

    [Fact]
    public void An_image_tints_its_picture()
    {
        using var testCanvas = new TestCanvas();
        var image = testCanvas.Put<Image>(new(0, 0, 20, 20));
        image.Picture = TestCanvas.Plain(4, 4, SKColors.White);
        image.Color = new(1, 0.5f, 0, 0.5f);
        var painted = testCanvas.Draw()[10, 10];
        Assert.Equal(0.5f, painted.A, 0.01f);
        Assert.Equal((1f, 0.5f, 0f), (painted.R, MathF.Round(painted.G, 1), painted.B));
    }

    [Fact]
    public void A_rotated_picture_can_be_much_larger_than_the_screen()
    {
        using var testCanvas = new TestCanvas();
        var image = testCanvas.Put<Image>(new(-340, -440, 1000, 1000));
        image.Picture = TestCanvas.Plain(10, 10, SKColors.Red, lowerHalf: SKColors.Lime);
        image.Transform.Turn = 90;
        testCanvas.Draw();
        Assert.Equal((Green, Red), (testCanvas[300, 10], testCanvas[20, 190]));
    }

    [Fact]
    public void A_rotated_picture_does_not_repeat_at_its_edges()
    {
        using var testCanvas = new TestCanvas();
        var image = testCanvas.Put<Image>(new(40, 20, 240, 160));
        image.Picture = TestCanvas.Plain(10, 10, SKColors.Transparent, lowerHalf: SKColors.Lime);
        for (var turn = 0.1f; turn < 3; turn += 0.1f)
        {
            image.Transform.Turn = turn;
            testCanvas.Draw();
            for (var y = 120; y < 200; y++) Assert.Equal((turn, y, 0), (turn, y, testCanvas[160, y].A));
        }
    }

    [Fact]
    public void Pictures_are_upright_in_all_modes()
    {
        using var testCanvas = new TestCanvas();
        testCanvas.Put<Image>(new(0, 0, 20, 20)).Picture = TestCanvas.Plain(4, 10, SKColors.Red, lowerHalf: SKColors.Lime);
        var tiled = testCanvas.Put<Image>(new(40, 0, 20, 25));
        (tiled.Picture, tiled.Mode) = (TestCanvas.Plain(10, 10, SKColors.Red, lowerHalf: SKColors.Lime), ImageMode.Tiled);
        testCanvas.Draw();
        Assert.Equal((Green, Red), (testCanvas[10, 5], testCanvas[10, 15]));
        Assert.Equal((Green, Red, Green, Red, Green), (testCanvas[50, 2], testCanvas[50, 7], testCanvas[50, 12], testCanvas[50, 17], testCanvas[50, 22]));
    }

    [Theory]
    [InlineData(FillMode.FromLeft, 0.25f, "lower left, upper left")]
    [InlineData(FillMode.FromTop, 0.5f, "upper left, upper right")]
    [InlineData(FillMode.Clockwise, 0.25f, "upper right")]
    [InlineData(FillMode.CounterClockwise, 0.5f, "lower left, upper left")]
    [InlineData(FillMode.Clockwise, 0, "")]
    [InlineData(FillMode.All, 0, "lower left, lower right, upper left, upper right")]
    public void A_filled_image_shows_a_part_of_its_picture(FillMode mode, float amount, string visibleCorners)
    {
        using var testCanvas = new TestCanvas();
        var image = testCanvas.Put<Image>(new(0, 0, 40, 40));
        (image.Picture, image.FillMode, image.FillAmount) = (TestCanvas.Plain(4, 4, SKColors.Red), mode, amount);
        testCanvas.Draw();
        var corners = new[] { ("lower left", 5, 5), ("lower right", 35, 5), ("upper left", 5, 35), ("upper right", 35, 35) };
        Assert.Equal(visibleCorners,
            string.Join(", ", corners.Where(corner => testCanvas[corner.Item2, corner.Item3].A > 0.5f).Select(corner => corner.Item1)));
    }

    [Fact]
    public void A_drawable_that_throws_does_not_affect_others()
    {
        using var testCanvas = new TestCanvas();
        Exception? failure = null;
        testCanvas.World.Failed = (error, _) => failure = error;
        testCanvas.Put<Broken>(new(0, 0, 20, 20));
        testCanvas.Put<Image>(new(40, 0, 20, 20)).Color = Red;
        Assert.Equal(Red, testCanvas.Draw()[50, 10]);
        Assert.IsType<InvalidOperationException>(failure);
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
