using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Plays the scenes that show to people what everything is made of.</summary>
public sealed class GalleryTests : IDisposable
{
    private readonly World _world = new(new ManualTime());

    public GalleryTests() => GameParts.AddTo(_world);

    [Fact]
    public void Every_button_answers_a_tap_where_it_is_seen_unless_it_is_off()
    {
        var scene = Open("Touch");
        foreach (var button in scene.Root.GetAllBelow<Button>())
        {
            _world.Tap(button.Object);
            var sparks = button.Object.GetBelow<ParticleSystem>()!;
            Assert.True(sparks.LiveCount > 0 != button.Disabled, button.Object.Path);
        }
    }

    [Fact]
    public void A_list_scrolls_up_and_down_and_the_strip_of_lists_sideways()
    {
        var views = Open("Scrolling").Root.GetAllBelow<ScrollView>();
        var (strip, list) = (views[0], views[1]);
        var at = _world.Pointer.PlaceOf(list.Object);

        _world.Drag(at, at + new Vector2(5, 150));
        Assert.True(list.VerticalNormalizedPosition < 0.9f);
        Assert.Equal(0, strip.HorizontalNormalizedPosition);

        _world.Drag(at, at - new Vector2(150, 5));
        Assert.True(strip.HorizontalNormalizedPosition > 0.1f);
    }

    [Fact]
    public void Every_panel_has_room_for_what_is_in_it()
    {
        foreach (var group in Open("Layout").Root.GetAllBelow<LayoutGroup>())
            foreach (var child in group.Object.Children)
            {
                var (box, rect) = (group.Rect.Box.Grow(0.01f), child.Rect);
                var corner = new Vector2(rect.LocalPosition.X, rect.LocalPosition.Y) + rect.Box.Min;
                Assert.True(rect.Width > 0 && rect.Height > 0 && box.Contains(corner) && box.Contains(corner + rect.Size), child.Path);
            }
    }

    public void Dispose() => _world.Dispose();

    private Vantorial.Engine.Scene Open(string name)
    {
        _world.Failed = (error, _) => throw error;
        var scene = _world.Load(name);
        _world.Run();
        return scene;
    }
}
