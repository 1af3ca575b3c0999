using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests.UI;

public sealed class LayoutTests : PageTest
{
    [Fact]
    public void A_title_without_a_subtitle_is_centred_vertically()
    {
        var row = Page.Make("ui/row");
        var (title, text) = (row.Find("title")!.Need<Label>(), row.Find("text")!.Need<Label>());
        (title.Text, text.Text) = ("Hazel", "");
        World.Run();
        Assert.Equal(MiddleOf(row.Transform).Y, MiddleOf(title).Y, 0.01f);
        text.Text = "Yesterday";
        World.Run();
        Assert.True(MiddleOf(title).Y > MiddleOf(row.Transform).Y && MiddleOf(text).Y < MiddleOf(row.Transform).Y);
    }

    [Fact]
    public void The_room_for_a_text_depends_on_its_lines()
    {
        var label = Place("text", 0, 0, 60, 20).Add(new Label { Text = "Every hero needs a stage", FontSize = 10 });
        World.Run();
        var (line, lines) = (label.GetPreferredSize(), label.GetPreferredSize(60).Y);
        Assert.True(lines > line.Y);
        Assert.Equal(lines + MathF.Ceiling(lines / 20), label.CalculateMaxHeight());
        Assert.Equal([MathF.Ceiling(line.X), 50, 500], [label.CalculateMaxWidth(0, 500), label.CalculateMaxWidth(0, 50), label.CalculateMaxWidth(500, 600)]);
    }

