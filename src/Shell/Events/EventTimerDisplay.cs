using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Counts down to the next phase of an event, which can be set in a template.</summary>
public sealed class EventTimerDisplay : Component, IUpdate, ITemplateAssetElement, IStaticLocalizer
{
    private static readonly LocalizedString EVENT_TIMER_PREVIEW_FORMAT = LocalizedString.Create("EVENT_TIMER_PREVIEW_FORMAT", "Starts: {0}");
    private static readonly LocalizedString EVENT_TIMER_MAIN_FORMAT = LocalizedString.Create("EVENT_TIMER_MAIN_FORMAT", "Ends: {0}");
    private static readonly LocalizedString EVENT_TIMER_RECAP_FORMAT = LocalizedString.Create("EVENT_TIMER_RECAP_FORMAT", "");

    private static readonly EventCountdown Countdown = new(EVENT_TIMER_PREVIEW_FORMAT, EVENT_TIMER_MAIN_FORMAT, EVENT_TIMER_RECAP_FORMAT);

    private string _templatedEventId = "", _lastEventId = "";
    private EventAlarm _alarm;
    private int _lastRev;

    /// <summary>An event id, or a template symbol that contains one.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.Event)] public string EventId { get; set; } = "";

    public Scene AnalyticsFromScene { get; set; }
    public string? AnalyticsFromInfo { get; set; }

    public void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) => _templatedEventId = view.GetReplacement(EventId, isString: false);

    public void Setup(EventInfo? eventInfo) => Countdown.Show(eventInfo, Object.Need<CountdownTimerDisplay>());

    public void Update()
    {
        if (ConfigManager.Data is null || (_templatedEventId == _lastEventId && _lastRev == ConfigManager.Rev && !_alarm.Rings)) return;
        (_lastEventId, _lastRev) = (_templatedEventId, ConfigManager.Rev);
        if (_templatedEventId == "")
        {
            _alarm.Stop();
            Setup(eventInfo: null);
            return;
        }
        List<string> ids = [_templatedEventId];
        Setup(UnlockUtils.GetEventInfo(ids, EventPhases.PreviewMainRecap, unionPhases: false));
        _alarm.Set(UnlockUtils.FindForwardEvent(ids, EventPhases.PreviewMainRecap, unionPhases: false));
    }
}
