using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine.Tests.Drawing;

public class CameraTests
{
    private static readonly Color Red = new(1, 0, 0), Green = new(0, 1, 0), Blue = new(0, 0, 1);

    [Fact]
    public void Objects_are_drawn_back_to_front_by_layer_order_and_distance()
    {
        using var testCanvas = new TestCanvas();
        Camera(testCanvas);
        var near = Board(testCanvas, 100, SKColors.Red);
        var far = Board(testCanvas, 200, SKColors.Blue);
        Assert.Equal(Red, testCanvas.Draw()[160, 100]);
        far.Order = 1;
        Assert.Equal(Blue, testCanvas.Draw()[160, 100]);
        near.SortingLayer = 1;
        Assert.Equal(Red, testCanvas.Draw()[160, 100]);
        near.Object.Layer = 5;
        testCanvas.World.Find("Camera")!.Need<Camera>().Layers = ~(1 << 5);
        Assert.Equal(Blue, testCanvas.Draw()[160, 100]);
    }

    [Fact]
    public void Invisible_objects_do_not_cover_others()
    {
        using var testCanvas = new TestCanvas();
        Camera(testCanvas);
        Board(testCanvas, 100, SKColors.Red).Visible = false;
        Board(testCanvas, 200, SKColors.Blue);
        Assert.Equal(Blue, testCanvas.Draw()[160, 100]);
    }

    [Fact]
    public void LookAt_centres_the_target_and_keeps_the_camera_upright()
    {
        using var testCanvas = new TestCanvas();
        var camera = Camera(testCanvas);
        camera.Transform.Position = new(5, -7, 9);
        camera.Transform.LookAt(new(-20, 30, -40));
        var viewportPoint = camera.WorldToViewport(new(-20, 30, -40));
        Assert.Equal((0.5f, 0.5f), (MathF.Round(viewportPoint.X, 3), MathF.Round(viewportPoint.Y, 3)));
        Assert.Equal(0, Vector3.Transform(Vector3.UnitX, camera.Transform.Rotation).Y, 1e-5f);
    }

    [Fact]
    public void With_perspective_objects_at_twice_the_distance_are_half_as_large()
    {
        using var testCanvas = new TestCanvas();
        var camera = Camera(testCanvas);
        camera.FieldOfView = 2 * float.RadiansToDegrees(MathF.Atan(1));   // at distance d, 2d units are visible
        var board = Board(testCanvas, 100, SKColors.Red);                      // at this distance, 40 units are 40 pixels
        testCanvas.Draw();
        Assert.Equal((Red, 0f), (testCanvas[178, 100], testCanvas[182, 100].A));
        board.Transform.Position = new(0, 0, 200);
        testCanvas.Draw();
        Assert.Equal((Red, 0f), (testCanvas[168, 100], testCanvas[172, 100].A));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Screen_and_world_positions_convert_both_ways(bool orthographic)
    {
        using var testCanvas = new TestCanvas();
        var camera = Camera(testCanvas);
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
    public void The_frustum_contains_exactly_the_visible_points(float x, float y, float distance, bool isSeen)
    {
        using var testCanvas = new TestCanvas();
        var camera = Camera(testCanvas);
        camera.Far = 50;
        camera.Transform.LocalRotation = Quaternion.CreateFromYawPitchRoll(0.3f, 0.2f, 0.1f);
        var planes = new Plane[6];
        camera.GetFrustum(planes);
        var place = camera.ViewportToWorld(new(x, y, distance));
        Assert.Equal(isSeen, planes.All(plane => Plane.DotCoordinate(plane, place) > 0));
    }

    [Fact]
    public void Objects_are_clipped_at_the_near_plane()
    {
        using var testCanvas = new TestCanvas();
        Camera(testCanvas).Near = 50;
        var floor = Board(testCanvas, 0, SKColors.Red);
        floor.Transform.LocalScale = new(100, 100, 1);
        floor.Transform.Position = new(0, -20, 0);
        floor.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2);
        testCanvas.Draw();
        // 20 units below at a distance of 50: the upper edge of the visible part.
        var edge = (int)testCanvas.World.Find("Camera")!.Need<Camera>().WorldToScreen(new(0, -20, 50)).Y;
        Assert.Equal((Red, 0f, 0f), (testCanvas[160, edge + 3], testCanvas[160, edge - 3].A, testCanvas[160, 110].A));
    }

    [Fact]
    public void A_camera_sees_its_own_scene_unless_told_otherwise()
    {
        using var testCanvas = new TestCanvas();
        var camera = Camera(testCanvas);
        Image(new SceneObject("Board", testCanvas.World.AddScene("Other").Root), 100, SKColors.Red);
        Assert.Equal(0, testCanvas.Draw()[160, 100].A);
        camera.SeesAllScenes = true;
        Assert.Equal(Red, testCanvas.Draw()[160, 100]);
    }

    [Fact]
    public void A_render_target_can_be_shown_as_a_picture()
    {
        using var testCanvas = new TestCanvas();
        Board(testCanvas, 100, SKColors.Red);
        var camera = Camera(testCanvas);
        camera.Enabled = false;
        camera.Background = Green;
        camera.Target = testCanvas.World.Renderer.TakeTarget(32, 20);
        testCanvas.Put<RawImage>(new(0, 0, 320, 200)).Texture = camera.Target.Picture;
        Assert.Equal(0, testCanvas.Draw()[160, 100].A);
        camera.Render();
        testCanvas.Draw();
        Assert.Equal((Red, Green), (testCanvas[160, 100], testCanvas[10, 10]));

        camera.Background = Blue;
        camera.Render();
        Assert.Equal(Blue, testCanvas.Draw()[10, 10]);
    }

    [Fact]
    public void A_page_with_a_camera_fills_its_view_and_is_sorted_with_other_objects()
    {
        using var testCanvas = new TestCanvas();
        var camera = Camera(testCanvas);
        camera.Transform.Position = new(500, 0, 0);
        camera.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 1);
        testCanvas.Page.Need<Canvas>().Camera = camera;
        testCanvas.Put<Image>(new(0, 0, 320, 200)).Color = Blue;
        testCanvas.Draw();
        Assert.Equal((Blue, Blue), (testCanvas[1, 1], testCanvas[318, 198]));

        Image(new SceneObject("Board", camera.Object), 50, SKColors.Red);
        Assert.Equal((Red, Blue), (testCanvas.Draw()[160, 100], testCanvas[10, 10]));
    }

