using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine.Tests.Drawing;

public class CameraTests
{
    private static readonly Color Red = new(1, 0, 0), Green = new(0, 1, 0), Blue = new(0, 0, 1);

    [Fact]
    public void Things_are_painted_back_to_front_by_layer_order_and_distance()
    {
        using var easel = new Easel();
        Camera(easel);
        var near = Board(easel, 100, SKColors.Red);
        var far = Board(easel, 200, SKColors.Blue);
        Assert.Equal(Red, easel.Draw()[160, 100]);
        far.Order = 1;
        Assert.Equal(Blue, easel.Draw()[160, 100]);
        near.SortingLayer = 1;
        Assert.Equal(Red, easel.Draw()[160, 100]);
        near.Object.Layer = 5;
        easel.World.Find("Camera")!.Need<Camera>().Layers = ~(1 << 5);
        Assert.Equal(Blue, easel.Draw()[160, 100]);
    }

    [Fact]
    public void What_is_not_visible_uncovers_what_lies_behind()
    {
        using var easel = new Easel();
        Camera(easel);
        Board(easel, 100, SKColors.Red).Visible = false;
        Board(easel, 200, SKColors.Blue);
        Assert.Equal(Blue, easel.Draw()[160, 100]);
    }

    [Fact]
    public void A_camera_that_looks_at_a_place_has_it_in_its_middle_and_stays_upright()
    {
        using var easel = new Easel();
        var camera = Camera(easel);
        camera.Transform.Position = new(5, -7, 9);
        camera.Transform.LookAt(new(-20, 30, -40));
        var seen = camera.WorldToViewport(new(-20, 30, -40));
        Assert.Equal((0.5f, 0.5f), (MathF.Round(seen.X, 3), MathF.Round(seen.Y, 3)));
        Assert.Equal(0, Vector3.Transform(Vector3.UnitX, camera.Transform.Rotation).Y, 1e-5f);
    }

    [Fact]
    public void With_perspective_twice_as_far_is_half_as_large()
    {
        using var easel = new Easel();
        var camera = Camera(easel);
        camera.FieldOfView = 2 * float.RadiansToDegrees(MathF.Atan(1));   // at distance d, 2d units are visible
        var board = Board(easel, 100, SKColors.Red);                      // at this distance, 40 units are 40 pixels
        easel.Draw();
        Assert.Equal((Red, 0f), (easel[178, 100], easel[182, 100].A));
        board.Transform.Position = new(0, 0, 200);
        easel.Draw();
        Assert.Equal((Red, 0f), (easel[168, 100], easel[172, 100].A));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Places_go_to_the_screen_and_back(bool orthographic)
    {
        using var easel = new Easel();
        var camera = Camera(easel);
        camera.Orthographic = orthographic;
        camera.Viewport = new(0.5f, 0, 0.5f, 1);
        camera.Transform.Position = new(10, 20, -30);
        camera.Transform.LocalRotation = Quaternion.CreateFromYawPitchRoll(0.3f, 0.2f, 0.1f);
        var place = new Vector3(15, 40, 90);
        Assert.True(Vector3.Distance(place, camera.ScreenToWorld(camera.WorldToScreen(place))) < 0.01f);
        Assert.True(Vector3.Distance(place, camera.ViewportToWorld(camera.WorldToViewport(place))) < 0.01f);
        var middle = camera.ViewportToWorld(new(0.5f, 0.5f, 50));
        Assert.True(Vector3.Distance(middle, camera.Transform.ToWorld(new(0, 0, 50))) < 0.01f);
        Assert.Equal((240, 100), ((int)MathF.Round(camera.WorldToScreen(middle).X), (int)MathF.Round(camera.WorldToScreen(middle).Y)));
    }

    [Theory]
    [InlineData(0.01f, 0.99f, 10, true)]
    [InlineData(-0.01f, 0.5f, 10, false)]
    [InlineData(0.5f, 1.01f, 10, false)]
    [InlineData(0.5f, 0.5f, 0.2f, false)]
    [InlineData(0.5f, 0.5f, 60, false)]
    public void The_planes_around_a_view_hold_what_is_seen(float x, float y, float distance, bool isSeen)
    {
        using var easel = new Easel();
        var camera = Camera(easel);
        camera.Far = 50;
        camera.Transform.LocalRotation = Quaternion.CreateFromYawPitchRoll(0.3f, 0.2f, 0.1f);
        var planes = new Plane[6];
        camera.GetFrustum(planes);
        var place = camera.ViewportToWorld(new(x, y, distance));
        Assert.Equal(isSeen, planes.All(plane => Plane.DotCoordinate(plane, place) > 0));
    }

    [Fact]
    public void What_comes_through_the_near_plane_is_cut_there()
    {
        using var easel = new Easel();
        Camera(easel).Near = 50;
        var floor = Board(easel, 0, SKColors.Red);
        floor.Transform.LocalScale = new(100, 100, 1);
        floor.Transform.Position = new(0, -20, 0);
        floor.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2);
        easel.Draw();
        // 20 units below at a distance of 50: the upper edge of the visible part.
        var edge = (int)easel.World.Find("Camera")!.Need<Camera>().WorldToScreen(new(0, -20, 50)).Y;
        Assert.Equal((Red, 0f, 0f), (easel[160, edge + 3], easel[160, edge - 3].A, easel[160, 110].A));
    }

