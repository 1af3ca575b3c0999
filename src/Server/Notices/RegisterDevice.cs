using QV.Protocol;

namespace QV.Server;

/// <summary>Accepts the registration of a device. This server has no push service, so the token is not used.</summary>
public sealed class RegisterDevice : Handler<RegisterDeviceRequest, RegisterDeviceResponse>
{
    public override RegisterDeviceResponse Handle(RegisterDeviceRequest request, Player player) => new();
}
