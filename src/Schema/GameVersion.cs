namespace QV;

/// <summary>The version of the game. Game and server are built together and share it.</summary>
public static class GameVersion
{
    public static Version Full { get; } = typeof(GameVersion).Assembly.GetName().Version ?? new(1, 0);

    /// <summary>The version for comparisons in conditions. Without a third number, it is lower than any version that has one.</summary>
    public static Version Short { get; } = new(Full.Major, Full.Minor);
}
