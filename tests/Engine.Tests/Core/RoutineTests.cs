using System.Collections;

namespace Vantorial.Engine.Tests.Core;

public sealed class RoutineTests : IDisposable
{
    private readonly World _world = new(new ManualTime());
    private readonly List<string> _log = [];
    private readonly Actor _actor;

    public sealed class Actor : Component;

    public RoutineTests() => _actor = new SceneObject("actor").Add<Actor>();

    public void Dispose() => _world.Dispose();

    private void Frame(int count = 1, double seconds = 1 / 64d)
    {
        for (var i = 0; i < count; i++)
        {
            ((ManualTime)_world.Clock.Source).Advance(seconds);
            _world.Step();
            _world.EndFrame();
        }
    }

    private IEnumerator Say(string name, object? wait = null, int times = 1)
    {
        try
        {
            for (var i = 0; i < times; i++)
            {
                _log.Add($"{name}{i}");
                yield return wait;
            }
            _log.Add($"{name} end");
        }
        finally { _log.Add($"{name} finally"); }
    }

    private IEnumerator Call(params object?[] steps)
    {
        foreach (var step in steps) yield return step;
        _log.Add("caller end");
    }

    [Fact]
    public void The_first_step_of_a_routine_runs_immediately()
    {
        var routine = _actor.StartRoutine(Say("a"));
        Assert.Equal(["a0"], _log);
        Assert.False(routine.Ended);
        Frame();
        Assert.True(routine.Succeeded);
    }

    public sealed class Starter : Component, IUpdate
    {
        public Routine? Started { get; private set; }
        public IEnumerator? Steps { get; set; }

        public void Update() => Started ??= StartRoutine(Steps!);
    }

    [Fact]
    public void Yielding_null_waits_for_the_next_frame()
    {
        foreach (var wait in new[] { null, Wait.Seconds(0), Wait.Until(() => true) })
        {
            var starter = new SceneObject("starter").Add<Starter>();
            starter.Steps = Call(wait);
            Frame();
            Assert.False(starter.Started!.Ended);
            Frame();
            Assert.True(starter.Started.Ended);
        }
    }

    [Fact]
    public void StartRoutineFast_returns_null_if_the_first_step_was_the_last()
    {
        Assert.Null(_actor.StartRoutineFast(Call()));
        Assert.NotNull(_actor.StartRoutineFast(Say("a")));

        _actor.Object.Active = false;
        _log.Clear();
        Assert.Null(_actor.StartRoutineFast(Call(Call())));
        Assert.Throws<InvalidOperationException>(() => _actor.StartRoutineFast(Say("b")));
        Assert.Equal(["caller end", "caller end", "b0", "b finally"], _log);

        IEnumerator Switch(bool on)
        {
            _actor.Object.Active = on;
            yield return null;
        }
        Assert.False(_actor.StartRoutineFast(Switch(on: true))!.Ended);
        Assert.True(_actor.StartRoutineFast(Switch(on: false))!.Stopped);
    }

    [Fact]
    public void The_first_step_of_StartRoutineFast_can_stop_other_routines_and_throws_to_the_caller()
    {
        IEnumerator Alone()
        {
            _actor.StopRoutines();
            yield return null;
            _log.Add("alone");
        }
        _actor.StartRoutine(Say("a", times: 9));
        _actor.StartRoutineFast(Alone());
        Frame();
        Assert.Equal(["a0", "a finally", "alone"], _log);

        _world.Failed = (_, _) => _log.Add("reported");
        Assert.Throws<InvalidOperationException>(() => _actor.StartRoutineFast(Call(42)));
        Assert.Equal("alone", _log[^1]);
    }

