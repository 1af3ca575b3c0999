using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Tells its object to end itself after some seconds: once, however often the object shows up.</summary>
public sealed class TimedKill : Component
{
    [Set] public float Seconds { get; set; } = 1;

    protected override void OnFirstFrame() => StartRoutine(KillLater());

    private IEnumerator KillLater()
    {
        yield return Wait.Seconds(Seconds);
        Object.Send("Kill", required: true);
    }
}
