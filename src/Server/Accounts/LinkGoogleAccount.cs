using QV.Protocol.Auth;

namespace QV.Server;

/// <summary>Handles both requests that share this path. They are identical on the wire.</summary>
public sealed class LinkGoogleAccount : SignIn<GoogleSignInLinkRequest>
{
    protected override AuthRequest DeviceOf(GoogleSignInLinkRequest ask) => ask.AuthRequest;

    protected override Player Enter(GoogleSignInLinkRequest ask, Realm realm) =>
        Links.Link(LinkedAccountType.GooglePlay, ask.AuthToken, ask.Force, ask.AuthRequest, realm);
}
