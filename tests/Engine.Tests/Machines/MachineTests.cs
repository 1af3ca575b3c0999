using System.Collections;

namespace Vantorial.Engine.Tests.Machines;

/// <summary>An action that sends an event to its own machine while it is running, and can run other code.</summary>
public sealed class Restless : MachineAction
{
    public static readonly AsyncLocal<Action<Machine>?> Does = new();

    [Set] public bool Later { get; set; }

    protected internal override bool Enter()
    {
        if (!Later) Does.Value?.Invoke(Machine);
        return !Later;
    }

    protected internal override bool Update()
    {
        Does.Value?.Invoke(Machine);
        return false;
    }
}

public sealed class MachineTests : IDisposable
{
    private readonly World _world = new(new ManualTime());
    private readonly List<string> _errors = [];

    public MachineTests()
    {
        _world.Log.Written += (level, text) => { if (level == LogLevel.Error) _errors.Add(text); };
        _world.Service<TypeRegistry>().Add(typeof(Restless).Assembly, "Vantorial.Engine.Tests.Machines");
    }

    public void Dispose() => _world.Dispose();

    private MachineGraph Read(string xml) =>
        new MachineFiles(_world.Service<Assets>(), _world.Service<TypeRegistry>()).Read(Element.Parse($"<Machine>{xml}</Machine>", "test.xml"));

    private Machine Make(string xml) => new SceneObject("machine").Add(new Machine { Graph = Read(xml), MachineName = "own" });

    private string Problem(string xml) => Assert.Throws<BrokenFileException>(() => Read(xml)).Message;

    public sealed class Actor : Component
    {
        public string Log = "";

        public void Say(string text) => Log += text;

        public IEnumerator Walk()
        {
            Log += "<";
            yield return null;
            yield return null;
            Log += ">";
        }
    }

    [Fact]
    public void An_event_is_processed_completely_before_the_call_returns()
    {
        var machine = Make("""
            <State name="a"><On event="go" to="b"/></State>
            <State name="b" then="c"><Send event="no one waits for this"/></State>
            <State name="c"><Send event="on"/><Wait/><On event="on" to="d"/></State>
            <State name="d"/>
            <On event="kill" to="a"/>
            """);
        Assert.False(machine.Send("unknown"));
        Assert.True(machine.Send("go"));
        Assert.Equal("d", machine.StateName);
        machine.Send("kill");
        Assert.Equal("a", machine.StateName);
        Assert.Empty(_errors);
    }

    [Fact]
    public void Actions_run_in_sequence_and_wait_for_called_routines()
    {
        var machine = Make("""
            <State name="a"><On event="go" to="b"/></State>
            <State name="b" then="a"><Call operation="Say" with="1"/><Call operation="Walk"/><Call operation="Say" with="2"/></State>
            """);
        var actor = machine.Object.Add<Actor>();
        machine.Send("go");
        Assert.Equal("1<", actor.Log);
        _world.Run(4);
        Assert.Equal(("1<>2", "a"), (actor.Log, machine.StateName));
    }

    [Fact]
    public void A_caller_waits_until_it_is_released()
    {
        var machine = Make("""
            <State name="idle"><On event="match" to="show"/></State>
            <State name="show" then="idle"><Hold/><Wait seconds="0.1"/><Release/></State>
            """);
        string? name = null;
        machine.Entered += state => name ??= state.Name == "show" ? machine.MachineName : null;
        var call = machine.Call("match");
        Assert.Equal((call.Id, "own"), (name, machine.MachineName));
        Assert.True(call.KeepWaiting);
        _world.Run(8);
        Assert.False(call.KeepWaiting);

        Assert.False(machine.Call("nothing").KeepWaiting);
        var second = machine.Call("match");
        machine.Object.Destroy();
        Assert.False(second.KeepWaiting);
    }

