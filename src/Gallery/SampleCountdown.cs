using Vantorial.Engine;

namespace QV;

/// <summary>For the gallery: starts the countdown beside it, so many seconds long.</summary>
public sealed class SampleCountdown : Component
{
    [Set] public double Seconds { get; set; } = 60;

    protected override void OnFirstFrame() => Object.Need<CountdownTimerDisplay>().SetupWithTargetDateTime(ServerTimeManager.Instance.GetUTC().AddSeconds(Seconds));
}
