using QV.Protocol.Auth;

namespace QV.Server;

/// <summary>The device says who it is, and its player goes on.</summary>
public sealed class Authenticate : SignIn<AuthRequest>
{
    protected override AuthRequest DeviceOf(AuthRequest ask) => ask;

    protected override Player Enter(AuthRequest ask, Realm realm) => Sessions.PlayerAt(ask, realm);
}