    [Fact]
    public void A_disabled_machine_pauses_and_a_reactivated_one_restarts()
    {
        var machine = Make("""
            <Var name="score" kind="int" start="3"/>
            <State name="a"><On event="go" to="b"/></State>
            <State name="b" then="c"><Wait seconds="0.1"/></State>
            <State name="c"/>
            """);
        var score = machine.Get<int>("score");
        machine.Send("go");
        score.Value = 9;
        machine.Enabled = false;
        Assert.False(machine.Send("go"));
        _world.Run(20);
        machine.Enabled = true;
        Assert.Equal("b", machine.StateName);
        _world.Run(20);
        Assert.Equal("c", machine.StateName);
        machine.Object.Active = false;
        machine.Object.Active = true;
        Assert.Equal(("a", 3), (machine.StateName, score.Value));
        Assert.Same(score, machine.Get<int>("score"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Variables_are_kept_when_only_the_component_is_enabled(bool byAnObjectThatWakesUp)
    {
        var effect = new SceneObject("effect");
        var machine = effect.Add(new Machine { Graph = Read("""<Var name="size" kind="int" start="1"/><State name="a"/>"""), Enabled = false });
        machine.Set("size", 5);
        machine.Set("copy", 2);
        if (byAnObjectThatWakesUp)
        {
            var other = new SceneObject("other") { Active = false };
            other.Add(new Waker { Does = () => machine.Enabled = true });
            other.Active = true;
        }
        else machine.Enabled = true;
        Assert.Equal(("a", 5, 2), (machine.StateName, machine.Get<int>("size").Value, machine.Get<int>("copy").Value));
    }

    [Fact]
    public void Values_are_constants_or_variables()
    {
        var machine = Make("""
            <Var name="time" kind="float" start="9"/>
            <Var name="who" kind="object"/>
            <State name="a"><On event="go" to="b"/></State>
            <State name="b" then="c">
                <Wait seconds="$time"/>
                <Set field="Transform.position" value="1 2 3" on="$who"/>
                <Tween field="Transform.position" to="5 0 0" on="$who" seconds="0.1"/>
            </State>
            <State name="c"/>
            """);
        var guest = new SceneObject("guest", layout: false);
        machine.Set("time", 0f);
        machine.Set("who", guest);
        machine.Send("go");
        _world.Run(2);
        Assert.Equal(3, guest.Transform.LocalPosition.Z, 0.5f);
        _world.Run(10);
        Assert.Equal((5, 0, 0), (guest.Transform.LocalPosition.X, guest.Transform.LocalPosition.Y, guest.Transform.LocalPosition.Z));
    }

    [Fact]
    public void A_running_action_can_send_events_to_its_machine()
    {
        Restless.Does.Value = static machine => machine.Send("on");
        var machine = Make("""<State name="a"><Restless later="true"/><On event="on" to="b"/></State><State name="b"/>""");
        _world.Run(2);
        Assert.Equal("b", machine.StateName);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_machine_disabled_by_its_own_action_stops(bool wholeObject)
    {
        Restless.Does.Value = machine =>
        {
            machine.Send("on");
            if (wholeObject) machine.Object.Active = false;
            else machine.Enabled = false;
        };
        var machine = Make("""
            <State name="a"><On event="go" to="b"/></State>
            <State name="b"><Restless/><On event="on" to="c"/></State>
            <State name="c"><Call operation="Say" with="late"/></State>
            """);
        var actor = machine.Object.Add<Actor>();
        machine.Send("go");
        Assert.Equal("", actor.Log);
        machine.Object.Active = machine.Enabled = true;
        Assert.Equal(wholeObject ? ("", "a") : ("late", "c"), (actor.Log, machine.StateName));
    }

    [Fact]
    public void A_machine_starts_after_the_activation_of_its_tree_or_on_the_first_event()
    {
        var parent = new SceneObject("parent") { Active = false };
        var machine = new SceneObject("machine", parent).Add(new Machine { Graph = Read("""
            <State name="a"><Call operation="Walk" on="child"/><On event="go" to="b"/></State>
            <State name="b"/>
            """) });
        var actor = new SceneObject("child", machine.Object).Add<Actor>();
        parent.Active = true;
        Assert.Equal(("<", "a"), (actor.Log, machine.StateName));

        // Values that code sets during the activation are kept.
        parent.Active = false;
        new SceneObject("late", parent).Add(new Waker { Does = () => { machine.Set("x", 5); machine.Send("go"); } });
        parent.Active = true;
        Assert.Equal(("b", 5), (machine.StateName, machine.Get<int>("x").Value));
        Assert.Empty(_errors);
    }

    private sealed class Waker : Component
    {
        public required Action Does { get; init; }

        protected override void OnEnabled() => Does();
    }

    [Fact]
    public void A_paused_wait_continues_with_the_remaining_time()
    {
        var machine = Make("""<State name="a" then="b"><Wait seconds="0.2"/></State><State name="b"/>""");
        _world.Run(6);
        machine.Enabled = false;
        _world.Run(20);
        machine.Enabled = true;
        _world.Run(4);
        Assert.Equal("a", machine.StateName);
        _world.Run(4);
        Assert.Equal("b", machine.StateName);
    }

    [Fact]
    public void Waiting_allocates_nothing()
    {
        Make("""<State name="a"><Wait seconds="1000"/></State>""");
        _world.Run(100);
        Assert.InRange(Allocations.Of(() => _world.Run(600)), 0, 64);
    }

    [Fact]
    public void An_endless_loop_is_stopped_and_logged()
    {
        var machine = Make("""<State name="a" then="b"/><State name="b" then="a"/>""");
        Assert.Contains("is in an endless loop", Assert.Single(_errors));
        Assert.True(machine.IsAlive());
    }

    [Theory]
    [InlineData("""<State name="a"><Hold/></State>""", "a caller held in a waits forever")]
    [InlineData("""<State name="a" then="b"><Hold/></State><State name="b" then="a"/>""", "a caller held before b may wait forever")]
    [InlineData("""<State name="a" then="b"><Hold/><Wait/><Release/><On event="kill" to="b"/></State><State name="b"/>""",
        "a caller held before b may wait forever")]
    [InlineData("""<State name="a" then="b"><Hold/><Restless/><Release/></State><State name="b"/><On event="kill" to="b"/>""",
        "a caller held before b may wait forever")]
    [InlineData("""<State name="a"><Wait/><Hold/><Release/></State>""", "the caller has already continued")]
    [InlineData("""<State name="a"><On event="x" to="c"/></State>""", "there is no state c")]
    [InlineData("""<State name="a" than="b"/><State name="b"/>""", "State has no field \"than\"; did you mean then?")]
    [InlineData("""<State name="a"><Wiat/></State>""", "there is no action Wiat; did you mean Wait?")]
    [InlineData("""<State name="a"><Wait secnds="3"/></State>""", "Wait has no field \"secnds\"; did you mean seconds?")]
    [InlineData("""<State name="a"><Send/></State>""", "Send needs event")]
    [InlineData("""<State name="a"><Set field="Image.colour" value="#fff"/></State>""", "Image has no field \"colour\"; did you mean color?")]
    [InlineData("""<State name="a"><Set field="Image.color" value="red"/></State>""", "red")]
    [InlineData("""<State name="a"><Tween field="Label.text" to="x"/></State>""", "Label.text is made of no numbers")]
    [InlineData("""<State name="a"><Spawn template="nowhere"/></State>""", "there is no template nowhere")]
    [InlineData("""<Var name="x" kind="int" start="y"/><State name="a"/>""", "start=\"y\"")]
    [InlineData("""<Var name="x" kind="object" start="y"/><State name="a"/>""", "files can't write a SceneObject")]
    public void Invalid_graphs_are_rejected(string xml, string message) => Assert.Contains(message, Problem(xml));

    [Theory]
    [InlineData("""<Call operation="Sing"/>""", "Call in the state a has an invalid call: no component on \"machine\" has a method Sing")]
    [InlineData("""<Call operation="Sing" on="nobody"/>""", "Call in the state a finds no object \"nobody\" below this one")]
    [InlineData("""<Set field="Label.text" value="x"/>""", "Set in the state a finds no Label on \"machine\"")]
    [InlineData("""<Play name="jump" on="player"/>""", "Play in the state a finds no jump to play on \"player\"")]
    [InlineData("""<Send event="go" to="player"/>""", "Send in the state a finds no machine on \"player\"")]
    [InlineData("""<Call operation="Say" with="x"/><Play on="player"/><Call operation="Sing" on="$later"/><Send event="go"/>""", null)]
    public void The_content_check_finds_missing_targets_of_actions(string action, string? mistake)
    {
        var machine = Make($"""<State name="idle"/><State name="a">{action}</State>""");
        machine.Object.Add<Actor>();
        new SceneObject("player", machine.Object).Add(new ClipPlayer { Clip = new AnimationClip("wave"), PlaysAtOnce = false });
        Assert.Equal(mistake is null ? [] : [mistake], ((IContentCheck)machine).FindMistakes());
    }

    [Fact]
    public void A_held_call_can_be_released_on_any_path() => Read("""
        <State name="tap" then="a"><Hold/><Wait/><On event="kill" to="gone"/></State>
        <State name="gone"><Destroy/></State>
        <State name="a"><On event="match" to="b"/></State>
        <State name="b" then="a"><Hold/><Wait/><Release/><On event="kill" to="c"/></State>
        <State name="c" then="a"><Release/></State>
        """);

    /// <summary>They would exceed the stack if each called the check of the next one.</summary>
    [Fact]
    public void A_held_call_can_be_released_after_thousands_of_states() => Read("""<State name="0" then="1"><Hold/></State>"""
        + string.Concat(Enumerable.Range(1, 10_000).Select(static i => $"""<State name="{i}" then="{i + 1}"/>"""))
        + """<State name="10001"><Release/></State>""");

    [Fact]
    public void Variables_exist_before_the_machine_starts()
    {
        var parent = new SceneObject("home") { Active = false };
        var machine = new SceneObject("machine", parent).Add(new Machine { Graph = Read("""<Var name="alive" kind="bool" start="true"/><State name="a"/>""") });
        var alive = machine.Get<bool>("alive");
        parent.Active = true;
        Assert.True(alive.Value);
    }

    /// <summary>Records when its state is left.</summary>
    public sealed class Farewell : MachineAction
    {
        protected internal override bool Enter() => true;
        protected internal override void LeaveState() => Machine.Object.Need<Actor>().Say("bye");
    }

    [Fact]
    public void Finished_actions_are_notified_when_their_state_is_left()
    {
        var graph = new MachineGraph
        {
            States =
            [
                new() { Name = "a", Actions = [static () => new Farewell()], Transitions = new Dictionary<string, string> { ["go"] = "b" } },
                new() { Name = "b" },
            ],
        };
        var sceneObject = new SceneObject("machine");
        var actor = sceneObject.Add<Actor>();
        var machine = sceneObject.Add(new Machine { Graph = graph });
        _world.Run(5);
        Assert.Equal("", actor.Log);
        machine.Send("go");
        Assert.Equal("bye", actor.Log);
    }
}
