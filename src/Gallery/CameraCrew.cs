using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Takes the shot that one asks for. As soon as the camera is there, the star gives everything.</summary>
public sealed class CameraCrew : Component
{
    [Set] public required Animator Crane { get; set; }
    [Set] public required Figure Star { get; set; }

    /// <param name="shot">The parameter that leads to it. The shot lowers it again.</param>
    public void Shoot(string shot) => Crane.SetBool(shot, true);

    /// <summary>Clips tell it.</summary>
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
