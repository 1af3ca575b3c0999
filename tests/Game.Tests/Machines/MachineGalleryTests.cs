using Vantorial.Engine;

namespace QV.Tests.Machines;

public sealed class MachineGalleryTests : TestWorld
{
    [Fact]
    public void The_next_performer_begins_when_the_one_before_is_done_and_all_stop_when_somebody_has_had_enough()
    {
        var scene = World.Load("Machines");
        Machine Of(string name) => scene.Find(name)!.Need<Machine>();
        Of("stage").Send("begin");
        Assert.Equal(("first", "playing", "resting"), (Of("stage").StateName, Of("frog").StateName, Of("goose").StateName));
        for (var frames = 0; frames < 300 && Of("frog").StateName == "playing"; frames++) Frames();
        Frames();
        Assert.Equal(("second", "playing"), (Of("stage").StateName, Of("goose").StateName));
        Of("stage").Send("enough");
        Assert.Equal(("closed", "leaving"), (Of("stage").StateName, Of("goose").StateName));
    }
}
