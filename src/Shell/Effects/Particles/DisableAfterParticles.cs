using Vantorial.Engine;

namespace QV;

/// <summary>Disables an effect when it has no particles left.</summary>
public sealed class DisableAfterParticles : Component, IUpdate
{
    private ParticleWatch _watch = null!;

    /// <summary>Frames without particles before it is disabled.</summary>
    [Set] public int FramesToWait { get; set; } = 1;

    [Set] public bool KillStopsEmission { get; set; } = true;

    public void Update()
    {
        if (_watch.IsOver(FramesToWait)) Object.Active = false;
    }

    public void Kill() => _watch.Kill(KillStopsEmission);

    public void KillEmissionAndParticles() => _watch.KillEmissionAndParticles();

    protected override void OnCreated() => _watch = new(Object);

    protected override void OnEnabled() => _watch.Reset();
}
