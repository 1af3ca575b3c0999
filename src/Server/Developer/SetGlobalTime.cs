using QV.Protocol.Debug;

namespace QV.Server;

public sealed class SetGlobalTime : Handler<SetGlobalTimeTravelRequest, SetGlobalTimeTravelResponse>
{
    public override SetGlobalTimeTravelResponse Handle(SetGlobalTimeTravelRequest request, Player player)
    {
        try { player.Game.Clock.Set(request.Time); }
        catch (ArgumentException error) { throw new Refusal(error.Message); }
        return new();
    }
}
