using System.Numerics;
using Vantorial.Engine.Tests.Drawing;
using Vantorial.Engine.Tests.Layout;

namespace Vantorial.Engine.Tests.Input;

public sealed class PointerTests : IDisposable
{
    private readonly Page _page = new();
    private readonly List<string> _heard = [];

    private World World => _page.World;
    private string Heard => string.Join(' ', _heard);

    [Fact]
    public void A_tap_sends_all_pointer_events_to_the_nearest_handler()
    {
        var button = Listening("button", _page.Top, 100, 50);
        var label = _page.Add(button, 50, 20, "label");
        label.Add<Plate>();
        World.Tap(label);
        Assert.Equal("button:enter button:down button:up button:click button:exit", Heard);
    }

    [Fact]
    public void The_topmost_object_receives_the_touch()
    {
        var below = Listening("below", _page.Top, 100, 50);
        var above = Listening("above", _page.Top, 20, 50);
        Assert.Same(above, World.Pointer.Find(World.Pointer.PlaceOf(below)));
        above.SiblingIndex = 0;
        Assert.Same(below, World.Pointer.Find(World.Pointer.PlaceOf(below)));
        below.Get<Plate>()!.Touchable = false;
        Assert.Same(above, World.Pointer.Find(World.Pointer.PlaceOf(below)));
    }

    [Fact]
    public void Touches_pass_through_drawables_that_are_not_touchable()
    {
        var button = Listening("button", _page.Top, 100, 50);
        var picture = _page.Add(_page.Top, 100, 50, "picture").Add<Image>();
        Assert.Same(button, World.Pointer.Find(World.Pointer.PlaceOf(button)));
        picture.Touchable = true;
        Assert.Same(picture.Object, World.Pointer.Find(World.Pointer.PlaceOf(button)));
    }

    [Fact]
    public void Hit_testing_respects_rotation()
    {
        var bar = Listening("bar", _page.Top, 200, 10);
        var middle = World.Pointer.PlaceOf(bar);
        bar.Transform.Turn = 90;
        Assert.Same(bar, World.Pointer.Find(middle + new Vector2(0, 150)));
        Assert.Null(World.Pointer.Find(middle + new Vector2(150, 0)));
        bar.Transform.LocalScale = Vector3.Zero;
        Assert.Null(World.Pointer.Find(middle));
    }

    [Theory]
    [InlineData(96, 3, "click")]
    [InlineData(96, 4, "begin drag end")]
    [InlineData(480, 14, "click")]
    [InlineData(480, 15, "begin drag end")]
    [InlineData(0, 3, "click")]
    public void Movement_beyond_the_threshold_starts_a_drag_instead_of_a_click(float dpi, float pixels, string events)
    {
        World.Screen.Dpi = dpi;
        var list = Listening("list", _page.Top, 200, 200);
        list.Add<Dragged>().Heard = _heard;
        var at = World.Pointer.PlaceOf(list);
        World.Drag(at, at + new Vector2(pixels, 0), frames: 1);
        Assert.Equal(events, Heard.Replace("list:", "").Replace("enter down ", "").Replace("up ", "").Replace(" exit", ""));
    }

    [Fact]
    public void Without_a_drag_handler_small_movements_still_click()
    {
        var button = Listening("button", _page.Top, 100, 50);
        var at = World.Pointer.PlaceOf(button);
        World.Drag(at, at + new Vector2(40, 0));
        Assert.Contains("click", Heard);
        World.Drag(at, at + new Vector2(400, 0));
        Assert.EndsWith("button:enter button:down button:exit button:up", Heard);
    }

    [Fact]
    public void A_handler_can_cancel_the_click()
    {
        var button = Listening("button", _page.Top, 100, 50);
        button.Get<Ear>()!.OnUp = pointer => pointer.CancelClick();
        World.Tap(button);
        Assert.DoesNotContain("click", Heard);
    }

