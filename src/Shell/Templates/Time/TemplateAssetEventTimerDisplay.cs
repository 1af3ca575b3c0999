using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Counts down to the end of an event's current phase in the timer beside it, and continues with the next phase.
/// </summary>
public sealed class TemplateAssetEventTimerDisplay : TemplateAssetElement, IUpdate, IStaticLocalizer
{
    private string _templatedEventId = "", _templatedPreviewText = "", _templatedMainText = "", _templatedRecapText = "";
    private CountdownTimerDisplay _timer = null!;
    private DateTime _nextLook = DateTime.MaxValue;

    [Set, TemplateSymbol(TemplateSymbolType.Event)] public string EventId { get; set; } = "";

    // The texts for each phase, with {0} for the time.
    [Set, TemplateSymbol(TemplateSymbolType.String)] public string PreviewText { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.String)] public string MainText { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.String)] public string RecapText { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _templatedEventId = view.Value(EventId);
        (_templatedPreviewText, _templatedMainText, _templatedRecapText) = (view.Text(PreviewText), view.Text(MainText), view.Text(RecapText));
        _nextLook = DateTime.MinValue;
    }

    /// <summary>Empty while the event is not active.</summary>
    public void Setup(EventInfo? eventInfo)
    {
        var format = eventInfo?.Phase switch
        {
            EventPhase.Preview => _templatedPreviewText,
            EventPhase.Main => _templatedMainText,
            EventPhase.Recap => _templatedRecapText,
            _ => null,
        };
        if (format is null)
        {
            _timer.Reset();
            return;
        }
        _timer.FormatString = format;
        _timer.SetupWithTargetDateTime(eventInfo!.EndTime);
    }

    public void Update()
    {
        var now = ServerTimeManager.Instance.GetUTC();
        if (now < _nextLook) return;
        if (_templatedEventId == "")
        {
            _timer.Reset();
            _nextLook = DateTime.MaxValue;
            return;
        }
        var info = UnlockUtils.GetEventInfo([_templatedEventId], EventPhases.PreviewMainRecap, unionPhases: false);
        Setup(info);
        _nextLook = TemplateAssetEventVisibility.GetNextRefreshTime(now, info);
    }

    protected override void OnCreated() => _timer = Object.Need<CountdownTimerDisplay>();
}
