using Vantorial.Engine;

namespace QV;

/// <summary>Takes the hue of the particles above it, and stays as light and as strong as it is.</summary>
public sealed class ChildParticleColor : Component
{
    /// <summary>After the parent was coloured.</summary>
    public void SetColor()
    {
        if (Object.Parent?.GetAbove<ParticleSystem>() is not { } parent || !Object.TryGet<ParticleSystem>(out var own)) return;
        own.StartColor = own.StartColor.HueShift(parent.StartColor);
    }

    protected override void OnFirstFrame() => SetColor();
}
