using Vantorial.Engine;

namespace QV.Tests.Machines;

public sealed class MachineGalleryTests : TestWorld
{
    [Fact]
    public void Steps_run_one_after_another_and_can_be_stopped_together()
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
