using Vantorial.Engine;

namespace QV;

/// <summary>
/// Describes a screen, modal or popup: its scene, the chrome around it, and the state that is restored when it
/// becomes visible again. It lives as long as it is on a stack.
/// </summary>
public abstract class SceneModel
{
    private readonly Dictionary<string, object?> _cookies = [];
    private readonly Dictionary<string, Action> _cookieRefresh = [];
    private readonly Dictionary<string, float> _positions = [];

    /// <summary>Whether to remove the entry when its stack is next pruned.</summary>
    public bool RemoveFromStack { get; set; }

    /// <summary>For modals: whether tapping outside or clearing the stack closes it.</summary>
    public bool Dismissible { get; set; } = true;

    /// <summary>The saved scroll position of the shown tab: 1 is the top, where a screen starts.</summary>
    public float VerticalNormalizedPosition { get => _positions.GetValueOrDefault(TabKey, 1); set => _positions[TabKey] = value; }

    /// <summary>Whether the shown tab has a scroll position. A new screen has none.</summary>
    public bool HasVerticalPosition => _positions.ContainsKey(TabKey);

    /// <summary>The content height for which the scroll position was saved; -1 for none.</summary>
    public float ScrollRectContentHeight { get; set; } = -1;

    /// <summary>The tab that is shown, on screens with several lists. Each has its own scroll position.</summary>
    protected virtual Enum? ShownTab => null;

    private string TabKey => $"{ShownTab}";

    /// <summary>Whether the previous screen stays visible until this one is loaded.</summary>
    public virtual bool DeferredTransition { get; set; }

    public abstract Scene Scene { get; }

    /// <summary>The name of its scene file.</summary>
    public virtual string SceneFile => $"{Scene}";

    /// <summary>Whether it opens above the current screen instead of replacing it.</summary>
    public virtual bool IsModal => false;

    /// <summary>The title in the navigation bar. By default the words of the scene's name.</summary>
    public virtual string Title => string.Concat($"{Scene}".Select((letter, i) => i > 0 && char.IsUpper(letter) ? $" {letter}" : $"{letter}"));

    /// <summary>The tab that the screen belongs to.</summary>
    public virtual TabBar.TabBarButton Tab => TabBar.TabBarButton.None;

    /// <summary>Whether a tab keeps the screen in its history when the player switches tabs.</summary>
    public virtual bool IsKeptByTab => Tab != TabBar.TabBarButton.None;

    public virtual Interruptions Interruptions => Interruptions.All;

    /// <summary>The id of the screen's music. Null for the general music, and on screens without a tab for the music that plays already.</summary>
    public virtual string? Music => Tab switch
    {
        TabBar.TabBarButton.Play => MusicTrack.Map,
        TabBar.TabBarButton.Guild => MusicTrack.Guild,
        _ => null,
    };

    // Modals and popups keep the chrome of the screen below.

    public virtual BackgroundLayout BackgroundLayout => default;
    public virtual ChromeLayout ChromeLayout => ChromeLayout.None;

    /// <summary>What the navigation bar contains: by default the title.</summary>
    public virtual NavigationBarLayout NavigationBarLayout => HasNavigationBar ? NavigationBarLayout.TitleOnly : NavigationBarLayout.None;

    /// <summary>The key of the screen's own navigation bar content.</summary>
    public virtual string NavigationBarContext => HasNavigationBar ? $"{Scene}" : "";

    private bool HasNavigationBar => ChromeLayout.HasFlag(ChromeLayout.NavigationBar);

    public virtual string AnalyticsDetails => "";

    /// <summary>The id of the item that the screen shows, for analytics.</summary>
    public virtual string AnalyticsDetailsTuid => "";

    /// <summary>Distinguishes several entries of the same scene.</summary>
    public virtual string NavigationId => AnalyticsDetails;

    /// <summary>Whether background downloads pause while the screen is visible.</summary>
    public virtual bool DisableAssetDownloading => false;

    /// <summary>Whether the subject of the screen has ended or gone, such as an event or a membership. The screen closes by itself then.</summary>
    public virtual bool IsOver => false;

    /// <summary>Takes the place of the screen in the history when that can't be shown any more.</summary>
    public virtual SceneModel? Successor => null;

    /// <summary>Whether the player can return to the screen.</summary>
    public virtual bool IsViewable() => !RemoveFromStack && !IsOver;

    /// <summary>Whether external links may open it.</summary>
    public virtual bool CanNavigateTo() => true;

    /// <summary>Tells the model which screen opened it, and the subject of that screen.</summary>
    public virtual void SetOrigin(Scene scene, string info) { }

    public virtual void LogAnalyticsScreenView(string? screenNameSuffix = null) =>
        Analytics.Instance.ScreenView($"{Scene}{screenNameSuffix}", AnalyticsDetails, AnalyticsDetailsTuid);

    /// <summary>Returns the value that a view stored when this screen was last left.</summary>
    /// <param name="curValue">Returns the value to store when the screen is left again.</param>
    public virtual T Cookie<T>(T defaultValue, Func<T>? curValue, string key)
    {
        if (curValue is not null)
        {
            if (_cookieRefresh.ContainsKey(key))
                World.Current.Log.Warning($"double-registration for cookie key «{key}» -- only one value will be correctly saved");
            _cookieRefresh[key] = () => _cookies[key] = curValue();
        }
        return _cookies.TryGetValue(key, out var value) ? (T)value! : defaultValue;
    }

    /// <summary>Lets all tabs start at their first position again.</summary>
    public void ForgetVerticalPositions() => _positions.Clear();

    public virtual void SaveCookies()
    {
        foreach (var refresh in _cookieRefresh.Values) refresh();
        _cookieRefresh.Clear();
    }

    /// <summary>
    /// Returns a state object that persists while the model lives, so that a rebuilt view can restore its state.
    /// </summary>
    public T Remember<T>(string key) where T : class, new()
    {
        if (_cookies.GetValueOrDefault(key) is not T memory) _cookies[key] = memory = new();
        return memory;
    }

    /// <summary>Returns a stored value of the screen on top.</summary>
    public static T CurrentSceneCookie<T>(T defaultValue, Func<T>? curValue, string key) =>
        SceneManager.Instance.PeekScene() is { } top ? top.Model.Cookie(defaultValue, curValue, key) : defaultValue;
}
