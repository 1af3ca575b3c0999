using Vantorial.Engine;

namespace QV;

/// <summary>
/// Lets animation clips and events start and stop the emission beside it. Existing particles live on.
/// </summary>
public sealed class ParticleSystemControl : Component
{
    public void EnableEmission(bool enable) => Object.Need<ParticleSystem>().Emits = enable;
}
