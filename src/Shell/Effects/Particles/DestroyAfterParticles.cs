using Vantorial.Engine;

namespace QV;

/// <summary>Returns an effect to its pool when it has no particles left.</summary>
public sealed class DestroyAfterParticles : PoolableObject, IUpdate
{
    private ParticleWatch _watch = null!;
    private int _baseFramesToWait;

    /// <summary>Frames without particles before it ends.</summary>
    [Set] public int FramesToWait { get; set; } = 1;

    [Set] public bool KillStopsEmission { get; set; } = true;

    public void Update()
    {
        if (_watch.IsOver(FramesToWait)) Destroy();
    }

    /// <summary>Ends the effect without the usual delay.</summary>
    public void Mute() => FramesToWait = 1;

    public void Kill() => _watch.Kill(KillStopsEmission);

    public void KillEmissionAndParticles() => _watch.KillEmissionAndParticles();

    public override void ResetForPool()
    {
        if (!this.IsAlive()) return;
        FramesToWait = _baseFramesToWait;
        _watch.Reset();
        _watch.RestoreEmission();
    }

    protected override void OnCreated()
    {
        _baseFramesToWait = FramesToWait;
        _watch = new(Object);
        base.OnCreated();
    }
}
