/*
 * Exercises the state machine of an Animator: triggers, fades, speed, restarts and the hooks of
 * state behaviours. xUnit makes a new instance for each test, so the constructor builds a fresh
 * world with a door whose x position shows how far its state has played. Tests set parameters, let
 * time pass through MotionWorld and compare the state, the position or the shared _story list.
 * Adding the door already enters its first state, so _story begins with "+shut".
 */
namespace Vantorial.Engine.Tests.Motion;

public class AnimatorTests : IDisposable
{
    private readonly MotionWorld _game = new();
    private readonly Animator _door;
    private readonly List<string> _story = [];

    public sealed class Teller(List<string> story) : StateBehaviour
    {
        public int Updates { get; private set; }
        public override void Enter(Animator animator, AnimatorState state) => story.Add($"+{state.Name}");
        public override void Update(Animator animator, AnimatorState state) => Updates++;
        public override void Leave(Animator animator, AnimatorState state) => story.Add($"-{state.Name}");
    }

    public AnimatorTests()
    {
        // The clip moves x from one value to another within 1 second, so x tells both the state
        // and its progress. Invariant formatting keeps the decimal point in every culture; a
        // decimal comma would read as the separator between keys.
        AnimatorState State(string name, float from, float to, params AnimatorTransition[] transitions) => new()
        {
            Name = name,
            Tag = name is "shut" or "open" ? "still" : "moving",
            Clip = new AnimationClip(name).Move("Transform.position.x", Curve.Parse(FormattableString.Invariant($"0 {from} linear, 1 {to}"))),
            Transitions = transitions,
            Behaviours = [() => new Teller(_story)],
        };
        static AnimatorTransition Way(string to, string? when = null, float? after = null, float fade = 0) =>
            new() { To = to, When = when is null ? [] : [AnimatorCondition.Parse(when)], After = after, Fade = fade };

        // The door starts in shut, the state listed first. The last array holds transitions that
        // belong to no single state: a wind above 5 leads to blown from elsewhere, and blown has
        // its own way back below 1.
        var graph = new AnimatorGraph(
            [new("push", AnimatorParameterKind.Trigger), new("locked", AnimatorParameterKind.Bool), new("wind", AnimatorParameterKind.Float)],
            [
                new([
                    State("shut", 0, 0, Way("opening", "push")),
                    State("opening", 0, 10, Way("open", after: 1)),
                    State("open", 10, 10, Way("shut", "locked", fade: 0.5f)),
                    State("blown", 20, 20, Way("shut", "wind < 1")),
                ], [Way("blown", "wind > 5")]),
            ]);
        _door = _game.Object("door").Add(new Animator { Graph = graph });
    }

    public void Dispose() => _game.Dispose();

    private float Place => _door.Transform.LocalPosition.X;

    [Fact]
    public void A_trigger_waits_for_a_transition_that_uses_it()
    {
        _door.SetFloat("wind", 9);
        _game.Frame();
        _door.SetTrigger("push");
        _game.Run(0.2);
        // No transition out of blown asks for push, so the trigger stays set until shut passes to
        // opening.
        Assert.Equal(("blown", true), (_door.State()!.Name, _door.GetBool("push")));
        _door.SetFloat("wind", 0);
        _game.Run(0.1);
        Assert.Equal(("opening", "moving", false), (_door.State()!.Name, _door.State()!.Tag, _door.GetBool("push")));
        _game.Run(1);
        Assert.Equal(("open", 10), (_door.State()!.Name, Place));
        Assert.Equal(["+shut", "-shut", "+blown", "-blown", "+shut", "-shut", "+opening", "-opening", "+open"], _story);
        Assert.InRange(_door.GetBehaviour<Teller>()!.Updates, 1, 3);
    }

    [Fact]
    public void A_state_blends_from_the_previous_pose()
    {
        _door.Play("open");
        _game.Frame();
        _door.SetBool("locked", true);
        _game.Frame();
        _game.Run(0.25);
        // Halfway through the fade of 0.5 seconds, the door is midway between the 10 of open and
        // the 0 of shut.
        Assert.Equal(5, Place, 0.01f);
        _game.Run(0.25);
        Assert.Equal(0, Place, 0.01f);
    }

