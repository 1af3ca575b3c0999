using QV.Protocol.Auth;

namespace QV.Server;

/// <summary>Says nothing; the time and the configuration in the headers are what is asked for.</summary>
public sealed class WhoAmI : Handler<WhoAmiRequest, WhoAmiResponse>
{
    public override WhoAmiResponse Answer(WhoAmiRequest ask, Player player) => new();
}
