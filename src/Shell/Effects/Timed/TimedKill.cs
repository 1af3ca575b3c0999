using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Calls "Kill" on its object after some seconds, only once even if the object is enabled several times.
/// </summary>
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
