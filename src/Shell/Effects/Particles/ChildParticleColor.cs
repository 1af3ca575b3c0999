using Vantorial.Engine;

namespace QV;

/// <summary>Takes the hue of the particle system on its parent, and keeps its own lightness and saturation.</summary>
public sealed class ChildParticleColor : Component
{
    /// <summary>Call it after the parent's colour has changed.</summary>
    public void SetColor()
    {
        if (Object.Parent?.GetAbove<ParticleSystem>() is not { } parent || !Object.TryGet<ParticleSystem>(out var particles)) return;
        particles.StartColor = particles.StartColor.HueShift(parent.StartColor);
    }

    protected override void OnFirstFrame() => SetColor();
}
