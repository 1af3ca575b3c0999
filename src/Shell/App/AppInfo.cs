using System.Globalization;
using Vantorial.Engine;

namespace QV;

/// <summary>Information about the program, the player and the device.</summary>
public static class AppInfo
{
    public static string Version { get; } = GameVersion.Short.ToString();
    public static string BuildNumber { get; } = GameVersion.Full.Build.ToString(CultureInfo.InvariantCulture);

    /// <summary>The platform name that the configuration uses for this edition of the game.</summary>
    public const string Platform = "Android";

    public static string GetGamerId() => ThriftServer.Instance.ActiveSession?.GamerId ?? "n/a";

    /// <summary>Fills in "{version}", "{build}", "{config}", "{gamerid}", "{datsha1}" and "{screensize}".</summary>
    public static string GetAppInfoString(string format)
    {
        var screen = World.Current.Screen;
        return format.Replace("{version}", Version).Replace("{build}", BuildNumber)
            .Replace("{config}", ConfigManager.Version.ToString(CultureInfo.InvariantCulture)).Replace("{gamerid}", GetGamerId())
            .Replace("{datsha1}", AuthManager.Instance.DeviceAuthToken.GetSHA1()).Replace("{screensize}", $"{screen.Width}x{screen.Height}");
    }
}
