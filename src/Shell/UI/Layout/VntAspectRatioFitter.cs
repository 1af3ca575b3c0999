using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Keeps a fixed aspect ratio. Can start one frame late, for parents that don't have their size before.
/// </summary>
public sealed class VntAspectRatioFitter : AspectFitter
{
    [Set] public bool DelayUpdateOnEnable { get; set; }

    protected override void OnEnabled()
    {
        if (DelayUpdateOnEnable) StartRoutine(FitLater());
        else base.OnEnabled();
    }

    private IEnumerator FitLater()
    {
        yield return null;
        base.OnEnabled();
    }
}
