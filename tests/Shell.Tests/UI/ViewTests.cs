using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests.UI;

public sealed class ViewTests : PageTest
{
    [Fact]
    public void A_short_list_returns_its_items_before_requesting_new_ones()
    {
        var list = Place("list", 0, 0, 320, 100);
        list.Add<HorizontalGroup>();
        var content = list.Add<SimpleScrollContent>();
        var source = new Items(Place("Item", 0, 0, 5, 5));
        content.DataSource = source;
        content.ReloadData();
        World.Run();
        Assert.Equal([30, 40, 50], list.Children.Select(item => item.Rect.Width));
        content.ReloadData();
        Assert.Equal("item 0, item 1, item 2, back 0, back 1, back 2, item 0, item 1, item 2", string.Join(", ", source.Log));
        content.DataSource = null;
        var items = list.Children.ToList();
        content.ReloadData();
        Assert.All(items, item => Assert.False(item.IsAlive()));
        GC.KeepAlive(source);
    }

    [Fact]
    public void A_toggle_shows_its_state_and_formats_its_text()
    {
        var button = Place("sort", 0, 0, 100, 40);
        var (plain, lit) = (Place("plain", 0, 0, 100, 40, button), Place("lit", 0, 0, 100, 40, button));
        var labels = new[] { plain, lit }.Select(side => side.Add(new Label { Text = "By {label}" })).ToArray();
        var toggle = button.Add(new HighlightToggleButton { RegularBackground = plain, HighlightedBackground = lit });
        toggle.SetLabel("power");
        Assert.All(labels, label => Assert.Equal("By power", label.Text));
        Assert.Equal((true, false), (plain.Active, lit.Active));
        toggle.SetButtonState(HighlightToggleButton.ButtonState.Highlighted);
        Assert.Equal((false, true), (plain.Active, lit.Active));
    }

    [Fact]
    public void An_invalid_text_format_is_logged_and_the_text_unchanged()
    {
        var button = Place("sort", 0, 0, 100, 40);
        var label = button.Add(new Label { Text = "By {label:#5} {7}" });
        button.Add<HighlightToggleButton>().SetLabel("power");
        Assert.Equal("By {label:#5} {7}", label.Text);
        Assert.Contains("HighlightToggleButton label error", Assert.Single(Lines));
    }

    [Theory]
    [InlineData(ReactiveVisibility.Operation.Equal, "shop", true)]
    [InlineData(ReactiveVisibility.Operation.Equal, "shop_open", false)]
    [InlineData(ReactiveVisibility.Operation.Contains, "shop_open_now", true)]
    [InlineData(ReactiveVisibility.Operation.StartsWith, "shop_open", true)]
    [InlineData(ReactiveVisibility.Operation.EndsWith, "shop_open", false)]
    public void Reactions_of_a_component_show_or_hide_its_object(ReactiveVisibility.Operation operation, string awaited, bool isMatch)
    {
        foreach (var invert in new[] { false, true })
        {
            var sceneObject = Place("sign", 0, 0, 10, 10);
            var recorder = sceneObject.Add<Said>();
            var sign = sceneObject.Add(new Sign { Awaited = awaited, Comparison = operation, Invert = invert });
            sign.Setup(null, sceneObject.Add<LiteralTemplateSource>(), sign);
            recorder.Say!("shop");
            Assert.Equal(isMatch != invert, sceneObject.Active);
            sceneObject.Add<Said>();
            Assert.Throws<InvalidOperationException>(() => sign.Setup(null, sceneObject.Need<LiteralTemplateSource>(), sign));
        }
    }

    [Fact]
    public void A_switch_reacts_to_taps_and_a_slider_follows_the_finger()
    {
        var toggle = Page.Make("ui/toggle");
        toggle.Rect.SetInsetAndSize(20, 20, 50, 26);
        var slider = Page.Make("ui/slider");
        slider.Rect.SetInsetAndSize(20, 100, 200, 26);
        World.Run();
        World.Tap(toggle);
        Assert.True(toggle.Need<ButtonCheckbox>().IsChecked);
        World.Run(15);

        var (knob, values) = (slider.NeedBelow<Slider>(), new List<float>());
        knob.OnChanged.Add(values.Add);
        var at = MiddleOf(knob);
        World.Drag(at, at + new Vector2(45 * World.Screen.Scale, 0), 5);
        Assert.Equal(0.75f, knob.Value, 2);
        Assert.Equal(0.75f, values[^1], 2);
        World.Drag(at, at + new Vector2(900, 0));
        Assert.Equal(1, knob.Value);
        Assert.Equal(200, knob.Knob.GetInsetFromParentEdge(Edge.Left) + knob.Knob.Width);
    }

    [Fact]
    public void A_loaded_hero_starts_its_idle_animation()
    {
        var hero = new SceneObject("hero", World.PersistentScene.Root, layout: false);
        var figure = hero.Add<Figure>();
        hero.Add<AsyncSkeleton>().Setup(null, "figures/heroes/r1_fire_seer");
        Until(() => figure.Data is not null);
        Assert.Equal("Idle", figure.Animation);
        hero.Need<AsyncSkeleton>().Reset();
        Assert.Null(figure.Data);
    }

    [Fact]
    public void The_header_of_an_empty_list_is_hidden()
    {
        var list = Place("list", 0, 0, 320, 300);
        var (head, row) = (Place("head", 0, 0, 320, 30, list), Place("row", 0, 30, 320, 0, list));
        list.Add(new ChildTransformBasedVisibility { ElementsToHide = [head] });
        World.Run();
        Assert.False(head.Active);
        row.Rect.SetInsetAndSize(0, 30, 320, 50);
        World.Run();
        Assert.True(head.Active);
    }

    [Fact]
    public void A_proxy_shows_its_part_of_the_texture_in_which_the_element_is_painted()
    {
        var layout = Place("layout", 0, 0, 400, 200);
        var element = Place("element", 0, 0, 100, 50, layout);
        var sceneObject = Place("proxy", 0, 0, 100, 50);
        sceneObject.Add<RawImage>();
        sceneObject.Add<InteractiveItem>();
        sceneObject.Add<TouchInteractiveItemHandler>();
        var proxy = sceneObject.Add(new UIProxy { ProxiedElement = element.Rect });
        proxy.SetTexture(Picture.FromSvg("<svg xmlns='http://www.w3.org/2000/svg' width='400' height='200'/>"));
        Assert.Equal(new Box(0, 0.75f, 0.25f, 0.25f), sceneObject.Need<RawImage>().Region);
    }

    private sealed class Said : Component, IVisibilityReaction
    {
        public Action<string>? Say { get; private set; }

        public void SetReactionDelegate(Action<string> reaction) => Say = reaction;
    }

    private sealed class Sign : ReactiveVisibility
    {
        public string Awaited { get; init; } = "";

        protected override void ReactionHandler(string reaction) => ReactionComparer(Awaited, reaction);
    }

    private sealed class Items(SceneObject template) : ISimpleScrollDataSource
    {
        public List<string> Log { get; } = [];

        public int NumberOfItems(SceneObject container) => 3;
        public Vector2 SizeForItem(SceneObject container, int index) => new(30 + 10 * index, 20);

        public SceneObject Item(SceneObject container, int index)
        {
            Log.Add($"item {index}");
            return template.Copy();
        }

        public void RecycleItem(SceneObject container, int index, SceneObject obj)
        {
            Log.Add($"back {index}");
            obj.Destroy();
        }
    }
}
