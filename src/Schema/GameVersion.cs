using System.Reflection;

namespace QV;

/// <summary>The version of the game. Game and server are built together and share it.</summary>
public static class GameVersion
{
    /// <summary>The version as it is written in the build's properties. "1.0" is lower than "1.0.0".</summary>
    public static Version Short { get; } =
        Version.Parse(typeof(GameVersion).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()!.InformationalVersion);

    /// <summary>Increases with each version: 1.2.3 has the number 10203.</summary>
    public static int BuildNumber { get; } = 10_000 * Short.Major + 100 * Short.Minor + Math.Max(Short.Build, 0);
}
