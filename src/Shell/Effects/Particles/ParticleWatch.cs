using Vantorial.Engine;

namespace QV;

/// <summary>Detects when the particles of an effect have died.</summary>
internal sealed class ParticleWatch
{
    private readonly List<ParticleSystem> _subsystems = [];
    private readonly List<ParticleSystem> _emitting = [];
    private int _framesElapsed;
    private bool _started, _killed;

    /// <summary>Turns off looping, since the effect would never end, unless it is marked as endless.</summary>
    public ParticleWatch(SceneObject effect)
    {
        effect.CollectBelow(_subsystems, inactiveToo: true);
        foreach (var system in _subsystems)
        {
            if (system.Emits) _emitting.Add(system);
            if (effect.Get<IEndlessEffect>() is null) system.Loops = false;
        }
    }

    /// <summary>Call it once per frame.</summary>
    /// <returns>Whether the effect has been visible, or was stopped, and has had no particles for more than the given
    /// number of frames.</returns>
    public bool IsOver(int framesToWait)
    {
        var isOver = false;
        if (HasLiveParticles())
        {
            _framesElapsed = 0;
            _started = true;
            return false;
        }
        if (!_started) _framesElapsed = 0;
        else if (_framesElapsed < framesToWait) _framesElapsed++;
        else isOver = true;
        _started |= _killed;
        return isOver;
    }

    /// <summary>Existing particles live on.</summary>
    public void Kill(bool stopsEmission)
    {
        if (_killed) return;
        _killed = true;
        if (!stopsEmission) return;
        foreach (var system in _subsystems)
            if (system.IsAlive()) system.Emits = false;
    }

    public void KillEmissionAndParticles()
    {
        if (_killed) return;
        Kill(stopsEmission: true);
        foreach (var system in _subsystems)
            if (system.IsAlive())
                foreach (ref var particle in system.Particles) particle.Remaining = 0;
    }

    public void Reset() => (_framesElapsed, _started, _killed) = (0, false, false);

    /// <summary>Restarts the systems that emitted at the beginning.</summary>
    public void RestoreEmission()
    {
        foreach (var system in _emitting)
            if (system.IsAlive()) system.Emits = true;
    }

    private bool HasLiveParticles()
    {
        foreach (var system in _subsystems)
            if (system.IsAlive() && system.LiveCount > 0) return true;
        return false;
    }
}
