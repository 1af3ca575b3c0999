/*
 * Fades the main board light frame by frame from its current intensity to a target. DimMain starts
 * its fade itself. UnDimMain only returns the routine, so nothing brightens until the caller runs
 * it.
 */
using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Dims the cameras' light over the board. Does nothing unless the scene has such a light.</summary>
public sealed class BoardLightController : Component
{
    public const float kDimIntensity = 0.4f, kNormalIntensity = 5;

    private const float FadeTime = 0.5f;

    [Set] public BoardLight? MainBoardLight { get; set; }
    [Set] public BoardLight? OverlayEffectLight { get; set; }

    public IEnumerator ChangeLighting(float targetIntensity, float duration)
    {
        if (MainBoardLight.Live() is not { } light) yield break;
        var (start, begin) = (light.Intensity, Clock.Time);
        while (Clock.Time - begin < duration)
        {
            light.Intensity = float.Lerp(start, targetIntensity, (float)((Clock.Time - begin) / duration));
            yield return null;
        }
        // The loop ends before the fade reaches its full value, so this sets it exactly. A
        // duration of 0 jumps straight here.
        light.Intensity = targetIntensity;
    }

    public void DimMain() => StartRoutine(ChangeLighting(kDimIntensity, FadeTime));

    public IEnumerator UnDimMain() => ChangeLighting(kNormalIntensity, FadeTime);
}

/// <summary>A light of the board.</summary>
public sealed class BoardLight : Component
{
    [Set] public float Intensity { get; set; } = BoardLightController.kNormalIntensity;
}
