using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Counts down to the next phase of the banner's event, in the countdown beside it.</summary>
public sealed class EventInfoTimer : EventInfoElement, IStaticLocalizer
{
    private static readonly LocalizedString EVENT_INFO_STARTS_FORMAT = LocalizedString.Create("EVENT_INFO_STARTS_FORMAT", "Starts: {0}");
    private static readonly LocalizedString EVENT_INFO_MAIN_FORMAT = LocalizedString.Create("EVENT_INFO_MAIN_FORMAT", "Ends: {0}");
    private static readonly LocalizedString EVENT_INFO_ENDED = LocalizedString.Create("EVENT_INFO_ENDED", "Ended");

    private static readonly EventCountdown Countdown = new(EVENT_INFO_STARTS_FORMAT, EVENT_INFO_MAIN_FORMAT, EVENT_INFO_ENDED);

    /// <summary>Whether to use the standard texts. Otherwise the countdown keeps its own.</summary>
    [Set] public bool FormatTimer { get; set; } = true;

    public override void Setup(EventInfo? eventInfo) => Countdown.Show(eventInfo, Object.Need<CountdownTimerDisplay>(), FormatTimer);
}
