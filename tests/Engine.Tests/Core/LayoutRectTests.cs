using System.Numerics;

namespace Vantorial.Engine.Tests.Core;

public sealed class LayoutRectTests : IDisposable
{
    private readonly World _world = new(new ManualTime());
    private readonly LayoutRect _page;
    private readonly LayoutRect _part;

    public LayoutRectTests()
    {
        _page = new SceneObject("page", layout: true).Rect;
        _page.SizeDelta = new(320, 692);
        _part = new SceneObject("part", _page.Object).Rect;
    }

    public void Dispose() => _world.Dispose();

    private Box InPage
    {
        get
        {
            var min = _part.ToSpaceOf(_page, new(_part.Box.Min, 0));
            var max = _part.ToSpaceOf(_page, new(_part.Box.Max, 0));
            return Box.Between(new(min.X + 160, min.Y + 346), new(max.X + 160, max.Y + 346));
        }
    }

    [Fact]
    public void A_rectangle_that_fills_its_parent_follows_its_size()
    {
        _part.Fill(new Insets(Left: 10, Top: 20, Bottom: 30, Right: 40));
        Assert.Equal(new Box(10, 30, 270, 642), InPage);
        _page.SizeDelta = new(400, 500);
        Assert.Equal(new Vector2(350, 450), _part.Size);
    }

    [Theory]
    [InlineData(Edge.Left, 5, 296)]
    [InlineData(Edge.Right, 265, 296)]
    [InlineData(Edge.Top, 110, 587)]
    [InlineData(Edge.Bottom, 110, 5)]
    public void An_inset_is_kept_for_any_pivot(Edge edge, float left, float bottom)
    {
        _part.SizeDelta = new(100, 100);
        _part.Pivot = new(0.25f, 2);
        _part.AnchoredPosition = edge is Edge.Left or Edge.Right ? new(0, 150) : new(-25, 0);
        _part.SetInset(edge, 5, edge is Edge.Left or Edge.Right ? 50 : 100);
        Assert.Equal(left, InPage.Left, 0.01f);
        Assert.Equal(bottom, InPage.Bottom, 0.01f);
    }

    [Fact]
    public void Setting_the_position_changes_the_anchored_position()
    {
        _part.AnchorMin = _part.AnchorMax = Vector2.Zero;
        _part.LocalPosition = new(0, 0, 3);
        Assert.Equal(new Vector2(160, 346), _part.AnchoredPosition);
        Assert.Equal(3, _part.LocalPosition.Z);
    }

    [Fact]
    public void Offsets_return_the_values_that_were_set()
    {
        _part.Pivot = new(0.3f, 0.8f);
        _part.OffsetMin = new(-7, 11);
        _part.OffsetMax = new(20, 31);
        Assert.True(Vector2.Distance(new(-7, 11), _part.OffsetMin) < 1e-3f);
        Assert.True(Vector2.Distance(new(20, 31), _part.OffsetMax) < 1e-3f);
        Assert.Equal(27, _part.Width, 0.01f);
    }
}
