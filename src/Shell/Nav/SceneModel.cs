using Vantorial.Engine;

namespace QV;

/// <summary>
/// Describes a screen, modal or popup: which scene shows it, what surrounds it, and what it remembers while others cover
/// it. It lives as long as a stack holds it.
/// </summary>
public abstract class SceneModel
{
    private readonly Dictionary<string, object?> _cookies = [];
    private readonly Dictionary<string, Action> _cookieRefresh = [];

    /// <summary>The entry leaves its stack as soon as that is looked through.</summary>
    public bool RemoveFromStack { get; set; }

    /// <summary>Of modals: whether a press beside it, or a clearing, takes it away.</summary>
    public bool Dismissible { get; set; } = true;

    /// <summary>How far the screen was scrolled: 1 is the top.</summary>
    public float VerticalNormalizedPosition { get; set; } = 1;

    /// <summary>The height for which that held; -1 for none.</summary>
    public float ScrollRectContentHeight { get; set; } = -1;

    /// <summary>The screen stays until the next one is loaded.</summary>
    public virtual bool DeferredTransition { get; set; }

    public abstract Scene Scene { get; }

    /// <summary>Whether it opens above the current screen instead of replacing it.</summary>
    public virtual bool IsModal => false;

    /// <summary>The title in the navigation bar. Unless the model has a better one, the words of the scene's name.</summary>
    public virtual string Title => string.Concat($"{Scene}".Select((letter, i) => i > 0 && char.IsUpper(letter) ? $" {letter}" : $"{letter}"));

    /// <summary>The tab that the screen belongs to.</summary>
    public virtual TabBar.TabBarButton Tab => TabBar.TabBarButton.None;

    /// <summary>Whether a tab still has the screen in its history after the player has been on another tab.</summary>
    public virtual bool IsKeptByTab => Tab != TabBar.TabBarButton.None;

    public virtual Interruptions Interruptions => Interruptions.All;

    // Modals and popups leave all of it as it is below them; screens say what they want.

    public virtual BackgroundLayout BackgroundLayout => default;
    public virtual ChromeLayout ChromeLayout => ChromeLayout.None;
    public virtual NavigationBarLayout NavigationBarLayout => NavigationBarLayout.None;

    /// <summary>Names the screen's own navigation bar.</summary>
    public virtual string NavigationBarContext => "";

    public virtual string AnalyticsDetails => "";

    /// <summary>Whom or what it shows, for the same purpose.</summary>
    public virtual string AnalyticsDetailsTuid => "";

    /// <summary>Tells entries of one scene apart.</summary>
    public virtual string NavigationId => AnalyticsDetails;

    /// <summary>Downloads that nobody waits for pause meanwhile.</summary>
    public virtual bool DisableAssetDownloading => false;

    public virtual bool IsViewable() => !RemoveFromStack;

    /// <summary>Whether a link from outside may open it.</summary>
    public virtual bool CanNavigateTo() => true;

    /// <summary>Tells the model which screen led to it, and what that was about.</summary>
    public virtual void SetOrigin(Scene scene, string info) { }

    public virtual void LogAnalyticsScreenView(string? screenNameSuffix = null) =>
        Analytics.Instance.ScreenView($"{Scene}{screenNameSuffix}", AnalyticsDetails, AnalyticsDetailsTuid);

    /// <summary>What a view had when this screen was left.</summary>
    /// <param name="curValue">Tells what it has when the screen is left again.</param>
    public virtual T Cookie<T>(T defaultValue, Func<T>? curValue, string key)
    {
        if (curValue is not null)
        {
            if (_cookieRefresh.ContainsKey(key)) World.Current.Log.Warning($"double-registration for cookie key «{key}» -- only one value will be correctly saved");
            _cookieRefresh[key] = () => _cookies[key] = curValue();
        }
        return _cookies.TryGetValue(key, out var value) ? (T)value! : defaultValue;
    }

    public virtual void SaveCookies()
    {
        foreach (var refresh in _cookieRefresh.Values) refresh();
        _cookieRefresh.Clear();
    }

    /// <summary>What a view writes down in here is there for its successor, when the screen comes back or is filled anew.</summary>
    public T Remember<T>(string key) where T : class, new()
    {
        if (_cookies.GetValueOrDefault(key) is not T memory) _cookies[key] = memory = new();
        return memory;
    }

    /// <summary>A cookie of the screen on top.</summary>
    public static T CurrentSceneCookie<T>(T defaultValue, Func<T>? curValue, string key) =>
        SceneManager.Instance.PeekScene() is { } top ? top.Model.Cookie(defaultValue, curValue, key) : defaultValue;
}
