using QV.Config;

namespace QV;

/// <summary>Writes the time of an event around a countdown.</summary>
internal sealed class GachaEventTimer : IStaticLocalizer
{
    private static readonly LocalizedString StartsIn = LocalizedString.CreateString("Starts in {0}");
    private static readonly LocalizedString TimeLeft = LocalizedString.CreateString("{0} left");
    private static readonly LocalizedString Over = LocalizedString.CreateString("It's over");

    public static void Show(CountdownTimerDisplay timer, EventPhase phase, DateTime end)
    {
        timer.FormatString = $"{(phase switch { EventPhase.Preview => StartsIn, EventPhase.Main => TimeLeft, _ => Over })}";
        timer.SetupWithTargetDateTime(end);
    }
}
