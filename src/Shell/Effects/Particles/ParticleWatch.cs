using Vantorial.Engine;

namespace QV;

/// <summary>Notices when the particles of an effect have died out.</summary>
internal sealed class ParticleWatch
{
    private readonly List<ParticleSystem> _subsystems = [];
    private readonly List<ParticleSystem> _emitting = [];
    private int _framesElapsed;
    private bool _started, _killed;

    /// <summary>Particle systems that run in circles would never die out, unless somebody ends them.</summary>
    public ParticleWatch(SceneObject effect)
    {
        effect.CollectBelow(_subsystems, inactiveToo: true);
        foreach (var system in _subsystems)
        {
            if (system.Emits) _emitting.Add(system);
            if (effect.Get<IEndlessEffect>() is null) system.Loops = false;
        }
    }

    /// <summary>Once a frame.</summary>
    /// <returns>Whether it was seen, or ended, and has been empty for more than so many frames.</returns>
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

    /// <summary>What flies may end its life.</summary>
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

    /// <summary>Those that emitted at the beginning do so again.</summary>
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
