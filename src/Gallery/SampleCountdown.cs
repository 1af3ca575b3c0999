using Vantorial.Engine;

namespace QV;

/// <summary>Starts the countdown beside it with a duration in seconds, for the gallery.</summary>
public sealed class SampleCountdown : Component
{
    [Set] public double Seconds { get; set; } = 60;

    protected override void OnFirstFrame() =>
        Object.Need<CountdownTimerDisplay>().SetupWithTargetDateTime(ServerTimeManager.Instance.GetUTC().AddSeconds(Seconds));
}
