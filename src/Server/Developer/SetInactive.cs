using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Lets the player seem absent since a given time, until the next request.</summary>
public sealed class SetInactive : Handler<SetInactiveRequest, SetInactiveResponse>
{
    public override SetInactiveResponse Handle(SetInactiveRequest request, Player player)
    {
        player.PretendAbsence(request.DateTimeUtc.ToDateTime());
        return new();
    }
}
