using SkiaSharp;

namespace Vantorial.Engine.Tests.Drawing;

public class ShapeTests
{
    private static readonly Color Red = new(1, 0, 0), Blue = new(0, 0, 1);

    [Fact]
    public void A_mesh_shows_vertex_colours_or_a_texture()
    {
        using var testCanvas = new TestCanvas();
        var colored = testCanvas.Put<Mesh>(new(0, 0, 40, 40));
        (colored.Vertices, colored.Colors) = ([new(-20, -20), new(-20, 20), new(20, -20)], [Red, Red, Red]);
        var pictured = testCanvas.Put<Mesh>(new(60, 0, 40, 40));
        pictured.Picture = TestCanvas.Plain(8, 8, SKColors.Red, lowerHalf: SKColors.Blue);
        pictured.Vertices = [new(-20, -20), new(-20, 20), new(20, 20), new(20, -20)];
        (pictured.Uv, pictured.Triangles) = ([new(0, 0), new(0, 1), new(1, 1), new(1, 0)], [0, 1, 2, 0, 2, 3]);
        testCanvas.Draw();
        Assert.Equal((Red, 0f), (testCanvas[5, 5], testCanvas[35, 35].A));
        Assert.Equal((Red, Blue), (testCanvas[80, 30], testCanvas[80, 10]));
    }

    [Fact]
    public void A_mesh_can_have_depth()
    {
        using var testCanvas = new TestCanvas();
        var scene = testCanvas.World.AddScene("world");
        new SceneObject("camera", scene.Root, layout: false).Add(new Camera { FieldOfView = 90, Far = 1000 });
        // The floor of a room, from below the viewer into the distance. It gets narrower, and the part behind the
        // viewer is cut off.
        var floor = new SceneObject("floor", scene.Root, layout: false).Add<Mesh>();
        floor.Color = Red;
        floor.Vertices = [new(-50, -50), new(50, -50), new(-50, -50), new(50, -50), new(-50, -50), new(50, -50)];
        floor.Depths = [-50, -50, 50, 50, 500, 500];
        floor.Triangles = [0, 1, 2, 2, 1, 3, 2, 3, 4, 4, 3, 5];
        testCanvas.Draw();
        // The visible floor starts at a distance of 50 at the lower edge, and ends at 500, 10 pixels below the centre.
        Assert.Equal((Red, Red), (testCanvas[160, 5], testCanvas[160, 85]));
        Assert.Equal((Red, 0f), (testCanvas[75, 5], testCanvas[75, 50].A));
        Assert.Equal(0f, testCanvas[160, 95].A);
    }

    [Fact]
    public void A_trail_follows_the_path_of_its_object_and_fades()
    {
        using var testCanvas = new TestCanvas();
        var trail = testCanvas.Put<Trail>(new(10, 50, 1, 1));
        (trail.Duration, trail.StartWidth, trail.EndWidth) = (1, 10, 10);
        for (var x = 10; x <= 200; x += 10)
        {
            trail.Rect.AnchoredPosition = new(x, 50);
            testCanvas.Time.Advance(1 / 60d);
            testCanvas.Draw();
        }
        Assert.True(testCanvas[190, 50].A > testCanvas[30, 50].A && testCanvas[30, 50].A > 0.5f);
        Assert.Equal((0f, 0f), (testCanvas[100, 60].A, testCanvas[210, 50].A));
        for (var i = 0; i < 70; i++)
        {
            testCanvas.Time.Advance(1 / 60d);
            testCanvas.Draw();
        }
        Assert.Equal(0, testCanvas[100, 50].A);
    }

    [Fact]
    public void A_trail_starts_at_the_position_set_by_the_layout()
    {
        using var testCanvas = new TestCanvas();
        var row = testCanvas.Put<HorizontalGroup>(new(0, 0, 300, 20)).Object;
        new SceneObject("before", row).Add(new LayoutElement { PreferredWidth = 200 });
        var trail = new SceneObject("trail", row).Add<Trail>();
        for (var i = 0; i < 3; i++) testCanvas.Draw();
        Assert.True(trail.Rect.LocalPosition.X > 40);
        Assert.InRange(trail.Bounds.Width, 1, 2 * trail.StartWidth);
    }

    [Fact]
    public void Sprites_have_individual_position_rotation_size_and_colour()
    {
        using var testCanvas = new TestCanvas();
        testCanvas.Put<Sparks>(new(50, 50, 1, 1));
        testCanvas.Draw();
        Assert.Equal((Red, Blue), (testCanvas[50, 55], testCanvas[50, 45]));               // upright: red on top
        Assert.Equal((Red, Blue), (testCanvas[95, 50], testCanvas[105, 50]));              // rotated by 90° counter-clockwise
        Assert.Equal((1f, 0.5f), (testCanvas[150, 60].R, MathF.Round(testCanvas[150, 60].A, 1)));
        Assert.Equal(0, testCanvas[165, 50].A);
    }

    private sealed class Sparks : Drawable
    {
        private readonly Picture _picture = TestCanvas.Plain(16, 16, SKColors.Red, lowerHalf: SKColors.Blue);

        public override Box Bounds => new(-20, -20, 200, 40);

        protected internal override void Draw(Painter painter) => painter.DrawSprites(_picture,
        [
            new(new(0, 0), 0, 20, Color.White),
            new(new(50, 0), 90, 20, Color.White),
            new(new(100, 10), 0, 10, new(1, 1, 1, 0.5f), new Box(0, 0.5f, 1, 0.5f)),
        ], Color.White);
    }
}
