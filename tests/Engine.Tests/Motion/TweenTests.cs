using System.Collections;
using System.Numerics;

namespace Vantorial.Engine.Tests.Motion;

public class TweenTests : IDisposable
{
    private readonly MotionWorld _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_tween_ends_at_its_exact_value_and_resumes_the_waiting_routine_in_the_same_frame()
    {
        var sceneObject = _game.Object();
        var arrived = new List<(Vector3, long)>();
        sceneObject.Transform.StartRoutine(Story());

        _game.Run(0.2);
        Assert.InRange(sceneObject.Transform.LocalPosition.X, 0.301f, 0.34f);
        while (arrived.Count == 0) _game.Frame(0.017);

        Assert.Equal((new Vector3(0.3f, 7, 0), _game.World.Clock.Frame), Assert.Single(arrived));
        Assert.InRange(_game.World.Clock.Time, 0.35, 0.37);

        IEnumerator Story()
        {
            yield return sceneObject.Transform.MoveTo(new Vector3(0.3f, 7, 0), 0.35f, Ease.BackOut);
            arrived.Add((sceneObject.Transform.LocalPosition, _game.World.Clock.Frame));
        }
    }

    [Fact]
    public void A_delayed_tween_starts_at_the_current_value()
    {
        var sceneObject = _game.Object();
        sceneObject.Transform.MoveTo(new Vector3(10, 0, 0), 1, delay: 0.5f);
        _game.Run(0.4);
        Assert.Equal(0, sceneObject.Transform.LocalPosition.X);
        sceneObject.Transform.LocalPosition = new(8, 0, 0);
        _game.Run(0.6);
        Assert.Equal(9, sceneObject.Transform.LocalPosition.X, 0.05f);
    }

    [Fact]
    public void Cancelling_tweens_keeps_the_values_and_resumes_waiting_routines()
    {
        var (first, second) = (_game.Object(), _game.Object());
        var ends = 0;
        IWait tween = first.Transform.ScaleTo(3, 1, then: () => ends++);
        second.Transform.TurnTo(90, 1, then: () => ends++);
        _game.Run(0.5);
        first.CancelTweens();
        _game.Run(1);
        Assert.Equal(2, first.Transform.LocalScale.X, 0.05f);
        Assert.Equal(90, second.Transform.Turn, 0.01f);
        Assert.Equal(1, ends);
        Assert.False(tween.KeepWaiting);
    }

    [Fact]
    public void A_tween_ends_when_its_target_is_destroyed()
    {
        var sceneObject = _game.Object();
        var counted = 0f;
        IWait tween = sceneObject.Count(0, 100, 1, value => counted = value);
        _game.Run(0.5);
        sceneObject.Destroy();
        _game.Run(1);
        Assert.InRange(counted, 45, 52);
        Assert.False(tween.KeepWaiting);
    }

    [Fact]
    public void Only_unscaled_tweens_continue_while_the_game_is_paused()
    {
        var sceneObject = _game.Object();
        _game.World.Clock.Rate = 0;
        sceneObject.Transform.MoveTo(new Vector3(5, 0, 0), 0.5f);
        sceneObject.Transform.ScaleTo(2, 0.5f, unscaled: true);
        _game.Run(1);
        Assert.Equal((0, 2), (sceneObject.Transform.LocalPosition.X, sceneObject.Transform.LocalScale.X));
    }

    [Fact]
    public void A_running_tween_allocates_nothing()
    {
        for (var i = 0; i < 20; i++) _game.Object().Transform.MoveTo(Vector3.One, 100, Ease.InOut);
        Assert.Equal(0, _game.Allocated());
    }
}
