using Vantorial.Engine;

namespace QV;

/// <summary>Lets clips and events switch the particles beside it on and off. What flies already flies on.</summary>
public sealed class ParticleSystemControl : Component
{
    public void EnableEmission(bool enable) => Object.Need<ParticleSystem>().Emits = enable;
}
