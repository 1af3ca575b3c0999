namespace QV;

/// <summary>What the program says about itself.</summary>
public static class AppInfo
{
    public static string Version { get; } = GameVersion.Short.ToString();
    public static string BuildNumber { get; } = GameVersion.Full.Build.ToString(System.Globalization.CultureInfo.InvariantCulture);
}
