using QV.Protocol.Debug;

namespace QV.Server;

public sealed class SetGlobalTime : Handler<SetGlobalTimeTravelRequest, SetGlobalTimeTravelResponse>
{
    public override SetGlobalTimeTravelResponse Answer(SetGlobalTimeTravelRequest ask, Player player)
    {
        player.Realm.Clock.Set(ask.Time);
        return new();
    }
}
