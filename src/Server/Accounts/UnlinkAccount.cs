using QV.Protocol.Auth;

namespace QV.Server;

public sealed class UnlinkAccount : SignIn<UnlinkRequest>
{
    protected override AuthRequest DeviceOf(UnlinkRequest ask) => ask.AuthRequest;

    protected override Player Enter(UnlinkRequest ask, Realm realm) =>
        Links.Unlink(ask.LinkedAccountType, ask.ExternalId, ask.Force, ask.AuthRequest, realm);
}
