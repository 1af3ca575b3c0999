using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Counts down to the next phase of the banner's event, in the countdown beside it.</summary>
public sealed class EventInfoTimer : EventInfoElement, IStaticLocalizer
{
    private static readonly EventCountdown Countdown = new(
        Starts: LocalizedString.Create("EVENT_INFO_STARTS_FORMAT", "Starts: {0}"),
        Ends: LocalizedString.Create("EVENT_INFO_MAIN_FORMAT", "Ends: {0}"),
        Ended: LocalizedString.Create("EVENT_INFO_ENDED", "Ended"));

    /// <summary>Otherwise the countdown keeps its own words.</summary>
    [Set] public bool FormatTimer { get; set; } = true;

    public override void Setup(EventInfo? eventInfo) => Countdown.Show(eventInfo, Object.Need<CountdownTimerDisplay>(), FormatTimer);
}