    [Fact]
    public void Fields_that_the_next_state_does_not_animate_are_reset_once()
    {
        AnimatorState State(string name, string? field, string to, float fade) => new()
        {
            Name = name,
            Clip = field is null ? null : new AnimationClip(name).Move(field, Curve.Constant(5)),
            Transitions = [new() { To = to, After = 1, When = [new("go", AnimatorTest.On)], Fade = fade }],
        };
        var sceneObject = _game.Object("leaf");
        // Set before the Animator is added, because 2 is the value to which the field returns when
        // plain, which has no clip, takes over.
        sceneObject.Transform.LocalScale = new(2, 1, 1);
        var leaf = sceneObject.Add(new Animator
        {
            Graph = new([new("go", AnimatorParameterKind.Trigger)],
                [new([State("grown", "Transform.scale.x", "plain", 0.5f), State("plain", null, "grown", 0)], [])]),
        });
        _game.Frame();
        Assert.Equal(5, sceneObject.Transform.LocalScale.X);
        leaf.SetTrigger("go");
        _game.Frame();
        _game.Run(0.25);
        // Half of the way from 5 back to 2 is done: 5 - 3 * 0.5 = 3.5.
        Assert.Equal(3.5f, sceneObject.Transform.LocalScale.X, 0.01f);
        _game.Run(0.5);
        Assert.Equal(2, sceneObject.Transform.LocalScale.X);
        // The reset is over, so a value written from outside must survive; restoring the field in
        // later frames would bring back 2.
        sceneObject.Transform.LocalScale = new(3, 1, 1);
        _game.Run(0.5);
        Assert.Equal(3, sceneObject.Transform.LocalScale.X);
    }

    [Fact]
    public void Speed_0_keeps_the_pose()
    {
        _door.Play("opening");
        _game.Run(0.5);
        _door.Speed = 0;
        _game.Run(1);
        Assert.Equal(5, Place, 0.1f);
        _door.Speed = 2;
        _game.Run(0.2);
        // The pose was held at 5, and 0.2 seconds at double speed add 4.
        Assert.Equal(9, Place, 0.1f);
    }

    [Fact]
    public void Reactivating_the_object_restarts_the_animator_and_enabling_the_component_continues_it()
    {
        _door.SetTrigger("push");
        _game.Run(0.5);
        _door.Enabled = false;
        _game.Run(0.5);
        _door.Enabled = true;
        // The clip must still be near 0.5 here. Had time run while the component was disabled, the
        // door would have passed on to open.
        _game.Frame();
        Assert.Equal("opening", _door.State()!.Name);

        _door.SetBool("locked", true);
        _door.Object.Active = false;
        _door.SetTrigger("push");
        _door.Object.Active = true;
        // The locked set before deactivation is lost, but the push set while inactive is kept, so
        // parameters must be cleared on the way out and not on the way back. No frame follows that
        // could use up push.
        Assert.Equal(("shut", false, true), (_door.State()!.Name, _door.GetBool("locked"), _door.GetBool("push")));
    }

    public sealed class Impatient : StateBehaviour
    {
        public override void Enter(Animator animator, AnimatorState state) => animator.Play("later");
    }

    [Fact]
    public void A_behaviour_can_switch_the_state_when_it_is_entered()
    {
        AnimatorState State(string name, params Func<StateBehaviour>[] behaviours) => new() { Name = name, Behaviours = behaviours };
        var animator = _game.Object().Add(new Animator
        {
            Graph = new([], [new([State("first", () => new Impatient(), () => new Teller(_story)), State("later", () => new Teller(_story))], [])]),
        });
        Assert.Equal("later", animator.State()!.Name);
        // Play inside Enter cuts the entry of first short: its second behaviour, a Teller, is
        // neither entered nor left. The "+shut" comes from the door of the constructor.
        Assert.Equal(["+shut", "+later"], _story);
    }

    [Fact]
    public void A_transition_to_an_unknown_state_is_rejected()
    {
        var state = new AnimatorState { Name = "a", Transitions = [new() { To = "b" }] };
        Assert.Contains("b", Assert.Throws<FormatException>(() => new AnimatorGraph([], [new([state], [])])).Message);
    }

    [Fact]
    public void A_running_animator_allocates_nothing()
    {
        _door.Play("opening");
        // At this speed opening takes 100 seconds, which keeps its transition to open away from
        // the measured frames.
        _door.Speed = 0.01f;
        Assert.Equal(0, _game.Allocated());
    }
}
