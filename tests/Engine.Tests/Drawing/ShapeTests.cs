using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine.Tests.Drawing;

public class ShapeTests
{
    private static readonly Color Red = new(1, 0, 0), Blue = new(0, 0, 1);

    [Fact]
    public void A_mesh_shows_its_colours_or_its_place_on_a_picture()
    {
        using var easel = new Easel();
        var colored = easel.Put<Mesh>(new(0, 0, 40, 40));
        (colored.Vertices, colored.Colors) = ([new(-20, -20), new(-20, 20), new(20, -20)], [Red, Red, Red]);
        var pictured = easel.Put<Mesh>(new(60, 0, 40, 40));
        (pictured.Picture, pictured.Vertices) = (Easel.Plain(8, 8, SKColors.Red, lowerHalf: SKColors.Blue), [new(-20, -20), new(-20, 20), new(20, 20), new(20, -20)]);
        (pictured.Uv, pictured.Triangles) = ([new(0, 0), new(0, 1), new(1, 1), new(1, 0)], [0, 1, 2, 0, 2, 3]);
        easel.Draw();
        Assert.Equal((Red, 0f), (easel[5, 5], easel[35, 35].A));
        Assert.Equal((Red, Blue), (easel[80, 30], easel[80, 10]));
    }

    [Fact]
    public void A_mesh_may_reach_into_the_depth()
    {
        using var easel = new Easel();
        var scene = easel.World.AddScene("world");
        new SceneObject("camera", scene.Root, layout: false).Add(new Camera { FieldOfView = 90, Far = 1000 });
        // The floor of a room, from below the viewer into the distance. It gets narrower, and the part behind the
        // viewer is cut off.
        var floor = new SceneObject("floor", scene.Root, layout: false).Add<Mesh>();
        floor.Color = Red;
        (floor.Vertices, floor.Depths) = ([new(-50, -50), new(50, -50), new(-50, -50), new(50, -50), new(-50, -50), new(50, -50)], [-50, -50, 50, 50, 500, 500]);
        floor.Triangles = [0, 1, 2, 2, 1, 3, 2, 3, 4, 4, 3, 5];
        easel.Draw();
        // The visible floor starts at a distance of 50 at the lower edge, and ends at 500, 10 pixels below the centre.
        Assert.Equal((Red, Red), (easel[160, 5], easel[160, 85]));
        Assert.Equal((Red, 0f), (easel[75, 5], easel[75, 50].A));
        Assert.Equal(0f, easel[160, 95].A);
    }

    [Fact]
    public void A_trail_lies_where_its_object_went_and_fades()
    {
        using var easel = new Easel();
        var trail = easel.Put<Trail>(new(10, 50, 1, 1));
        (trail.Duration, trail.StartWidth, trail.EndWidth) = (1, 10, 10);
        for (var x = 10; x <= 200; x += 10)
        {
            trail.Rect.AnchoredPosition = new(x, 50);
            easel.Time.Advance(1 / 60d);
            easel.Draw();
        }
        Assert.True(easel[190, 50].A > easel[30, 50].A && easel[30, 50].A > 0.5f);
        Assert.Equal((0f, 0f), (easel[100, 60].A, easel[210, 50].A));
        for (var i = 0; i < 70; i++)
        {
            easel.Time.Advance(1 / 60d);
            easel.Draw();
        }
        Assert.Equal(0, easel[100, 50].A);
    }

    [Fact]
    public void A_trail_begins_where_its_group_has_put_it()
    {
        using var easel = new Easel();
        var row = easel.Put<HorizontalGroup>(new(0, 0, 300, 20)).Object;
        new SceneObject("before", row).Add(new LayoutElement { PreferredWidth = 200 });
        var trail = new SceneObject("trail", row).Add<Trail>();
        for (var i = 0; i < 3; i++) easel.Draw();
        Assert.True(trail.Rect.LocalPosition.X > 40);
        Assert.InRange(trail.Bounds.Width, 1, 2 * trail.StartWidth);
    }

    [Fact]
    public void Sprites_have_each_their_place_turn_size_and_colour()
    {
        using var easel = new Easel();
        easel.Put<Sparks>(new(50, 50, 1, 1));
        easel.Draw();
        Assert.Equal((Red, Blue), (easel[50, 55], easel[50, 45]));               // upright: red on top
        Assert.Equal((Red, Blue), (easel[95, 50], easel[105, 50]));              // rotated by 90° counter-clockwise
        Assert.Equal((1f, 0.5f), (easel[150, 60].R, MathF.Round(easel[150, 60].A, 1)));
        Assert.Equal(0, easel[165, 50].A);
    }

    private sealed class Sparks : Drawable
    {
        private readonly Picture _picture = Easel.Plain(16, 16, SKColors.Red, lowerHalf: SKColors.Blue);

        public override Box Bounds => new(-20, -20, 200, 40);

        protected internal override void Draw(Painter painter) => painter.DrawSprites(_picture,
        [
            new(new(0, 0), 0, 20, Color.White),
            new(new(50, 0), 90, 20, Color.White),
            new(new(100, 10), 0, 10, new(1, 1, 1, 0.5f), new Box(0, 0.5f, 1, 0.5f)),
        ], Color.White);
    }
}
