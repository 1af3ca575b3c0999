namespace QV;

/// <summary>What the developers' page remembers until the game closes.</summary>
public sealed class DebugHistory
{
    /// <summary>The category and text of each used button, once. The actions belong to the page that was open then.</summary>
    public List<(string Category, string ButtonText)> RecentButtons { get; } = [];

    /// <summary>The number of the next test toast.</summary>
    public int ToastCount { get; set; } = 1;
}
