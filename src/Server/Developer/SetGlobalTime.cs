using QV.Protocol.Debug;

namespace QV.Server;

public sealed class SetGlobalTime : Handler<SetGlobalTimeTravelRequest, SetGlobalTimeTravelResponse>
{
    public override SetGlobalTimeTravelResponse Handle(SetGlobalTimeTravelRequest request, Player player)
    {
        player.Game.Clock.Set(request.Time);
        return new();
    }
}
