using QV.Protocol.Auth;

namespace QV.Server;

/// <summary>Handles both requests that share this path. They are identical on the wire.</summary>
public sealed class LinkGoogleAccount : SignIn<GoogleSignInLinkRequest>
{
    protected override AuthRequest DeviceOf(GoogleSignInLinkRequest request) => request.AuthRequest;

    protected override Player FindPlayer(GoogleSignInLinkRequest request, GameState game) =>
        Links.Link(LinkedAccountType.GooglePlay, request.AuthToken, request.Force, request.AuthRequest, game);
}
