namespace QV;

/// <summary>The last screens and button presses. Events about navigation carry it.</summary>
public sealed class AnalyticsHistory
{
    private const int MaxHistory = 10;

    private readonly List<string> _sceneHistory = [], _navigationHistory = [], _buttonHistory = [];

    // All with the oldest entry first.

    public IReadOnlyList<string> SceneHistory => _sceneHistory;
    public IReadOnlyList<string> NavigationHistory => _navigationHistory;
    public IReadOnlyList<string> ButtonHistory => _buttonHistory;

    /// <param name="updateNavigationHistory">False if the player only comes back to the screen.</param>
    public void AddScene(string sceneName, bool updateNavigationHistory)
    {
        Add(_sceneHistory, sceneName);
        if (updateNavigationHistory) Add(_navigationHistory, sceneName);
    }

    /// <summary>Ignored before the first screen.</summary>
    public void AddButtonPress(string? buttonDetails, bool longPress)
    {
        if (_sceneHistory.Count == 0) return;
        var (screen, isNamed) = (_sceneHistory[^1], !string.IsNullOrEmpty(buttonDetails));
        Add(_navigationHistory, $"{screen}:{(isNamed ? buttonDetails : "btn")}{(longPress ? ":l" : "")}");
        Add(_buttonHistory, $"{(longPress ? "lp" : "btn")}:{(isNamed ? buttonDetails : "notset")}|pscreen:{screen}");
    }

    /// <summary>Returns a copy of the button presses, newest first.</summary>
    public List<string> NavigationButtonHistorySingles() => [.. _buttonHistory.AsEnumerable().Reverse()];

    private static void Add(List<string> list, string entry)
    {
        list.Add(entry);
        if (list.Count > MaxHistory) list.RemoveAt(0);
    }
}
