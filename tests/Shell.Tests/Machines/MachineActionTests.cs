using System.Numerics;
using QV.Tests.UI;
using Vantorial.Engine;

namespace QV.Tests.Machines;

public sealed class MachineActionTests : PageTest
{
    /// <summary>Returns a state machine that starts with the action and ends with the event "done".</summary>
    private Machine Run(string action) => Page.Add(new Machine
    {
        Graph = MachineGraph.Parse($"""
            <Machine>
                <Var name="way" kind="vector3"/><Var name="text" kind="text"/>
                <Var name="damage" kind="int" start="1500"/><Var name="most" kind="float" start="7"/>
                <State name="works">{action}<On event="done" to="over"/></State>
                <State name="over"/>
            </Machine>
            """),
    });

    [Theory]
    [InlineData(false, 200)]
    [InlineData(true, 100)]
    public void A_rectangle_has_its_final_size_one_frame_before_the_machine_goes_on(bool reverse, float width)
    {
        var panel = Place("panel", 0, 0, 100, 40);
        var machine = Run($"""<LayoutRectResize target="panel" toSize="200 80" time="0.25" reverse="{(reverse ? "true" : "false")}" finishEvent="done"/>""");
        Frames(8);
        Assert.Equal(150, panel.Rect.Width, 0.01f);
        Frames(8);
        Assert.Equal((width, "works"), (panel.Rect.Width, machine.StateName));
        Frames();
        Assert.Equal("over", machine.StateName);
    }

    [Fact]
    public void A_rectangle_takes_the_size_of_another()
    {
        var (panel, _) = (Place("panel", 0, 0, 100, 40), Place("room", 0, 0, 30, 20));
        Run("""<LayoutRectResizeObject target="panel" destination="room" time="0"/>""");
        Frames();
        Assert.Equal(new Vector2(30, 20), panel.Rect.Size);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Colours_are_evenly_spaced_in_time_and_texts_only_change_on_request(bool texts)
    {
        var image = Place("panel", 0, 0, 100, 40).Add<Image>();
        var label = new SceneObject("label", image.Object).Add<Label>();
        Color[] colors = [new(1, 0, 0), new(0, 1, 0), new(0, 0, 1)];
        var machine = Run($"""
            <UIColorInterpolate target="panel" recursive="true" modifyText="{(texts ? "true" : "false")}" colors="#f00 #0f0 #00f" time="2"
                finishEvent="done"/>
            """);
        Assert.Equal(colors[0], image.Color);
        Frames(64);
        Assert.Equal((colors[1], texts ? colors[1] : Color.White), (image.Color, label.Color));
        Frames(65);
        Assert.Equal((colors[2], "over"), (image.Color, machine.StateName));
    }

    [Fact]
    public void A_loading_picture_stays_invisible_and_a_disabled_button_stays_dark()
    {
        var button = Button("panel");
        var waiting = Place("icon", 0, 0, 40, 40, button.Object).Add<Image>();
        waiting.Object.Add<AsyncImage>().Setup(null, "pictures/icons/affinity_fire");
        button.Disabled = true;
        Run("""<UIColorInterpolate target="panel" recursive="true" colors="#f00 #0f0" time="2"/>""");
        Assert.Equal((0f, 0.4f), (waiting.Color.A, button.Get<Image>()!.Color.R));
    }

    [Fact]
    public void A_gradient_needs_two_colours() =>
        Assert.Contains("Define at least 2 colors to make a gradient.",
            Assert.Throws<BrokenFileException>(() => Run("""<UIColorInterpolate colors="#f00"/>""")).Message);

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, true)]
    public void Emitters_are_switched_permanently_or_for_the_duration_of_the_state(bool resets, bool emitsAfterwards)
    {
        var sparks = new SceneObject("part", Page).Add<ParticleSystem>();
        var machine = Run($"""<EnableEmitters activate="false" resetOnExit="{(resets ? "true" : "false")}"/>""");
        Frames(3);
        Assert.False(sparks.Emits);
        machine.Send("done");
        Assert.Equal(emitsAfterwards, sparks.Emits);
    }

    /// <summary>For example, an effect that has already been destroyed.</summary>
    [Theory]
    [InlineData("""<UIColorInterpolate target="$effect" colors="#f00 #0f0" time="0.1" finishEvent="done"/>""")]
    [InlineData("""<LayoutRectResize target="$effect" toSize="200 80" time="0.1" finishEvent="done"/>""")]
    [InlineData("""<LayoutRectResizeObject destination="$effect" time="0.1" finishEvent="done"/>""")]
    [InlineData("""<EnableEmitters target="$effect" resetOnExit="true"/><Send event="done"/>""")]
    public void A_machine_goes_on_if_the_target_of_an_action_is_missing(string action)
    {
        var machine = Run(action);
        Frames(12);
        Assert.Equal(("over", ""), (machine.StateName, string.Concat(Lines)));
    }

    [Theory]
    [InlineData("{0:+} of {1}, {2}", "1.5k of 7, ", "")]
    [InlineData("{0:#}", "as before", "Error: the machine on \"page\" can't write a text: The format of '#' is invalid.")]
    public void A_text_is_formatted_from_variables_and_unchanged_if_the_format_is_invalid(string format, string text, string error)
    {
        var machine = Run($"""<Store in="text" value="as before"/><FormatString format="{format}" variables="damage most nothing" storeResult="text"/>""");
        Assert.Equal((text, error), (machine.Get<string>("text").Value, string.Concat(Lines)));
    }

    [Fact]
    public void Consecutive_random_directions_differ()
    {
        World.Random = new Random(7);
        var machine = Run("""<BiasedRandomVector storeVector="way"/>""");
        Vector3 previous = default;
        for (var i = 0; i < 50; i++)
        {
            machine.Restart();
            var direction = machine.Get<Vector3>("way").Value;
            Assert.Equal(1, direction.Length(), 0.001f);
            Assert.True(direction.Y > 0.7f);
            // A tenth of the range is near the last value. Only one in thousands of values may fall there.
            Assert.True(Vector3.Distance(direction, previous) > 0.05f, $"{direction} after {previous}");
            previous = direction;
        }
    }
}
