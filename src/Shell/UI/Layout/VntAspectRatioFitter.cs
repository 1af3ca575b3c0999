using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Keeps its rectangle at a fixed ratio, if asked only one frame after it appears: its parent may not have its size before.</summary>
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
