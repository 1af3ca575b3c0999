using Vantorial.Engine;

namespace QV;

/// <summary>Lets animation clips emit particles from two systems.</summary>
public sealed class ParticleEmit : Component
{
    [Set] public ParticleSystem? SystemA { get; set; }
    [Set] public ParticleSystem? SystemB { get; set; }

    /// <summary>The default number of particles, if the clip doesn't pass one.</summary>
    [Set] public int A { get; set; } = 10;
    [Set] public int B { get; set; } = 10;

    public void EmitA(float n = 0) => SystemA.Live()?.Emit(n != 0 ? (int)n : A);

    public void EmitB(float n = 0) => SystemB.Live()?.Emit(n != 0 ? (int)n : B);
}