    [Fact]
    public void Scrolled_content_grows_to_cover_its_children_and_never_shrinks()
    {
        var content = Place("content", 0, 0, 100, 100).Rect;
        var scroll = Place("view", 0, 0, 100, 100).Add(new ScrollView { Content = content });
        var (before, child) = (content.AnchoredPosition, Place("child", 0, 0, 50, 50, content.Object).Rect);
        (child.AnchorMin, child.AnchorMax, child.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        (child.AnchoredPosition, child.SizeDelta) = (new(-70, -110), new(50, 50));
        for (var i = 0; i < 2; i++) scroll.ResizeContentTransformToFit();
        Assert.Equal((new Vector2(120, 110), before - new Vector2(10, 5)), (content.SizeDelta, content.AnchoredPosition));
    }

    [Fact]
    public void An_element_requests_a_fraction_of_another_rectangles_size()
    {
        var item = Place("it", 0, 0, 10, 40);
        var element = item.Add(new AnchoredLayoutElement { PreferredWidthPercent = 0.5f, MinWidthPercent = 0 });
        Assert.Equal(Vector2.Zero, LayoutUtils.GetPreferredSize(item.Rect));
        Assert.Equal(new(10, 40), LayoutUtils.GetPreferredSizeLayoutRectFallback(item.Rect));
        element.SourceLayoutRect = Place("source", 0, 0, 300, 20).Rect;
        Assert.Equal(new(150, 0), LayoutUtils.GetPreferredSize(item.Rect));
        item.Add(new Width2HeightLayoutElement { Percent = 2 });
        Assert.Equal(new(80, 0), LayoutUtils.GetPreferredSize(item.Rect));
    }

    [Fact]
    public void The_first_visible_element_or_the_largest_text_determines_the_size()
    {
        var (small, large) = (Place("small", 0, 0, 1, 1), Place("large", 0, 0, 1, 1));
        small.Add(new LayoutElement { PreferredWidth = 90, PreferredHeight = 20 });
        large.Add(new LayoutElement { PreferredWidth = 120, PreferredHeight = 10 });
        var both = Place("both", 0, 0, 1, 1);
        both.Add(new CoalescedLayoutElement { Elements = [small, large] });
        Assert.Equal(new(120, 20), LayoutUtils.GetPreferredSize(both.Rect));

        var first = Place("first", 0, 0, 1, 1);
        first.Add(new FirstEnabledLayoutElement { LayoutElements = [small, large] });
        Assert.Equal(new(90, 20), LayoutUtils.GetPreferredSize(first.Rect, out var dynamic));
        Assert.True(dynamic);
        small.Active = false;
        first.Rect.World.Layout.Touch(first.Rect);
        Assert.Equal(new(120, 10), LayoutUtils.GetPreferredSize(first.Rect));
        large.Active = false;
        World.Layout.Touch(first.Rect);
        Assert.Equal(Vector2.Zero, LayoutUtils.GetPreferredSize(first.Rect));
    }

    [Fact]
    public void Elements_that_ask_each_other_for_their_size_are_logged_once()
    {
        var logged = new List<string>();
        World.Log.Written += (_, text) => logged.Add(text);
        var (one, other) = (Place("one", 0, 0, 1, 1), Place("other", 0, 0, 1, 1));
        one.Add(new CoalescedLayoutElement { Elements = [other] });
        other.Add(new CoalescedLayoutElement { Elements = [one] });
        other.Add(new LayoutElement { PreferredWidth = 90 });
        for (var i = 0; i < 2; i++) Assert.Equal(90, LayoutUtils.GetPreferredSize(other.Rect).X);
        Assert.Contains("other", Assert.Single(logged));
    }

    [Fact]
    public void Cameras_render_into_their_rectangle_of_the_page()
    {
        var camera = new SceneObject("camera", World.PersistentScene.Root).Add<Camera>();
        var window = Place("window", 0, 346, 160, 346);
        window.Add(new LayoutCamera { TargetCameras = [camera] });
        World.Run();
        Assert.Equal(new(0, 0, 0.5f, 0.5f), camera.Viewport);
        window.Rect.SetInsetAndSize(0, 0, 320, 346);
        World.Run();
        Assert.Equal(new(0, 0.5f, 1, 0.5f), camera.Viewport);
    }

    [Fact]
    public void A_world_object_is_positioned_over_its_rectangle_on_the_page()
    {
        var camera = new SceneObject("camera", World.PersistentScene.Root).Add<Camera>();
        var hero = new SceneObject("hero", World.PersistentScene.Root, layout: false);
        var frame = Place("frame", 200, 100, 60, 120);
        frame.Add(new LayoutPlane { TargetCamera = camera, Target = hero, Distance = 50 });
        World.Run();
        var foot = camera.WorldToScreen(Vector3.Transform(new(0, -0.5f, 0), hero.Transform.Matrix));
        var head = camera.WorldToScreen(Vector3.Transform(new(0, 0.5f, 0), hero.Transform.Matrix));
        Assert.Equal(World.Renderer.ToScreen(frame.Rect, new(0, -60)), foot.XY(), Near);
        Assert.Equal(World.Renderer.ToScreen(frame.Rect, new(0, 60)), head.XY(), Near);
    }

    [Fact]
    public void Pictures_and_cells_fit_their_rectangles()
    {
        var square = Picture.FromSvg("<svg xmlns='http://www.w3.org/2000/svg' width='10' height='10'/>");
        var flat = Picture.FromSvg("<svg xmlns='http://www.w3.org/2000/svg' width='20' height='10'/>");
        var banner = Place("banner", 0, 0, 100, 45);
        var image = banner.Add<Image>();
        banner.Add(new MultiAspectImage { Sprites = [square, flat] });
        Assert.Equal(flat, image.ShownPicture);
        banner.Rect.SetInsetAndSize(0, 0, 50, 45);
        Assert.Equal(square, image.ShownPicture);

        var pages = Place("pages", 0, 0, 250, 300);
        var grid = pages.Add(new GridGroup { CellSize = new(100, 80) });
        pages.Add(new GridFitter { FitHeight = false });
        World.Run();
        Assert.Equal(new(250, 80), grid.CellSize);

        var half = Place("half", 0, 0, 10, 10, pages);
        half.Add(new ParentAspectRatioFitter { ParentControlsWidth = true, WidthAspectRatio = 0.5f });
        Assert.Equal(125, half.Rect.Width);
    }

    [Fact]
    public void A_looping_rectangle_re_enters_at_the_opposite_side()
    {
        var sky = Place("sky", 0, 0, 300, 100);
        var cloud = Place("cloud", 0, 0, 50, 20, sky);
        cloud.Add(new LoopingLayoutRect { MovementRate = new(100, 0) });
        Frames(64 * 3);
        Assert.Equal(300, cloud.Rect.GetInsetFromParentEdge(Edge.Left), 1);
        Frames(2);
        Assert.Equal(-50, cloud.Rect.GetInsetFromParentEdge(Edge.Left), 4f);
    }

    [Fact]
    public void A_kits_camera_only_renders_its_own_page()
    {
        var kit = new SceneObject("modal", World.PersistentScene.Root, layout: false).Add(new UIKit { LayerNumber = 5 });
        Assert.Equal((32, 346f, 5f), (kit.UiCamera!.Layers, kit.UiCamera.OrthographicSize, kit.UiCamera.Depth));
        var button = new SceneObject("close", kit.UiCanvas!.Object);
        button.Rect.SetInsetAndSize(10, 10, 100, 40);
        button.Add<InteractiveItem>();
        button.Add(new Image());
        World.Run();
        Assert.Equal(button, World.Pointer.Find(World.Pointer.PlaceOf(button)));
        Assert.Equal(new Vector2(60, 692 - 30) * World.Screen.Scale, World.Pointer.PlaceOf(button), Near);
        kit.CameraDepth = 9;
        Assert.Equal(9, kit.UiCamera.Depth);
    }

    private static bool Near(Vector2 one, Vector2 other) => Vector2.Distance(one, other) < 0.1f;
}