    [Fact]
    public void A_pressed_object_gets_its_up_event_even_if_it_moved_or_was_covered()
    {
        var button = Listening("button", _page.Top, 100, 50);
        var at = World.Pointer.PlaceOf(button);
        World.Press(at);
        button.Rect.AnchoredPosition = new(0, 300);
        Listening("window", _page.Top, 320, 692);
        World.Release(at);
        Assert.Equal("button:enter button:down button:exit window:enter button:up window:exit", Heard);
    }

    [Fact]
    public void A_destroyed_object_receives_no_further_events()
    {
        var button = Listening("button", _page.Top, 100, 50);
        var at = World.Pointer.PlaceOf(button);
        World.Press(at);
        button.Destroy();
        World.Release(at);
        Assert.Equal("button:enter button:down", Heard);
    }

    [Fact]
    public void A_lifted_finger_is_still_listed_during_its_up_event()
    {
        var touch = default(Touch);
        var button = Listening("button", _page.Top, 100, 50);
        button.Get<Ear>()!.OnUp = _ => touch = Assert.Single(World.Pointer.Touches);
        var at = World.Pointer.PlaceOf(button);
        World.Press(at);
        World.Pointer.Push(new InputEvent.PointerUp(at + Vector2.One));
        World.Pointer.Push(new InputEvent.PointerMoved(at + new Vector2(9, 9)));
        World.Run();
        Assert.Equal(new Touch(0, at + Vector2.One, TouchPhase.Ended), touch);
        World.Run();
        Assert.Empty(World.Pointer.Touches);
    }

    [Fact]
    public void Disabling_input_cancels_the_press_and_prevents_new_ones()
    {
        var button = Listening("button", _page.Top, 100, 50);
        var at = World.Pointer.PlaceOf(button);
        World.Press(at);
        World.Pointer.Enabled = false;
        World.Run();
        World.Release(at);
        World.Tap(button);
        Assert.Equal("button:enter button:down button:up button:exit", Heard);
    }

    [Fact]
    public void Group_settings_for_touches_work_at_any_opacity()
    {
        Listening("behind", _page.Top, 100, 50);
        var window = Listening("window", _page.Top, 100, 50);
        var button = Listening("button", window, 100, 50);
        var group = button.Add(new Group { Opacity = 0 });
        World.Tap(button);
        Assert.Contains("button:click", Heard);

        _heard.Clear();
        group.Interactable = false;
        World.Tap(button);
        Assert.Contains("window:click", Heard);
        Assert.DoesNotContain("button", Heard);

        _heard.Clear();
        window.Add(new Group { BlocksTouches = false });
        World.Tap(button);
        Assert.Contains("behind:click", Heard);
        group.IgnoresParents = group.Interactable = true;
        Assert.Same(button, World.Pointer.Find(World.Pointer.PlaceOf(button)));
    }

    [Fact]
    public void Hit_testing_follows_the_drawing_order_of_pages_and_cameras()
    {
        var scene = _page.Top.Scene;
        var eye = new SceneObject("eye", scene.Root).Add(new Camera { FieldOfView = 60 });
        eye.Transform.LocalPosition = new(0, 0, -100);
        var far = Board("far", 10);
        var near = Board("near", -10);
        var middle = new Vector2(World.Screen.Width, World.Screen.Height) / 2;
        Assert.Same(near, World.Pointer.Find(middle));
        Assert.Null(World.Pointer.Find(middle + new Vector2(0, 300)));

        // After a rotation it is only visible as a narrow strip.
        near.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(80));
        Assert.Same(far, World.Pointer.Find(middle + new Vector2(80, 0)));
        Assert.Same(near, World.Pointer.Find(middle + new Vector2(20, 0)));

        var popup = new SceneObject("popup", scene.Root, layout: true);
        popup.Add(new Canvas { Order = 1 });
        var alert = Listening("alert", popup, 20, 20);
        var button = Listening("button", _page.Top, 100, 50);
        Assert.Same(alert, World.Pointer.Find(middle));
        popup.Get<Canvas>()!.Order = -1;
        Assert.Same(button, World.Pointer.Find(middle));

