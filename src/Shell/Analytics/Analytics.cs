using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The entry point through which features report what happens. It passes each event to all <see cref="AnalyticsModule"/>s.
/// Before the player has accepted the terms, events wait in a queue.
/// </summary>
public sealed partial class Analytics : Singleton<Analytics>
{
    /// <summary>Further errors are dropped, since an error in each frame would displace all other events.</summary>
    private const int MaxErrorsPerMinute = 60;

    private readonly Queue<Action<AnalyticsModule>> _queuedActions = new();
    private readonly List<AnalyticsModule> _modules = [];
    private bool _isSetup;
    private int _mainThread;
    private string? _gamerId;
    private int _errorsLeft;
    private double _errorMinute = double.NegativeInfinity;

    public AnalyticsHistory History { get; } = new();

    /// <summary>Starts the back-ends of all features, and delivers the events that have waited. Call it after the terms are accepted.</summary>
    public void Setup()
    {
        if (_isSetup)
        {
            World.Log.Info("Analytics already setup");
            return;
        }
        World.Log.Info("Analytics Setup");
        _mainThread = Environment.CurrentManagedThreadId;
        World.Log.Written += ErrorLogMonitor;
        var allowsThirdParties = !AnalyticsPreferences.GetDisableShareWithThirdParty();
        foreach (var module in World.Service<Features>().CreateAnalyticsModules())
            if (allowsThirdParties || !module.IsThirdParty) Add(module);
        _isSetup = true;
        while (_queuedActions.TryDequeue(out var action)) Deliver(action);
    }

    /// <summary>
    /// Call it at each sign-in, before its first event. Another player hasn't accepted the terms yet: events wait in the queue
    /// again, until <see cref="Setup"/> is called.
    /// </summary>
    public void ChangePlayer(string gamerId)
    {
        if (_isSetup && _gamerId is not null && _gamerId != gamerId)
        {
            World.Log.Written -= ErrorLogMonitor;
            Deliver(static module => module.Stop());
            _modules.Clear();
            _isSetup = false;
        }
        _gamerId = gamerId;
    }

    public void Add(AnalyticsModule module)
    {
        _modules.Add(module);
        module.Start(this);
    }

    /// <summary>Removes the back-ends of other companies until the game is started again.</summary>
    public void DisableThirdParties()
    {
        World.Log.Info("Analytics DisableThirdParties");
        foreach (var module in _modules.FindAll(static module => module.IsThirdParty)) module.Stop();
        _modules.RemoveAll(static module => module.IsThirdParty);
    }

    /// <summary>Returns the module of exactly this type, or null.</summary>
    public T? GetAnalyticsModule<T>() where T : AnalyticsModule => (T?)_modules.Find(module => module.GetType() == typeof(T));

    /// <summary>Delivers an event to all modules, or queues it.</summary>
    public void HandleAction(Action<AnalyticsModule> action)
    {
        if (_isSetup) Deliver(action);
        else _queuedActions.Enqueue(action);
    }

    /// <summary>Adds a screen to the history without reporting it.</summary>
    /// <param name="updateNavigationHistory">False if the player only comes back to the screen.</param>
    public void AddScene(string screenName, string? details, bool updateNavigationHistory) =>
        History.AddScene(string.IsNullOrEmpty(details) ? screenName : $"{screenName}_{details}", updateNavigationHistory);

    /// <summary>Adds a button press to the history without reporting it.</summary>
    public void AddButtonPress(string? name, bool longPress)
    {
        History.AddButtonPress(name, longPress);
        World.Log.Info($"History: {(History.ButtonHistory is [.., var newest] ? newest : "")}");
    }

    public static string SerializedScreenDetails(Scene scene, string? analyticsDetails) => SerializedScreenDetails($"{scene}", analyticsDetails);

    public static string SerializedScreenDetails(string sceneName, string? analyticsDetails) => $"{sceneName}|{analyticsDetails}";

    public static string SerializedGuildInfo(GuildInfo? guildInfo)
    {
        if (guildInfo is null) return "";
        var location = guildInfo.LocationId is { } id ? ConfigManager.Data.Locations.GetValueOrDefault(id) : null;
        return $"id:{guildInfo.GuildId}|ct:{guildInfo.CreateTime.Unix}|di:{guildInfo.Display}|dt:"
            + $"{guildInfo.DisplayTag}|de:{guildInfo.Description}"
            + $"|jt:{guildInfo.JoinType}|mc:{guildInfo.MemberCount}|lo:{location?.AnalyticsLabel}|";
    }

    protected override void OnDestroyed() => World.Log.Written -= ErrorLogMonitor;

    /// <summary>A failing module must break neither the feature that reports the event nor the other modules.</summary>
    private void Deliver(Action<AnalyticsModule> action)
    {
        foreach (var module in _modules.ToArray())
            try { action(module); }
            // A warning: an error would be reported to the module again.
            catch (Exception error) { World.Log.Warning($"{module.GetType().Name} failed to report an event: {error}"); }
    }

    /// <summary>Reports errors of the main thread. The first line is the message, the rest the stack trace.</summary>
    private void ErrorLogMonitor(LogLevel level, string text)
    {
        if (level != LogLevel.Error || Environment.CurrentManagedThreadId != _mainThread) return;
        if (World.Clock.RealTime - _errorMinute >= 60) (_errorMinute, _errorsLeft) = (World.Clock.RealTime, MaxErrorsPerMinute);
        if (_errorsLeft-- <= 0) return;
        var end = text.IndexOf('\n');
        if (end < 0) ClientError(text, "");
        else ClientError(text[..end].TrimEnd('\r'), text[(end + 1)..]);
    }
}
