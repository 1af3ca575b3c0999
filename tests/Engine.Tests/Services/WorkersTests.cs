using System.Collections;

namespace Vantorial.Engine.Tests.Services;

public sealed class WorkersTests : IDisposable
{
    private readonly World _world = new(new ManualTime());

    public void Dispose() => _world.Dispose();

    private sealed class Waiter : Component;

    [Fact]
    public void Routines_can_wait_for_background_work_and_get_its_errors()
    {
        World? current = null;
        Exception? error = null;
        IEnumerator Steps()
        {
            var work = _world.Service<Workers>().Run(() => current = World.Current);
            yield return work;
            Assert.Same(_world, work.Result);
            var broken = _world.Service<Workers>().Run(() => throw new InvalidDataException("torn"));
            yield return broken;
            error = broken.Error;
        }
        var routine = new SceneObject("waiter").Add<Waiter>().StartRoutine(Steps());
        for (var i = 0; i < 20_000 && !routine.Ended; i++, Thread.Sleep(1)) _world.Run();
        Assert.True(routine.Succeeded);
        Assert.Same(_world, current);
        Assert.Equal("torn", error?.Message);
    }
}
