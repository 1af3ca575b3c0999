using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine.Tests.Drawing;

public class ScopeTests
{
    private static readonly Color Red = new(1, 0, 0), Blue = new(0, 0, 1);

    [Fact]
    public void Group_opacities_multiply_unless_parents_are_ignored()
    {
        using var testCanvas = new TestCanvas();
        var outer = Box(testCanvas, new(0, 0, 100, 100));
        outer.Add<Group>().Opacity = 0.5f;
        var inner = Box(testCanvas, new(0, 0, 50, 50), outer);
        var group = inner.Add<Group>();
        group.Opacity = 0.5f;
        testCanvas.Put<Image>(new(0, 0, 50, 50), inner).Color = Red;
        Assert.Equal(0.25f, testCanvas.Draw()[10, 10].A, 0.01f);
        Assert.Equal(0.25f, Group.OpacityOf(inner));

        outer.Need<Group>().Opacity = 0;
        Assert.Equal(0, testCanvas.Draw()[10, 10].A);
        group.IgnoresParents = true;
        Assert.Equal(0.5f, testCanvas.Draw()[10, 10].A, 0.01f);
    }

    [Fact]
    public void Parts_of_a_translucent_group_do_not_show_through_each_other()
    {
        using var testCanvas = new TestCanvas();
        var card = Box(testCanvas, new(10, 10, 100, 100));
        card.Add<Group>().Opacity = 0.5f;
        testCanvas.Put<Image>(new(0, 0, 100, 100), card).Color = Red;
        testCanvas.Put<Image>(new(20, 20, 50, 50), card).Color = Blue;
        testCanvas.Draw();
        Assert.Equal(0.5f, testCanvas[50, 50].A, 0.01f);
        Assert.Equal((0f, 1f), (testCanvas[50, 50].R, testCanvas[50, 50].B));
        Assert.Equal(0.5f, testCanvas[15, 15].A, 0.01f);
    }

    [Fact]
    public void A_group_can_disable_touches_and_interaction_of_its_descendants()
    {
        using var testCanvas = new TestCanvas();
        var outer = Box(testCanvas, new(0, 0, 100, 100));
        var inner = Box(testCanvas, new(0, 0, 50, 50), outer);
        var group = outer.Add<Group>();
        Assert.True(Group.TakesTouches(inner) && Group.IsInteractable(inner));
        group.BlocksTouches = false;
        Assert.True(!Group.TakesTouches(inner) && Group.IsInteractable(inner));
        (group.BlocksTouches, group.Interactable) = (true, false);
        Assert.True(Group.TakesTouches(inner) && !Group.IsInteractable(inner));
        group.Enabled = false;
        Assert.True(Group.IsInteractable(inner));
    }

