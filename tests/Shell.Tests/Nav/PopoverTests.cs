using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class PopoverTests : TestWorld
{
    [Theory]
    [InlineData(PopoverDirection.Center, 0, 0, -20, -5)]
    [InlineData(PopoverDirection.Left, -50, 0, -90, -5)]
    [InlineData(PopoverDirection.BottomLeft, -50, -30, -90, -40)]
    [InlineData(PopoverDirection.Bottom, 0, -30, -20, -40)]
    [InlineData(PopoverDirection.Right, 50, 0, 50, -5)]
    [InlineData(PopoverDirection.TopRight, 50, 30, 50, 30)]
    [InlineData(PopoverDirection.TopLeft, -50, 30, -90, 30)]
    [InlineData((PopoverDirection)9, 0, 0, -20, -5)]
    public void A_popover_touches_its_anchor_from_outside(PopoverDirection direction, float x, float y, float left, float bottom)
    {
        var anchor = Anchor();
        Assert.Equal(new Vector2(x, y), PopoverUtil.GetPopoverOffset(direction, anchor.Rect.Box));
        var popover = PopoverUtil.CreateContainer(anchor, direction);
        popover.Add(new LayoutElement { PreferredWidth = 40, PreferredHeight = 10 });
        Frames();
        var corner = anchor.Transform.ToLocal(popover.Transform.ToWorld(new(popover.Rect.Box.Min, 0)));
        Assert.Equal(new Vector2(left, bottom), new(corner.X, corner.Y));
    }

    [Fact]
    public void A_popover_grows_from_its_anchor_in_real_time_and_ends_at_its_position()
    {
        var popover = PopoverUtil.CreateContainer(Anchor(), PopoverDirection.Right);
        var animator = popover.Add<PopoverAnimate_PopFromOrigin>();
        PopoverUtil.Rest(popover, PopoverDirection.Right);
        World.Clock.Rate = 0;
        var coming = animator.StartRoutine(animator.AnimateIn());
        Assert.Equal((0, Vector2.Zero), (popover.Rect.LocalScale.X, popover.Rect.AnchoredPosition));
        Frames(5);
        Assert.InRange(popover.Rect.LocalScale.X, 0.4f, 0.6f);
        Frames(6);
        Assert.True(coming.Ended);
        Assert.Equal((1, new Vector2(50, 0)), (popover.Rect.LocalScale.X, popover.Rect.AnchoredPosition));
    }

    [Fact]
    public void A_popover_that_swings_past_its_size_does_not_turn_over_when_it_closes()
    {
        var popover = PopoverUtil.CreateContainer(Anchor(), PopoverDirection.Right);
        var animator = popover.Add(new PopoverAnimate_PopFromOrigin { EasingFunction = PennerEasingFunctionType.BackEaseOut });
        PopoverUtil.Rest(popover, PopoverDirection.Right);
        var leaving = animator.StartRoutine(animator.AnimateOut());
        for (; !leaving.Ended; Frames()) Assert.True(popover.Rect.LocalScale.X >= 0);
        Assert.Equal((0, Vector2.Zero), (popover.Rect.LocalScale.X, popover.Rect.AnchoredPosition));
    }

    [Theory]
    [InlineData(PopoverDirection.Bottom, 0, -692)]
    [InlineData(PopoverDirection.TopLeft, -320, 692)]
    [InlineData(PopoverDirection.Center, 0, 0)]
    public void A_popover_can_slide_in_from_its_side_of_the_screen(PopoverDirection direction, float x, float y)
    {
        var popover = PopoverUtil.CreateContainer(Anchor(), direction);
        var animator = popover.Add<PopoverAnimate_FromOffScreen>();
        PopoverUtil.Rest(popover, direction);
        animator.StartRoutine(animator.AnimateIn());
        Assert.Equal(new Vector2(x, y), popover.Rect.AnchoredPosition);
        Frames(40);
        Assert.Equal(animator.TargetPosition, popover.Rect.AnchoredPosition);
    }

    [Theory]
    [InlineData(PopoverDirection.Left, false, true)]
    [InlineData(PopoverDirection.Right, false, false)]
    [InlineData(PopoverDirection.Left, true, false)]
    [InlineData(PopoverDirection.Right, true, true)]
    public void A_popovers_arrow_is_only_visible_on_the_matching_side(PopoverDirection direction, bool invert, bool shows)
    {
        var arrow = Anchor().Add(new PopoverDirectionVisibility { ShowDirection = PopoverDirection.Left, Invert = invert, PopoverDirection = direction });
        arrow.Setup(null, arrow.Object.Add<LiteralTemplateSource>(), arrow);
        Assert.Equal(shows, arrow.Object.Active);
    }

    private SceneObject Anchor()
    {
        var page = new SceneObject("page", World.AddScene("Map").Root, layout: true);
        page.Add<Canvas>();
        var anchor = new SceneObject("anchor", page);
        (anchor.Rect.AnchorMin, anchor.Rect.AnchorMax, anchor.Rect.SizeDelta) = (new(0.5f), new(0.5f), new(100, 60));
        return anchor;
    }
}
