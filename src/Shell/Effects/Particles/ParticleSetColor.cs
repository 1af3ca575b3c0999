using Vantorial.Engine;

namespace QV;

/// <summary>Colours the particles beside it when the effect is told its colour.</summary>
public sealed class ParticleSetColor : Component
{
    public void SetColor(Color color) => Object.Need<ParticleSystem>().StartColor = color;
}
