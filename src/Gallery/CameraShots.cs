using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Moves the camera to a requested shot, and starts the main figure's animation when it has arrived.
/// </summary>
public sealed class CameraShots : Component
{
    [Set] public required Animator Camera { get; set; }
    [Set] public required Figure Figure { get; set; }

    /// <param name="shot">The parameter that triggers the shot. The animator resets it.</param>
    public void Shoot(string shot) => Camera.SetBool(shot, true);

    /// <summary>Called by animation clips.</summary>
    public void AnimatorEventHook(string moment)
    {
        if (moment != "CameraReady") return;
        Figure.Object.Make("gallery/limelight").FireAndForget(StartRoutine(Perform()), destroyWhenComplete: true);
    }

    private IEnumerator Perform()
    {
        yield return Figure.PlayOnce("Attack");
    }
}
