using QV.Protocol;

namespace QV.Server;

/// <summary>There is nobody to push messages; the device is thanked all the same.</summary>
public sealed class RegisterDevice : Handler<RegisterDeviceRequest, RegisterDeviceResponse>
{
    public override RegisterDeviceResponse Answer(RegisterDeviceRequest ask, Player player) => new();
}
