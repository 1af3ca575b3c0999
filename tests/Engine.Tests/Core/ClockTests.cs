namespace Vantorial.Engine.Tests.Core;

public sealed class ClockTests
{
    [Fact]
    public void Game_time_stands_still_until_all_pauses_have_ended()
    {
        var time = new ManualTime();
        using var world = new World(time);
        var first = world.Clock.Pause();
        var second = world.Clock.Pause();
        world.Clock.Rate = 2;
        Assert.Equal(0, TimeOfFrame());
        first.Dispose();
        first.Dispose();
        Assert.Equal(0, TimeOfFrame());
        second.Dispose();
        Assert.Equal(0.125, TimeOfFrame());

        double TimeOfFrame()
        {
            var before = world.Clock.Time;
            time.Advance(0.0625);
            world.Step();
            world.EndFrame();
            Assert.Equal(world.Clock.Time - before, world.Clock.Delta);
            return world.Clock.Delta;
        }
    }
}
