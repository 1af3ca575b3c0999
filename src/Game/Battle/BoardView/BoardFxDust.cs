using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Dust that follows a ripple of the board.</summary>
public sealed class BoardFxDust : Component
{
    private ParticleSystem? _particles;

    [Set] public float BaseLength { get; set; }

    /// <summary>The area in which ripples emit dust. It is empty, so they emit none.</summary>
    public Vector2 EmitterPositionMin => Vector2.Zero;
    public Vector2 EmitterPositionMax => Vector2.Zero;

    public static BoardFxDust CreateFx(SceneObject container, Vector3 position, Vector3 scale, SceneObject template)
    {
        var instance = template.Copy(container);
        instance.Active = true;
        (instance.Transform.LocalPosition, instance.Transform.LocalScale) = (position, scale);
        return instance.Need<BoardFxDust>();
    }

    public void SetParticleStartColor(Color color)
    {
        if (_particles.Live() is { } particles) particles.StartColor = color;
    }

    public void SetEmission(bool emits)
    {
        if (_particles.Live() is { } particles) particles.Emits = emits;
    }

    protected override void OnCreated() => _particles = Get<ParticleSystem>();
}
