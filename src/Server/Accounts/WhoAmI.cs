using QV.Protocol.Auth;

namespace QV.Server;

/// <summary>Returns an empty response. Clients need only the time and the configuration version in its headers.</summary>
public sealed class WhoAmI : Handler<WhoAmiRequest, WhoAmiResponse>
{
    public override WhoAmiResponse Handle(WhoAmiRequest request, Player player) => new();
}
