using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Moves the camera to a requested shot, and starts the main figure's animation when it has arrived.
/// </summary>
public sealed class CameraCrew : Component
{
    [Set] public required Animator Crane { get; set; }
    [Set] public required Figure Star { get; set; }

    /// <param name="shot">The parameter that triggers the shot. The animator resets it.</param>
    public void Shoot(string shot) => Crane.SetBool(shot, true);

    /// <summary>Called by animation clips.</summary>
    public void AnimatorEventHook(string moment)
    {
        if (moment != "CameraReady") return;
        Star.Object.Make("gallery/limelight").FireAndForget(StartRoutine(Perform()), destroyWhenComplete: true);
    }

    private IEnumerator Perform()
    {
        yield return Star.Act("Attack");
    }
}