        SceneObject Board(string name, float z)
        {
            var board = new SceneObject(name, scene.Root);
            board.Add(new Square { Touchable = true });
            board.Transform.LocalPosition = new(0, 0, z);
            return board;
        }
    }

    [Fact]
    public void A_page_can_replace_the_hit_test()
    {
        Listening("plate", _page.Top, 100, 50);
        var odd = Listening("odd", _page.Top, 1, 1);
        _page.Top.Add<AlwaysThisOne>().Target = odd;
        Assert.Same(odd, World.Pointer.Find(Vector2.Zero));
    }

    [Fact]
    public void A_raycast_filter_excludes_a_whole_tree()
    {
        var behind = Listening("behind", _page.Top, 100, 50);
        var window = Listening("window", _page.Top, 100, 50);
        var button = Listening("button", window, 100, 50);
        window.Add<LeftHalfOnly>();
        var middle = World.Pointer.PlaceOf(button);
        Assert.Same(button, World.Pointer.Find(middle - Vector2.UnitX));
        Assert.Same(behind, World.Pointer.Find(middle + Vector2.UnitX));
    }

    [Fact]
    public void Clipped_parts_cannot_be_touched()
    {
        var opening = _page.Add(20, 20);
        var board = Listening("board", opening, 200, 200);
        var (inside, outside) = (World.Pointer.PlaceOf(board), World.Pointer.PlaceOf(board) + new Vector2(50, 0));
        foreach (var cut in new Component[] { new ClipBox(), new Mask { Picture = TestCanvas.Plain(8, 8, SkiaSharp.SKColors.White) } })
        {
            Assert.Same(board, World.Pointer.Find(outside));
            opening.Add(cut);
            Assert.Null(World.Pointer.Find(outside));
            Assert.Same(board, World.Pointer.Find(inside));
            cut.Destroy();
        }
    }

    public void Dispose() => _page.Dispose();

    private SceneObject Listening(string name, SceneObject parent, float width, float height)
    {
        var created = _page.Add(parent, width, height, name);
        created.Add<Plate>();
        created.Add<Ear>().Heard = _heard;
        return created;
    }

    private sealed class Plate : Component, ITouchTarget
    {
        public bool Touchable { get; set; } = true;
    }

    private sealed class Square : Drawable
    {
        public override Box Bounds => new(-10, -10, 20, 20);
        protected internal override void Draw(Painter painter) { }
    }

    private sealed class AlwaysThisOne : Component, IRaycaster
    {
        public SceneObject? Target { get; set; }

        public void Raycast(PointerEvent pointer, List<RaycastHit> hits)
        {
            hits.Add(new(Object, this, 0, 0, Depth: 1));
            hits.Add(new(Target!, this, 0, 1, Depth: 2));
        }
    }

    private sealed class Ear : Component, IPointerEnter, IPointerDown, IPointerUp, IPointerClick, IPointerExit
    {
        public List<string> Heard { get; set; } = [];
        public Action<PointerEvent>? OnUp { get; set; }

        public void OnPointerEnter(PointerEvent pointer) => Heard.Add($"{Name}:enter");
        public void OnPointerDown(PointerEvent pointer) => Heard.Add($"{Name}:down");
        public void OnPointerClick(PointerEvent pointer) => Heard.Add($"{Name}:click");
        public void OnPointerExit(PointerEvent pointer) => Heard.Add($"{Name}:exit");

        public void OnPointerUp(PointerEvent pointer)
        {
            Heard.Add($"{Name}:up");
            OnUp?.Invoke(pointer);
        }
    }

    private sealed class Dragged : Component, IBeginDrag, IDrag, IEndDrag
    {
        public List<string> Heard { get; set; } = [];

        public void OnBeginDrag(PointerEvent pointer) => Heard.Add("begin");
        public void OnDrag(PointerEvent pointer) => Heard.Add("drag");
        public void OnEndDrag(PointerEvent pointer) => Heard.Add("end");
    }

    private sealed class LeftHalfOnly : Component, IRaycastFilter
    {
        public bool IsRaycastLocationValid(Vector2 screenPoint) => screenPoint.X < World.Screen.Width / 2f;
    }
}
