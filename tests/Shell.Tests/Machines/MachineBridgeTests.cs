using System.Collections;
using Vantorial.Engine;

namespace QV.Tests.Machines;

public sealed class MachineBridgeTests : TestWorld
{
    private readonly List<(Machine Machine, string Name)> _heard = [];
    private readonly Clerk _caller;

    public MachineBridgeTests() => _caller = new SceneObject("caller").Add<Clerk>();

    private sealed class Clerk : Component;

    /// <summary>Returns a state machine that holds its caller until the test releases it.</summary>
    private Machine Make(string name, bool holds = true)
    {
        var machine = new SceneObject(name).Add(new Machine
        {
            MachineName = name,
            Graph = new() { States = [new() { Name = "idle", Transitions = new Dictionary<string, string> { ["Attack"] = "show" } }, new() { Name = "show" }] },
        });
        machine.Entered += state =>
        {
            if (state.Name != "show") return;
            _heard.Add((machine, machine.MachineName));
            if (holds) MachineBridge.Instance.IncrementWait(machine.MachineName);
        };
        return machine;
    }

    private Routine Run(IEnumerator steps) => _caller.StartRoutine(steps);

    [Fact]
    public void A_call_ends_immediately_if_the_machine_does_not_hold_it()
    {
        Assert.True(Run(_caller.DispatchBridgedEvent(Make("moth", holds: false), "Attack")).Ended);
        Assert.Equal("1", Assert.Single(_heard).Name);
        Assert.Equal(2u, MachineBridge.Instance.GetInvokationID());
    }

    [Fact]
    public void The_caller_waits_until_the_machine_releases_the_call()
    {
        var machine = Make("moth");
        var call = Run(_caller.DispatchBridgedEvent(machine, "Attack"));
        Frames(3);
        Assert.Equal((false, "moth"), (call.Ended, machine.MachineName));
        MachineBridge.Instance.DecrementWait(_heard[0].Name);
        Frames();
        Assert.True(call.Ended);
        Assert.Empty(Lines);
    }

    [Fact]
    public void A_call_to_several_machines_ends_with_the_last_one()
    {
        var machines = new[] { Make("moth"), Make("frog") };
        var call = Run(_caller.MultiDispatchBridgedEvent(machines, "Attack", machine => machine.SetMachineVar("who", machine.Name)));
        Assert.Equal([(machines[0], "1"), (machines[1], "1")], _heard);
        Assert.Equal("frog", machines[1].GetMachineVar("who"));
        MachineBridge.Instance.DecrementWait("1");
        Frames(2);
        Assert.False(call.Ended);
        MachineBridge.Instance.DecrementWait("1");
        Frames();
        Assert.True(call.Ended);
    }

    [Fact]
    public void Calling_a_busy_machine_and_releasing_twice_are_reported()
    {
        var machine = Make("moth");
        Run(_caller.DispatchBridgedEvent(machine, "Attack"));
        Run(_caller.DispatchBridgedEvent(machine, "Attack"));
        MachineBridge.Instance.DecrementWait("77");
        MachineBridge.Instance.DecrementWait("77");
        Assert.Equal(["Error: Multiple calls into this fsm!" + machine, "Error: Decrementing compeletion past zero."], Lines);
        Assert.False(MachineBridge.Instance.IsWaiting("77"));
    }

    [Fact]
    public void Kill_is_sent_to_the_machine_and_clip_events_reach_the_ancestors()
    {
        var machine = new SceneObject("moth").Add(new Machine
        {
            Graph = new() { States = [new() { Name = "lives", Transitions = new Dictionary<string, string> { ["Kill"] = "gone" } }, new() { Name = "gone" }] },
        });
        machine.Object.Add<MachineEventHook>();
        machine.Object.Send("Kill");
        Assert.Equal("gone", machine.StateName);

        var listener = machine.Object.Add<Listener>();
        var hook = new SceneObject("wing", machine.Object).Add<AnimatorEventHook>();
        hook.AnimatorEvent("card-landed");
        Assert.Equal("card-landed", listener.Heard);
        listener.Destroy();
        hook.AnimatorEvent("card-landed");
        Assert.Contains("AnimatorEventHook", Assert.Single(Lines));
    }

    private sealed class Listener : Component
    {
        public string? Heard { get; private set; }

        public void AnimatorEventHook(string what) => Heard = what;
    }
}
