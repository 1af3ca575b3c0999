using Vantorial.Engine;

namespace QV;

/// <summary>Sets the colour of the particle system beside it when the effect receives its colour.</summary>
public sealed class ParticleSetColor : Component
{
    public void SetColor(Color color) => Object.Need<ParticleSystem>().StartColor = color;
}
