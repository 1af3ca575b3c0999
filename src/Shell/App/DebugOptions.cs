using Vantorial.Engine;

namespace QV;

/// <summary>The switch for everything that only developers need. It is off until it is turned on in safe mode.</summary>
public static class DebugOptions
{
    public const string Setting = "SHOW_DEBUG_OPTIONS";

    public static bool ShowDebugOptions => World.Current.Service<StoredSettings>().GetInt(Setting) != 0;
}