    [Fact]
    public void A_camera_sees_its_own_scene_unless_told_otherwise()
    {
        using var easel = new Easel();
        var camera = Camera(easel);
        Image(new SceneObject("Board", easel.World.AddScene("Other").Root), 100, SKColors.Red);
        Assert.Equal(0, easel.Draw()[160, 100].A);
        camera.SeesAllScenes = true;
        Assert.Equal(Red, easel.Draw()[160, 100]);
    }

    [Fact]
    public void A_camera_paints_pictures_that_others_show()
    {
        using var easel = new Easel();
        Board(easel, 100, SKColors.Red);
        var camera = Camera(easel);
        camera.Enabled = false;
        camera.Background = Green;
        camera.Target = easel.World.Renderer.TakeTarget(32, 20);
        easel.Put<RawImage>(new(0, 0, 320, 200)).Texture = camera.Target.Picture;
        Assert.Equal(0, easel.Draw()[160, 100].A);
        camera.Render();
        easel.Draw();
        Assert.Equal((Red, Green), (easel[160, 100], easel[10, 10]));

        camera.Background = Blue;
        camera.Render();
        Assert.Equal(Blue, easel.Draw()[10, 10]);
    }

    [Fact]
    public void A_page_before_a_camera_fills_its_view_and_lies_among_the_things_of_the_world()
    {
        using var easel = new Easel();
        var camera = Camera(easel);
        camera.Transform.Position = new(500, 0, 0);
        camera.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 1);
        easel.Page.Need<Canvas>().Camera = camera;
        easel.Put<Image>(new(0, 0, 320, 200)).Color = Blue;
        easel.Draw();
        Assert.Equal((Blue, Blue), (easel[1, 1], easel[318, 198]));

        Image(new SceneObject("Board", camera.Object), 50, SKColors.Red);
        Assert.Equal((Red, Blue), (easel.Draw()[160, 100], easel[10, 10]));
    }

    [Fact]
    public void A_place_on_the_screen_is_found_on_turned_things_too()
    {
        using var easel = new Easel();
        var camera = Camera(easel);
        var board = Board(easel, 100, SKColors.Red);
        board.Transform.LocalRotation = Quaternion.CreateFromYawPitchRoll(0.5f, 0.3f, 0.2f);
        var screen = camera.WorldToScreen(board.Transform.ToWorld(new(12, -7, 0)));
        Assert.True(easel.World.Renderer.TryToLocal(board.Transform, new(screen.X, screen.Y), out var local));
        Assert.True(Vector2.Distance(new(12, -7), local) < 0.01f);

        var onPage = easel.Put<Image>(new(100, 50, 40, 20));
        Assert.True(easel.World.Renderer.TryToLocal(onPage.Transform, new(105, 55), out local));
        Assert.True(Vector2.Distance(new(-15, -5), local) < 0.01f);
    }

    [Fact]
    public void Things_out_of_focus_spread_over_their_edges()
    {
        using var easel = new Easel();
        var camera = Camera(easel);
        camera.Orthographic = true;
        camera.OrthographicSize = 100;
        Board(easel, 300, SKColors.Red);
        Assert.Equal(0, easel.Draw()[183, 100].A);
        var focus = camera.Object.Add<DepthOfField>();
        (focus.FocalDistance, focus.Smoothness, focus.Spread) = (100, 100, 5);
        Assert.InRange(easel.Draw()[183, 100].A, 0.1f, 0.5f);
        focus.FocalDistance = 300;
        Assert.Equal(0, easel.Draw()[183, 100].A);
    }

    [Fact]
    public void Things_know_the_box_around_them_in_the_world()
    {
        using var easel = new Easel();
        var board = Board(easel, 100, SKColors.Red);
        board.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2);
        var box = board.WorldBounds;
        Assert.True(Vector3.Distance(new(0, 0, 100), box.Center) < 0.01f && Vector3.Distance(new(0, 20, 20), box.Extents) < 0.01f, $"{box}");
    }

    private static Camera Camera(Easel easel) => new SceneObject("Camera").Add<Camera>();

    /// <summary>Creates an image of 40 × 40 units.</summary>
    private static Image Board(Easel easel, float distance, SKColor color) => Image(new SceneObject("Board"), distance, color);

    private static Image Image(SceneObject it, float distance, SKColor color)
    {
        it.Transform.LocalPosition = new(0, 0, distance);
        var image = it.Add<Image>();
        image.Picture = Easel.Plain(40, 40, color);
        return image;
    }
}
