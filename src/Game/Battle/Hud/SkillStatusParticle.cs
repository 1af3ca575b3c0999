using Vantorial.Engine;

namespace QV;

/// <summary>Particles that look like the status icon.</summary>
public sealed class SkillStatusParticle : SkillStatusSprite
{
    [Set] public Material? ParticleMaterial { get; init; }

    public override void InjectSprite(Picture? picture)
    {
        if (picture is null) return;
        var particles = Object.Need<ParticleSystem>();
        if (ParticleMaterial is not null) particles.Material = ParticleMaterial;
        particles.Picture = picture;
    }
}
