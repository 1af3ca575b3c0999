using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Plays a figure's attacks, and its reaction to hits: it bends back, freezes with a flash, and shakes.</summary>
public sealed class Fighter : Component
{
    /// <summary>Seconds until it is fully bent back, and for which it stays so, to emphasize the hit.</summary>
    private const float Recoil = 0.08f, Freeze = 0.07f;

    /// <summary>Seconds for which it shakes while the flash fades.</summary>
    private const float Tremble = 0.25f, Fade = 0.14f;

    private Routine? _flinch;

    [Set] public required Figure Figure { get; init; }
    [Set] public required ObjectShake Shake { get; init; }

    /// <summary>The flash of a hit. Its value "strength" sets the brightness.</summary>
    [Set] public required Material Flash { get; init; }

    /// <summary>Whether the figure lies on the ground. Further hits only show numbers then.</summary>
    public bool IsDown { get; private set; }

    /// <summary>Plays an attack. Ends at the moment of the hit; the movement continues.</summary>
    public IEnumerator Strike()
    {
        var struck = false;
        Figure.EventRaised += Watch;
        try
        {
            var act = Figure.PlayOnce("Attack");
            while (!struck && act.KeepWaiting) yield return null;
        }
        finally { Figure.EventRaised -= Watch; }

        void Watch(string what) => struck |= what == "Attack";
    }

    /// <returns>Lasts as long as the movement.</returns>
    public IWait GetHit()
    {
        if (IsDown) return Wait.While(() => false);
        _flinch?.Stop();
        var act = Figure.PlayOnce("Hit");
        _flinch = StartRoutine(Flinch());
        return act;
    }

    public IWait Fall()
    {
        IsDown = true;
        return Figure.Play("Fall");
    }

    private IEnumerator Flinch()
    {
        Shake.Shake(Tremble);
        Figure.Material = Flash;
        Figure.OwnMaterial.Set("strength", 1f);
        try
        {
            yield return Wait.Seconds(Recoil);
            Figure.Speed = 0;
            var fade = this.Count(1, 0, Fade, strength => Figure.OwnMaterial.Set("strength", strength), Ease.Out);
            yield return Wait.Seconds(Freeze);
            Figure.Speed = 1;
            yield return fade;
        }
        finally { (Figure.Speed, Figure.Material) = (1, null); }
    }
}
