namespace QV;

/// <summary>Game and server come from one build, and tell the same number.</summary>
public static class GameVersion
{
    public static Version Full { get; } = typeof(GameVersion).Assembly.GetName().Version ?? new(1, 0);

    /// <summary>As conditions compare it: without a third number it comes before every one that has one.</summary>
    public static Version Short { get; } = new(Full.Major, Full.Minor);
}
