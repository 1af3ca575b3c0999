using QV.Protocol.Auth;

namespace QV.Server;

public sealed class UnlinkAccount : SignIn<UnlinkRequest>
{
    protected override AuthRequest DeviceOf(UnlinkRequest request) => request.AuthRequest;

    protected override Player FindPlayer(UnlinkRequest request, GameState game) =>
        Links.Unlink(request.LinkedAccountType, request.ExternalId, request.Force, request.AuthRequest, game);
}
