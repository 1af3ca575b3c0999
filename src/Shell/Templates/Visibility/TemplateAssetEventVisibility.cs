using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object while one of several events is active.</summary>
public sealed class TemplateAssetEventVisibility : TemplateVisibility, ITemplateAssetElementRefresh
{
    /// <summary>
    /// The interval of checks while no event is active, since a new configuration can add some at any time.
    /// </summary>
    private static readonly TimeSpan IdleInterval = TimeSpan.FromSeconds(0.5);

    private List<string>? _ids;
    private EventPhases _phases;
    private bool _invertFlag;

    [Set, TemplateSymbol(TemplateSymbolType.EventList)] public string EventIds { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.EventPhases)] public string EventPhases { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Flag)] public string Invert { get; set; } = "";

    public DateTime NextRefreshTime { get; private set; }

    public void Refresh()
    {
        if (_ids is not null && this.IsAlive()) Object.Active = TakesPlace(_ids) != _invertFlag;
    }

    /// <summary>Unlike other lists, this one doesn't trim spaces.</summary>
    public static List<string> StringToEventIds(string text) => [.. text.TrimStart('<').TrimEnd('>').Split(',', StringSplitOptions.RemoveEmptyEntries)];

    public static DateTime GetNextRefreshTime(DateTime now, EventInfo? eventInfo) =>
        eventInfo is null ? now + IdleInterval
            : now < eventInfo.StartTime ? eventInfo.StartTime
            : now < eventInfo.EndTime ? eventInfo.EndTime
            : now + IdleInterval;

    protected override bool IsShown(ITemplateSource view)
    {
        _ids = null;
        _phases = view.Value(EventPhases) is { Length: > 0 } phases ? EnumUtils.Parse<EventPhases>(phases) : Config.EventPhases.PreviewMainRecap;
        _invertFlag = view.Flag(Invert);
        _ids = StringToEventIds(view.Value(EventIds));
        return TakesPlace(_ids) != _invertFlag;
    }

    private bool TakesPlace(List<string> ids)
    {
        var now = ServerTimeManager.Instance.GetUTC();
        var info = UnlockUtils.GetEventInfo(ids, _phases, unionPhases: false);
        NextRefreshTime = GetNextRefreshTime(now, info);
        return info?.InTimeBoundary(now) == true;
    }
}
