using QV.Protocol.Auth;

namespace QV.Server;

/// <summary>Signs in the device's player.</summary>
public sealed class Authenticate : SignIn<AuthRequest>
{
    protected override AuthRequest DeviceOf(AuthRequest request) => request;

    protected override Player FindPlayer(AuthRequest request, GameState game) => Sessions.PlayerOfDevice(request, game);
}
