using Vantorial.Engine;

namespace QV;

/// <summary>What the player allows to be passed on. It is asked before any profile is there, so it is kept on the device.</summary>
public static class AnalyticsPreferences
{
    private const string DisableShareKey = "QoV/AnalyticsDisableShareWithThirdParty";

    public static void SetDisableShareWithThirdParty(bool disable)
    {
        var settings = World.Current.Service<StoredSettings>();
        if (disable) settings.Set(DisableShareKey, "TRUE");
        else settings.Delete(DisableShareKey);
    }
}
