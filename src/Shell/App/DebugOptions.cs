using Vantorial.Engine;

namespace QV;

/// <summary>Enables the developer tools. Off until it is turned on in safe mode.</summary>
public static class DebugOptions
{
    public const string Setting = "SHOW_DEBUG_OPTIONS";

    public static bool ShowDebugOptions => World.Current.Service<StoredSettings>().GetInt(Setting) != 0;
}