    [Fact]
    public void A_long_chain_of_routines_without_waits_ends_immediately()
    {
        static IEnumerator Chain(int left)
        {
            if (left > 0) yield return Chain(left - 1);
        }
        Assert.True(_actor.StartRoutine(Chain(200_000)).Succeeded);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 16)]
    [InlineData(2, 32)]
    public void Each_wait_uses_its_own_clock(int kind, int frames)
    {
        _world.Clock.Rate = 0.5;
        object wait = kind switch { 0 => Wait.Seconds(0), 1 => Wait.Real(0.25), _ => Wait.Seconds(0.25) };
        var routine = _actor.StartRoutine(Call(wait));
        Frame(frames - 1);
        Assert.False(routine.Ended);
        Frame();
        Assert.True(routine.Ended);
    }

    [Fact]
    public void An_infinite_wait_is_allowed()
    {
        var routine = _actor.StartRoutine(Call(Wait.Seconds(double.MaxValue)));
        Frame(3);
        Assert.False(routine.Ended);
    }

    [Fact]
    public void Several_routines_can_wait_for_one_and_continue_in_the_frame_of_its_end()
    {
        var slow = _actor.StartRoutine(Say("a", times: 2));
        var first = _actor.StartRoutine(Call(slow));
        var second = _actor.StartRoutine(Call(slow, slow));
        Frame();
        Assert.False(first.Ended || second.Ended);
        Frame();
        Assert.True(first.Ended && second.Ended);
    }

    [Fact]
    public void Routines_resume_in_the_order_of_their_start()
    {
        _actor.StartRoutine(Say("a", times: 2));
        new SceneObject("other").Add<Actor>().StartRoutine(Say("b", times: 2));
        _log.Clear();
        Frame();
        Assert.Equal(["a1", "b1"], _log);
    }

    [Fact]
    public void Stopping_runs_finally_blocks_and_resumes_waiting_routines_in_the_next_frame()
    {
        IEnumerator Outer()
        {
            try { yield return Say("inner", times: 9); }
            finally { _log.Add("outer finally"); }
        }
        var stopped = _actor.StartRoutine(Outer());
        var waiting = new SceneObject("other").Add<Actor>().StartRoutine(Call(stopped));
        Frame();
        _log.Clear();
        stopped.Stop();
        Assert.Equal(["inner finally", "outer finally"], _log);
        Assert.True(stopped is { Stopped: true, Succeeded: false });
        Assert.False(waiting.Ended);
        Frame();
        Assert.True(waiting.Succeeded);
    }

    [Fact]
    public void A_routine_can_stop_itself_and_start_another()
    {
        Routine? self = null;
        IEnumerator Steps()
        {
            yield return null;
            self!.Stop();
            _actor.StartRoutine(Say("next"));
            _log.Add("still in the same step");
            yield return null;
            _log.Add("never");
        }
        self = _actor.StartRoutine(Steps());
        Frame(3);
        Assert.Equal(["next0", "still in the same step", "next end", "next finally"], _log);
    }

    [Fact]
    public void A_routine_stops_when_its_object_is_deactivated_but_not_when_its_component_is_disabled()
    {
        var routine = _actor.StartRoutine(Say("a", times: 99));
        _actor.Enabled = false;
        Frame();
        Assert.False(routine.Ended);
        _actor.Object.Active = false;
        Assert.True(routine.Stopped);
        Assert.Equal("a finally", _log[^1]);
    }

    [Fact]
    public void An_exception_is_thrown_in_the_waiting_routine_or_reported_to_the_world()
    {
        var reported = new List<(string, Component?)>();
        _world.Failed = (error, owner) => reported.Add((error.Message, owner));
        IEnumerator Fail()
        {
            yield return null;
            throw new InvalidOperationException("lost");
        }
        var failing = _actor.StartRoutine(Fail());
        var careful = _actor.StartRoutine(Call(failing.Outcome));
        Frame();
        Assert.True(careful.Succeeded);
        Assert.Equal("lost", failing.Error?.Message);
        Assert.Empty(reported);

        var other = new SceneObject("other").Add<Actor>();
        var careless = other.StartRoutine(Call(_actor.StartRoutine(Fail())));
        Frame();
        Assert.False(careless.Succeeded);
        Assert.Same(other, Assert.Single(reported).Item2);
    }

    [Fact]
    public void An_exception_in_the_first_step_is_reported_once()
    {
        var reported = new List<Component?>();
        _world.Failed = (_, owner) => reported.Add(owner);
        var other = new SceneObject("other").Add<Actor>();
        IEnumerator Wait(bool quietly)
        {
            var failed = _actor.StartRoutine(Call(42));
            yield return quietly ? failed.Outcome : failed;
        }
        Assert.True(other.StartRoutine(Wait(quietly: true)).Succeeded);
        Assert.Empty(reported);
        Assert.False(other.StartRoutine(Wait(quietly: false)).Succeeded);
        Assert.Equal([other], reported);
        _actor.StartRoutine(Call(42));
        Assert.Equal([other, _actor], reported);
    }

    [Fact]
    public void A_wait_condition_that_throws_ends_its_routine()
    {
        var failing = _actor.StartRoutine(Call(Wait.Until(() => throw new InvalidOperationException("lost"))));
        var careful = _actor.StartRoutine(Call(failing.Outcome));
        Frame();
        Assert.Equal(("lost", false, true), (failing.Error?.Message, failing.Stopped, careful.Succeeded));
    }

    [Fact]
    public void A_long_chain_of_waiting_routines_ends_in_one_frame()
    {
        var last = _actor.StartRoutine(Call((object?)null));
        for (var i = 0; i < 50_000; i++) last = _actor.StartRoutine(Call(last));
        Frame();
        Assert.True(last.Succeeded);
    }

    [Fact]
    public void EndOfFrame_resumes_after_all_updates()
    {
        _actor.StartRoutine(Say("a", Wait.EndOfFrame, times: 2));
        new SceneObject("recorder").Add<ObjectTests.Recorder>().Entries = _log;
        _log.Clear();
        Frame();
        Assert.Equal(["first frame", "update", "late update", "a1"], _log);
    }
}
