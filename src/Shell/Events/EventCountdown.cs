using QV.Config;

namespace QV;

/// <summary>The texts of a countdown in each phase of an event.</summary>
internal sealed record EventCountdown(LocalizedString Starts, LocalizedString Ends, LocalizedString Ended)
{
    /// <summary>Hides the countdown while there is no event.</summary>
    public void Show(EventInfo? info, CountdownTimerDisplay timer, bool inOurWords = true)
    {
        if (info is null or { Phase: EventPhase.NonEvent })
        {
            timer.Reset();
            return;
        }
        // Filled with its own placeholder, so that a broken translation falls back to the English text here.
        if (inOurWords) timer.FormatString = (info.Phase switch { EventPhase.Preview => Starts, EventPhase.Main => Ends, _ => Ended }).Format("{0}");
        timer.SetupWithTargetDateTime(info.CountdownTime);
    }
}
