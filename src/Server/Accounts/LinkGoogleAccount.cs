using QV.Protocol.Auth;

namespace QV.Server;

/// <summary>Both requests of this path look the same on the wire.</summary>
public sealed class LinkGoogleAccount : SignIn<GoogleSignInLinkRequest>
{
    protected override AuthRequest DeviceOf(GoogleSignInLinkRequest ask) => ask.AuthRequest;

    protected override Player Enter(GoogleSignInLinkRequest ask, Realm realm) =>
        Links.Link(LinkedAccountType.GooglePlay, ask.AuthToken, ask.Force, ask.AuthRequest, realm);
}
