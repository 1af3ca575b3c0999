using System.Globalization;
using Vantorial.Engine;

namespace Quorvik.Ostrim;

/// <summary>
/// The platform's half of the SDK. It answers requests with messages in JSON, on the main thread. This one stands in for a store's platform: there is no
/// advertising id, and tracking is refused. Others provide their own: <c>world.Provide&lt;NativeLayer&gt;(…)</c>.
/// </summary>
public class NativeLayer
{
    public const string DeviceInfo = "OnDeviceInfo", AdvertisingIdentifier = "OnAdvertisingIdentifier", InstallReferrer = "OnInstallReferrer";

    /// <param name="method">The method of the answer.</param>
    /// <param name="answer">Takes an object with "method", "payload" and "error".</param>
    public virtual void Request(string method, Action<string> answer)
    {
        var device = World.Current.Service<Device>();
        object payload = method switch
        {
            DeviceInfo => new { locale = CultureInfo.InstalledUICulture.Name, osVersion = $"{device.SystemVersion}", make = device.Make, model = device.Model },
            AdvertisingIdentifier => new { idForAdvertising = $"{Guid.Empty}", limitedAdTracking = true },
            _ => new { installReferrer = "" },
        };
        answer(System.Text.Json.JsonSerializer.Serialize(new { method, payload }));
    }
}
