using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine.Tests.Drawing;

public class ScopeTests
{
    private static readonly Color Red = new(1, 0, 0), Blue = new(0, 0, 1);

    [Fact]
    public void Opacities_of_groups_multiply_unless_one_stands_for_itself()
    {
        using var easel = new Easel();
        var outer = Box(easel, new(0, 0, 100, 100));
        outer.Add<Group>().Opacity = 0.5f;
        var inner = Box(easel, new(0, 0, 50, 50), outer);
        var group = inner.Add<Group>();
        group.Opacity = 0.5f;
        easel.Put<Image>(new(0, 0, 50, 50), inner).Color = Red;
        Assert.Equal(0.25f, easel.Draw()[10, 10].A, 0.01f);
        Assert.Equal(0.25f, Group.OpacityOf(inner));

        outer.Need<Group>().Opacity = 0;
        Assert.Equal(0, easel.Draw()[10, 10].A);
        group.IgnoresParents = true;
        Assert.Equal(0.5f, easel.Draw()[10, 10].A, 0.01f);
    }

    [Fact]
    public void A_group_takes_touches_and_reactions_away_from_everything_below()
    {
        using var easel = new Easel();
        var outer = Box(easel, new(0, 0, 100, 100));
        var inner = Box(easel, new(0, 0, 50, 50), outer);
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
    public void A_clip_box_cuts_what_is_below_it_also_when_it_is_turned()
    {
        using var easel = new Easel();
        var window = Box(easel, new(50, 50, 40, 40));
        window.Add<ClipBox>();
        easel.Put<Image>(new(-50, -50, 200, 200), window).Color = Red;
        easel.Draw();
        Assert.Equal((Red, 0f, 0f), (easel[88, 52], easel[92, 70].A, easel[70, 48].A));

        window.Transform.Turn = 45;
        easel.Draw();
        Assert.Equal((Red, 0f, Red), (easel[70, 70], easel[88, 52].A, easel[70, 95]));
        Assert.Equal(0, easel[200, 100].A);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_mask_lets_the_shape_of_its_picture_through(bool inverted)
    {
        using var easel = new Easel();
        easel.Put<Image>(new(0, 0, 320, 200)).Color = Blue;
        var window = Box(easel, new(0, 0, 40, 40));
        window.Add(new Mask { Picture = Easel.Plain(10, 10, SKColors.White, lowerHalf: SKColors.Transparent), Inverted = inverted });
        easel.Put<Image>(new(0, 0, 40, 40), window).Color = Red;
        easel.Draw();
        Assert.Equal(inverted ? (Blue, Red) : (Red, Blue), (easel[20, 30], easel[20, 10]));
        Assert.Equal(Blue, easel[100, 100]);
    }

    [Fact]
    public void A_blurred_tree_is_painted_anew_only_when_something_in_it_changes()
    {
        using var easel = new Easel();
        var tree = Box(easel, new(50, 50, 100, 100));
        var blur = tree.Add<Blur>();
        blur.Radius = 12;
        var square = easel.Put<Square>(new(0, 0, 100, 100), tree);
        square.Color = Red;
        var spread = easel.Draw()[52, 100].A;
        Assert.InRange(spread, 0.4f, 0.8f);
        easel.Draw();
        var painted = square.Painted;
        for (var i = 0; i < 5; i++) Assert.Equal(spread, easel.Draw()[52, 100].A, 0.05f);
        Assert.Equal(painted, square.Painted);

        square.Color = Blue;
        Assert.Equal(1, easel.Draw()[100, 100].B, 0.05f);
        blur.Radius = 0;
        Assert.Equal((1f, 0f), (easel.Draw()[52, 100].A, easel[48, 100].A));
    }

    [Fact]
    public void A_cached_tree_looks_as_without_its_cache_and_follows_every_change()
    {
        using var easel = new Easel();
        var tree = Box(easel, new(50.25f, 50, 100, 100));
        tree.Add<PaintCache>();
        var square = easel.Put<Square>(new(0, 0, 100, 100), tree);
        square.Color = Red;
        easel.Put<Square>(new(20, 20, 50, 50), tree).Color = Blue.WithAlpha(0.5f);
        easel.Draw();
        (Color, Color, Color) Look() => (easel[100, 100], easel[140, 140], easel[50, 100]);
        var look = Look();
        for (var i = 0; i <= PaintCache.FramesBefore; i++) easel.Draw();
        var painted = square.Painted;
        easel.Draw();
        Assert.Equal(painted, square.Painted);
        Assert.Equal(look, Look());

        square.Color = Blue;
        Assert.Equal(Blue, easel.Draw()[140, 140]);
        // What mixes with its surroundings can't be painted apart from them.
        square.Blend = BlendMode.Additive;
        for (var i = 0; i <= PaintCache.FramesBefore; i++) easel.Draw();
        painted = square.Painted;
        easel.Draw();
        Assert.Equal(painted + 1, square.Painted);
    }

    [Fact]
    public void A_page_within_a_page_can_rise_above_others()
    {
        using var easel = new Easel();
        var below = easel.Put<Image>(new(0, 0, 50, 50));
        below.Color = Red;
        easel.Put<Image>(new(0, 0, 50, 50)).Color = Blue;
        Assert.Equal(Blue, easel.Draw()[10, 10]);
        var canvas = below.Object.Add<Canvas>();
        Assert.Equal(Blue, easel.Draw()[10, 10]);
        (canvas.OverridesSorting, canvas.Order) = (true, 1);
        Assert.Equal(Red, easel.Draw()[10, 10]);
        canvas.Enabled = false;
        Assert.Equal(Blue, easel.Draw()[10, 10]);
    }

    private static SceneObject Box(Easel easel, Box box, SceneObject? below = null) => Easel.Place(new SceneObject("box", below ?? easel.Page), box);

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
