using System.Numerics;

namespace Vantorial.Engine.Tests.Layout;

public sealed class PageTests : IDisposable
{
    private readonly Page _page = new();

    [Fact]
    public void A_page_is_320_units_wide_and_has_the_height_of_the_window()
    {
        Assert.Equal(new Vector2(320, 692), _page.Top.Rect.Size);
        var below = _page.Add(0, 0);
        below.Rect.Fill(new(10, 20, 30, 40));

        (_page.World.Screen.Width, _page.World.Screen.Height) = (1000, 2000);
        _page.Step();

        Assert.Equal(new Vector2(320, 640), _page.Top.Rect.Size);
        Assert.Equal("10 20 270 590", Page.Place(below));
    }

    [Fact]
    public void Offsets_move_one_corner_and_leave_the_other()
    {
        var box = _page.Add(_page.Add(200, 100), 0, 0);
        box.Rect.Pivot = new(0.2f, 0.7f);
        box.Rect.Fill();
        box.Rect.OffsetMin = new(10, 20);
        box.Rect.OffsetMax = new(-30, -40);
        Assert.Equal("10 40 160 40", Page.Place(box));
        Assert.Equal((new Vector2(10, 20), new Vector2(-30, -40)), (box.Rect.OffsetMin, box.Rect.OffsetMax));
    }

    [Fact]
    public void A_stretched_rectangle_grows_with_its_parent()
    {
        var parent = _page.Add(200, 100);
        var box = _page.Add(parent, 0, 0);
        (box.Rect.AnchorMin, box.Rect.AnchorMax) = (new(0.25f, 0), new(0.75f, 1));
        box.Rect.SizeDelta = new(-10, 0);
        Assert.Equal("55 0 90 100", Page.Place(box));

        parent.Rect.SetSize(Axis.Horizontal, 400);
        Assert.Equal("105 0 190 100", Page.Place(box));
        box.Rect.SetSize(Axis.Horizontal, 100);
        Assert.Equal("150 0 100 100", Page.Place(box));
    }

    [Fact]
    public void Changing_the_pivot_of_the_parent_moves_the_children()
    {
        var parent = _page.Add(200, 100);
        var box = _page.Add(parent, 20, 10);
        box.Rect.SetInset(Edge.Left, 5, 20);
        parent.Rect.Pivot = new(0, 1);
        Assert.Equal("5 45 20 10", Page.Place(box));
    }

    [Fact]
    public void A_copy_has_the_position_of_its_original()
    {
        var box = _page.Add(_page.Add(200, 100), 0, 0);
        box.Rect.Fill(new(1, 2, 3, 4));
        box.Rect.Pivot = new(0, 0.3f);
        Assert.Equal(Page.Place(box), Page.Place(box.Copy()));
    }

    [Fact]
    public void Moving_and_resizing_allocates_nothing()
    {
        var list = _page.Add(300, 600);
        list.Add<VerticalGroup>();
        list.Add(new ScrollView { Content = _page.Add(list, 300, 1000).Rect });
        for (var i = 0; i < 1000; i++) _page.Add(list, 10, 10);
        var moving = _page.Add(20, 20);
        Play(10);
        Assert.Equal(0, Allocations.Of(() => Play(100)));

        void Play(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                moving.Rect.AnchoredPosition += Vector2.One;
                list.Rect.SetSize(Axis.Horizontal, 300 + i % 2);
                _page.World.Run();
            }
        }
    }

    public void Dispose() => _page.Dispose();
}
