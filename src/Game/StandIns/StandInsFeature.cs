using Vantorial.Engine;

namespace QV;

/// <summary>
/// Stand-ins for services that a desktop lacks, so that developers can try everything that depends on them. Without the
/// developers' tools they are not available. A platform replaces them.
/// </summary>
public sealed class StandInsFeature : Feature
{
    public override void Register(World world)
    {
        world.Provide<PlatformAccount>(new LocalPlatformAccount());
        world.Provide<PushService>(new LocalPushService());
        world.Provide<ReviewService>(new LocalReviewService());
    }
}
