using Vantorial.Engine;

namespace QV;

public sealed class GuildWarFeature : Feature
{
    public override void Register(World world) => world.Service<PollingManager>().Add(new GuildWarMatchPoll());
}
