using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>A dot of the path from one mission to the next. It glows when the path appears.</summary>
public sealed class QuestMapMissionPathDot : PoolableObject
{
    private const float FadeOutDelay = 0.9583f, FadeOutGlow = 0.9167f;

    [Set] public required Image Dot { get; init; }
    [Set] public required Image Glow { get; init; }

    /// <summary>Whether the glow is still fading.</summary>
    public bool Animating { get; private set; }

    public void TurnOnGlow()
    {
        Glow.Color = Color.White;
        Glow.Object.Active = true;
    }

    public void TurnOffGlow(bool animate)
    {
        if (!animate || Animating || !Glow.Object.ActiveInTree)
        {
            Glow.Object.Active = false;
            return;
        }
        Animating = true;
        StartRoutine(AnimateGlowOff());
    }

    public override void ResetForPool() => Animating = false;

    protected override void OnDisabled() => Animating = false;

    private IEnumerator AnimateGlowOff()
    {
        yield return Wait.Seconds(FadeOutDelay);
        yield return Glow.FadeTo(0, FadeOutGlow);
        Animating = false;
        yield return null;
        Glow.Object.Active = false;
    }
}
