using QV.Config;

namespace QV;

/// <summary>What a countdown says in each phase of an event.</summary>
internal sealed record EventCountdown(LocalizedString Starts, LocalizedString Ends, LocalizedString Ended)
{
    /// <summary>Nothing shows while there is no event.</summary>
    public void Show(EventInfo? info, CountdownTimerDisplay timer, bool inOurWords = true)
    {
        if (info is null or { Phase: EventPhase.NonEvent })
        {
            timer.Reset();
            return;
        }
        // Filled with its own item: here a broken translation still gives way to the English words.
        if (inOurWords) timer.FormatString = (info.Phase switch { EventPhase.Preview => Starts, EventPhase.Main => Ends, _ => Ended }).Format("{0}");
        timer.SetupWithTargetDateTime(info.CountdownTime);
    }
}
