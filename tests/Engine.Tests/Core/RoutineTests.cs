using System.Collections;
using Vantorial.Engine;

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

    private IEnumerator Call(params object?[] waits)
    {
        foreach (var wait in waits) yield return wait;
        _log.Add("caller end");
    }

    [Fact]
    public void The_first_step_runs_inside_the_call()
    {
        var routine = _actor.StartRoutine(Say("a"));
        Assert.Equal(["a0"], _log);
        Assert.False(routine.Ended);
        Frame();
        Assert.True(routine.Succeeded);
        Assert.Null(_actor.StartRoutineFast(Call()));
    }

    [Fact]
    public void A_chain_that_never_waits_ends_at_once_however_long_it_is()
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
    public void Waits_follow_their_own_clock(int kind, int frames)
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
    public void Waiting_for_ever_is_fine()
    {
        var routine = _actor.StartRoutine(Call(Wait.Seconds(double.MaxValue)));
        Frame(3);
        Assert.False(routine.Ended);
    }

    [Fact]
    public void Several_may_wait_for_one_and_go_on_in_the_frame_in_which_it_ends()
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
    public void Routines_go_on_in_the_order_of_their_start()
    {
        _actor.StartRoutine(Say("a", times: 2));
        new SceneObject("other").Add<Actor>().StartRoutine(Say("b", times: 2));
        _log.Clear();
        Frame();
        Assert.Equal(["a1", "b1"], _log);
    }

    [Fact]
    public void Stopping_runs_the_finally_blocks_inner_ones_first_and_who_waited_goes_on_next_frame()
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
    public void A_routine_may_stop_itself_and_start_its_successor()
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
    public void A_routine_ends_with_its_object_but_not_with_the_switch_of_its_component()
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
    public void An_error_goes_to_who_waits_else_to_the_world_with_its_owner()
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
    public void The_end_of_the_frame_comes_after_all_updates()
    {
        _actor.StartRoutine(Say("a", Wait.EndOfFrame, times: 2));
        new SceneObject("diary").Add<ObjectTests.Diary>().Pages = _log;
        _log.Clear();
        Frame();
        Assert.Equal(["first frame", "update", "late update", "a1"], _log);
    }
}
