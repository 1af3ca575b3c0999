using Vantorial.Engine;

namespace QV;

/// <summary>
/// The player's choice about sharing data. Stored on the device, since it is needed before the profile is loaded.
/// </summary>
public static class AnalyticsPreferences
{
    /// <summary>
    /// The stored setting with which developers choose for the player whether other companies get data: 1 or 0. A server for developers follows it.
    /// </summary>
    public const string DebugShareSetting = "debugShareData";

    private const string DisableShareKey = "QoV/AnalyticsDisableShareWithThirdParty";

    public static bool GetDisableShareWithThirdParty() => World.Current.Service<StoredSettings>().Has(DisableShareKey);

    public static void SetDisableShareWithThirdParty(bool disable)
    {
        var settings = World.Current.Service<StoredSettings>();
        if (disable) settings.Set(DisableShareKey, "TRUE");
        else settings.Delete(DisableShareKey);
    }
}
