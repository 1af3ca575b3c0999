using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Lets a figure strike, and lets everybody see when it is hit: it bends back, freezes under a flash of light, and trembles.</summary>
public sealed class Fighter : Component
{
    /// <summary>Seconds until it is bent back farthest, and for how long it stays so. A blow without that has no weight.</summary>
    private const float Recoil = 0.08f, Freeze = 0.07f;

    /// <summary>For so many seconds it trembles, and the light goes out.</summary>
    private const float Tremble = 0.25f, Fade = 0.14f;

    private Routine? _flinch;

    [Set] public required Figure Figure { get; init; }
    [Set] public required ObjectShake Shake { get; init; }

    /// <summary>The light of a blow; its value "strength" says how bright.</summary>
    [Set] public required Material Flash { get; init; }

    /// <summary>It lies on the ground, and only its numbers tell of further blows.</summary>
    public bool IsDown { get; private set; }

    public Vector3 HitPlace => Figure.BonePosition("Hit");

    /// <summary>Ends at the moment of the blow; the movement goes on.</summary>
    public IEnumerator Strike()
    {
        var struck = false;
        Figure.Happened += Watch;
        try
        {
            var act = Figure.PlayOnce("Attack");
            while (!struck && act.KeepWaiting) yield return null;
        }
        finally { Figure.Happened -= Watch; }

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