    [Fact]
    public void Screen_positions_convert_to_the_local_space_of_rotated_objects()
    {
        using var testCanvas = new TestCanvas();
        var camera = Camera(testCanvas);
        var board = Board(testCanvas, 100, SKColors.Red);
        board.Transform.LocalRotation = Quaternion.CreateFromYawPitchRoll(0.5f, 0.3f, 0.2f);
        var screen = camera.WorldToScreen(board.Transform.ToWorld(new(12, -7, 0)));
        Assert.True(testCanvas.World.Renderer.TryToLocal(board.Transform, new(screen.X, screen.Y), out var local));
        Assert.True(Vector2.Distance(new(12, -7), local) < 0.01f);

        var onPage = testCanvas.Put<Image>(new(100, 50, 40, 20));
        Assert.True(testCanvas.World.Renderer.TryToLocal(onPage.Transform, new(105, 55), out local));
        Assert.True(Vector2.Distance(new(-15, -5), local) < 0.01f);
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(4, 90)]
    public void Objects_out_of_focus_are_blurred_beyond_their_edges(int scale, float turn)
    {
        using var testCanvas = new TestCanvas();
        var camera = Camera(testCanvas);
        camera.Orthographic = true;
        camera.OrthographicSize = 100;
        var board = Board(testCanvas, 300, SKColors.Red);
        (board.Transform.LocalScale, board.Transform.Turn) = (new(scale), turn);
        var beside = 163 + 20 * scale;
        Assert.Equal(0, testCanvas.Draw()[beside, 100].A);
        var focus = camera.Object.Add<DepthOfField>();
        (focus.FocalDistance, focus.Smoothness, focus.Spread) = (100, 100, 5);
        Assert.InRange(testCanvas.Draw()[beside, 100].A, 0.1f, 0.5f);
        focus.FocalDistance = 300;
        Assert.Equal(0, testCanvas.Draw()[beside, 100].A);
    }

    [Fact]
    public void WorldBounds_encloses_rotated_objects()
    {
        using var testCanvas = new TestCanvas();
        var board = Board(testCanvas, 100, SKColors.Red);
        board.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2);
        var box = board.WorldBounds;
        Assert.True(Vector3.Distance(new(0, 0, 100), box.Center) < 0.01f && Vector3.Distance(new(0, 20, 20), box.Extents) < 0.01f, $"{box}");
    }

    private static Camera Camera(TestCanvas testCanvas) => new SceneObject("Camera").Add<Camera>();

    /// <summary>Creates an image of 40 × 40 units.</summary>
    private static Image Board(TestCanvas testCanvas, float distance, SKColor color) => Image(new SceneObject("Board"), distance, color);

    private static Image Image(SceneObject sceneObject, float distance, SKColor color)
    {
        sceneObject.Transform.LocalPosition = new(0, 0, distance);
        var image = sceneObject.Add<Image>();
        image.Picture = TestCanvas.Plain(40, 40, color);
        return image;
    }
}
