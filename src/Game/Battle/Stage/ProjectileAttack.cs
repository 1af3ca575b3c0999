using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The root of an effect that flies from an attacker to its target. The effect itself reports when it hits, when
/// callers can continue, and when it has ended.
/// </summary>
public sealed class ProjectileAttack : Component
{
    private double _latest;
    private Action? _hit;
    private bool _retained;

    /// <param name="maxTimeout">The timeout for callers, in seconds.</param>
    public void Configure(Vector3 start, Vector3 end, float maxTimeout, Action? hit)
    {
        (_hit, _latest, _retained) = (hit, Clock.Time + maxTimeout, true);
        foreach (var traveller in Object.GetAllBelow<IPointToPoint>(inactiveToo: true)) traveller.SetStartEnd(start, end);
    }

    /// <summary>Starts the parts that don't play automatically, and waits.</summary>
    public IEnumerator PlayAnimation()
    {
        foreach (var player in Object.GetAllBelow<ClipPlayer>(inactiveToo: true))
            if (player is { Enabled: true, PlaysAtOnce: false }) player.Play();
        foreach (var hook in Object.GetAllBelow<MachineEventHook>(inactiveToo: true))
            if (hook.Enabled) hook.MachineEvent("Fire");
        while (_retained)
        {
            yield return null;
            if (Clock.Time >= _latest) yield break;
        }
    }

    public void Hit() => _hit?.Invoke();

    public void ReleaseWait() => _retained = false;

    public void CleanUp() => Object.Destroy();
}
