/*
 * Keeps a worker blocked on an event while 0.3 seconds pass, checks that the clock advanced by all
 * of it, then releases the worker.
 */
using Vantorial.Engine;

namespace QV.Tests;

public sealed class DriverTests : TestWorld
{
    [Fact]
    public void Time_passes_in_full_while_files_load()
    {
        using var loaded = new ManualResetEventSlim();
        var work = World.Service<Workers>().Run(loaded.Wait);
        var before = World.Clock.UtcNow;
        Driver.Pass(0.3);
        Assert.Equal(0.3, (World.Clock.UtcNow - before).TotalSeconds, 0.001);
        loaded.Set();
        Driver.Until(() => work.Done, "the file");
    }
}