    [Fact]
    public void In_perspective_the_nearer_edge_of_a_turned_card_is_higher()
    {
        using var testCanvas = new TestCanvas();
        var window = Box(testCanvas, new(50, 50, 100, 100));
        var card = testCanvas.Put<Image>(new(0, 0, 100, 100), window);
        card.Color = Red;
        window.Add<Perspective>().Distance = 200;
        testCanvas.Draw();
        Assert.Equal((Red, 0f, Red, 0f), (testCanvas[51, 51], testCanvas[48, 100].A, testCanvas[148, 148], testCanvas[100, 152].A));

        card.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(60));
        testCanvas.Draw();
        Assert.Equal((Red, 0f), (testCanvas[128, 42], testCanvas[83, 52].A));
    }

    [Fact]
    public void A_clip_box_clips_its_descendants_also_when_rotated()
    {
        using var testCanvas = new TestCanvas();
        var window = Box(testCanvas, new(50, 50, 40, 40));
        window.Add<ClipBox>();
        testCanvas.Put<Image>(new(-50, -50, 200, 200), window).Color = Red;
        testCanvas.Draw();
        Assert.Equal((Red, 0f, 0f), (testCanvas[88, 52], testCanvas[92, 70].A, testCanvas[70, 48].A));

        window.Transform.Turn = 45;
        testCanvas.Draw();
        Assert.Equal((Red, 0f, Red), (testCanvas[70, 70], testCanvas[88, 52].A, testCanvas[70, 95]));
        Assert.Equal(0, testCanvas[200, 100].A);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_mask_shows_the_shape_of_its_picture(bool inverted)
    {
        using var testCanvas = new TestCanvas();
        testCanvas.Put<Image>(new(0, 0, 320, 200)).Color = Blue;
        var window = Box(testCanvas, new(0, 0, 40, 40));
        window.Add(new Mask { Picture = TestCanvas.Plain(10, 10, SKColors.White, lowerHalf: SKColors.Transparent), Inverted = inverted });
        testCanvas.Put<Image>(new(0, 0, 40, 40), window).Color = Red;
        testCanvas.Draw();
        Assert.Equal(inverted ? (Blue, Red) : (Red, Blue), (testCanvas[20, 30], testCanvas[20, 10]));
        Assert.Equal(Blue, testCanvas[100, 100]);
    }

    [Fact]
    public void A_blurred_tree_is_rendered_again_only_after_a_change()
    {
        using var testCanvas = new TestCanvas();
        var tree = Box(testCanvas, new(50, 50, 100, 100));
        var blur = tree.Add<Blur>();
        blur.Radius = 12;
        var square = testCanvas.Put<Square>(new(0, 0, 100, 100), tree);
        square.Color = Red;
        var spread = testCanvas.Draw()[52, 100].A;
        Assert.InRange(spread, 0.4f, 0.8f);
        testCanvas.Draw();
        var painted = square.Painted;
        for (var i = 0; i < 5; i++) Assert.Equal(spread, testCanvas.Draw()[52, 100].A, 0.05f);
        Assert.Equal(painted, square.Painted);

        square.Color = Blue;
        Assert.Equal(1, testCanvas.Draw()[100, 100].B, 0.05f);
        blur.Radius = 0;
        Assert.Equal((1f, 0f), (testCanvas.Draw()[52, 100].A, testCanvas[48, 100].A));
    }

    [Fact]
    public void A_cached_tree_looks_the_same_and_updates_after_every_change()
    {
        using var testCanvas = new TestCanvas();
        var tree = Box(testCanvas, new(50.25f, 50, 100, 100));
        tree.Add<PaintCache>();
        var square = testCanvas.Put<Square>(new(0, 0, 100, 100), tree);
        square.Color = Red;
        testCanvas.Put<Square>(new(20, 20, 50, 50), tree).Color = Blue.WithAlpha(0.5f);
        testCanvas.Draw();
        (Color, Color, Color) Look() => (testCanvas[100, 100], testCanvas[140, 140], testCanvas[50, 100]);
        var before = Look();
        for (var i = 0; i <= PaintCache.FramesBefore; i++) testCanvas.Draw();
        var painted = square.Painted;
        testCanvas.Draw();
        Assert.Equal(painted, square.Painted);
        Assert.Equal(before, Look());

        square.Color = Blue;
        Assert.Equal(Blue, testCanvas.Draw()[140, 140]);
        // Drawables that blend with the background can't be rendered without it.
        square.Blend = BlendMode.Additive;
        for (var i = 0; i <= PaintCache.FramesBefore; i++) testCanvas.Draw();
        painted = square.Painted;
        testCanvas.Draw();
        Assert.Equal(painted + 1, square.Painted);
    }

    [Fact]
    public void A_nested_page_can_be_sorted_above_other_pages()
    {
        using var testCanvas = new TestCanvas();
        var below = testCanvas.Put<Image>(new(0, 0, 50, 50));
        below.Color = Red;
        testCanvas.Put<Image>(new(0, 0, 50, 50)).Color = Blue;
        Assert.Equal(Blue, testCanvas.Draw()[10, 10]);
        var canvas = below.Object.Add<Canvas>();
        Assert.Equal(Blue, testCanvas.Draw()[10, 10]);
        (canvas.OverridesSorting, canvas.Order) = (true, 1);
        Assert.Equal(Red, testCanvas.Draw()[10, 10]);
        canvas.Enabled = false;
        Assert.Equal(Blue, testCanvas.Draw()[10, 10]);
    }

    private static SceneObject Box(TestCanvas testCanvas, Box box, SceneObject? below = null) =>
        TestCanvas.Place(new SceneObject("box", below ?? testCanvas.Page), box);

    private sealed class Square : Drawable
    {
        public int Painted { get; private set; }
        public override Box Bounds => Rect.Box;
        protected internal override int Appearance => 1;

        protected internal override void Draw(Painter painter)
        {
            Painted++;
            painter.Fill(Bounds, Color);
        }
    }
}
