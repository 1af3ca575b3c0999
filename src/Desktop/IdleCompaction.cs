using QV;
using World = Vantorial.Engine.World;

namespace Vantorial.Desktop;

/// <summary>
/// Compacts the managed memory while nothing happens. Otherwise, half of it would be gaps after a while. This stops the game for about 30 ms.
/// </summary>
internal sealed class IdleCompaction(World world, SoundDevice sound)
{
    /// <summary>Seconds without input and new screens.</summary>
    private const double Rest = 3;

    /// <summary>In bytes. Fewer gaps are not worth the interruption.</summary>
    private const long ManyGaps = 20 << 20;

    private object? _shown;
    private double _restsSince;

    /// <summary>Call it once per frame.</summary>
    public void Update()
    {
        var now = world.Clock.RealTime;
        var shown = PopupManager.Instance.PopupController ?? ModalManager.Instance.ModalController ?? (object?)SceneManager.Instance.SceneController;
        if (shown != _shown) (_shown, _restsSince) = (shown, now);
        if (now - Math.Max(_restsSince, world.Pointer.LastInput) < Rest) return;
        _restsSince = now;
        // Battles go on without input.
        if (SceneManager.Instance.CurrentScene is QV.Scene.BattleTraversal or QV.Scene.LoadingScreen) return;
        var memory = GC.GetGCMemoryInfo(GCKind.Any);
        if (memory.TotalCommittedBytes - memory.HeapSizeBytes + memory.FragmentedBytes < ManyGaps) return;
        sound.PlayAhead();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }
}
