using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>An effect of the board that a state machine plays.</summary>
public sealed class BoardFXView : PoolableObject, GemVFX
{
    private readonly List<ParticleSystem> _particles = [];
    private Machine? _stateMachine;
    private bool _hasStateMachine = true;
    private bool _killed;

    [Set] public string VfxType { get; set; } = "";

    public Machine? StateMachine
    {
        get
        {
            if (_hasStateMachine && !_stateMachine.IsAlive()) _hasStateMachine = (_stateMachine = Get<Machine>()).IsAlive();
            return _stateMachine;
        }
    }

    /// <summary>Flies from a tile to a target, along a curve with two control points.</summary>
    /// <returns>Null if there is nothing to play.</returns>
    public IEnumerator? HeroMatchFX(Vector3 tileLocation, Vector3 targetLocation, Vector3 inflection1, Vector3 inflection2, int matchLength, float multiplier)
    {
        if (StateMachine.Live() is not { } machine) return null;
        machine.Set("source", tileLocation);
        machine.Set("target", targetLocation);
        machine.Set("inflection1", inflection1);
        machine.Set("inflection2", inflection2);
        machine.Set("size", multiplier + 2);
        machine.Set("multiplier", multiplier);
        return this.DispatchBridgedEvent(machine, "HeroMatch");
    }

    public IEnumerator? CriticalStrikeFX(Vector3 tileLocation)
    {
        if (StateMachine.Live() is not { } machine) return null;
        machine.Set("source", tileLocation);
        return this.DispatchBridgedEvent(machine, "CriticalStrike");
    }

    /// <summary>Marks a gem that is locked for its match.</summary>
    /// <param name="tileProxy">The gem's view: the machine gets the first picture in it.</param>
    public IEnumerator? LockFX(SceneObject fxRoot, SceneObject tileProxy)
    {
        if (StateMachine.Live() is not { } machine) return null;
        machine.Set("tile", tileProxy.GetBelow<Drawable>()?.Object);
        machine.Set("fxroot", fxRoot);
        return this.DispatchBridgedEvent(machine, "Lock");
    }

    public void Kill()
    {
        if (IsPooled || _killed) return;
        _killed = true;
        StateMachine.Live()?.Send("Kill");
    }

    /// <summary>Called by the state machine when its effect has ended.</summary>
    public void Finish() => Destroy();

    public override void ResetForPool()
    {
        if (StateMachine.Live() is { IsRunning: true } machine) machine.Restart();
        _particles.Clear();
        Object.CollectBelow(_particles);
        foreach (var particles in _particles)
        {
            particles.Stop();
            particles.Clear();
            if (particles.PlaysAtOnce) particles.Play();
        }
        Transform.LocalRotation = Quaternion.Identity;
        _killed = false;
    }
}
