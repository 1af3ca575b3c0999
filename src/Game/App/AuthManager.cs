using System.Collections;
using QV.Protocol.Auth;
using Vantorial.Engine;

namespace QV;

/// <summary>Who this device is to the server. It builds the requests of a sign-in; the transport sends them.</summary>
public sealed class AuthManager : Singleton<AuthManager>
{
    private const string GameId = "VANTORIAL", GrantType = "dat";

    public DeviceAuthToken DeviceAuthToken { get; } = new();
    public ThriftServer.Request? InitialAuthRequest { get; private set; }

    public IEnumerator GenerateInitialAuthRequest()
    {
        if (DeviceAuthToken.CachedDAT is null) DeviceAuthToken.Store(Guid.NewGuid().ToString());
        InitialAuthRequest = CreateDATAuthRequest(DeviceAuthToken.CachedDAT);
        yield break;
    }

    public void MonitorInitialAuthResponse(ThriftServer.Response<AuthResponse> response) { }

    public void SessionDidRefresh(AuthResponse answer) => World.Log.Info("SessionDidRefresh");

    public static ThriftServer.Request CreateDATAuthRequest(string? token) => new()
    {
        Url = Protocol_AuthConstants.AuthUrl,
        Authing = true,
        Payload = new AuthRequest(token!, GameId, GrantType, CreateDeviceInfo()),
    };

    public static DeviceInfo CreateDeviceInfo()
    {
        var device = World.Current.Service<Device>();
        return new(device.Model.Replace("\"", "\\\""), device.Processor, device.Graphics, (int)(device.MemoryTotal >> 20));
    }
}
