using QV.Protocol.Auth;

namespace QV.Server;

/// <summary>Signs in the device's player.</summary>
public sealed class Authenticate : SignIn<AuthRequest>
{
    protected override AuthRequest DeviceOf(AuthRequest ask) => ask;

    protected override Player Enter(AuthRequest ask, Realm realm) => Sessions.PlayerAt(ask, realm);
}
