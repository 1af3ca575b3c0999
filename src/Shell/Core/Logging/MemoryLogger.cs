using Vantorial.Engine;

namespace QV;

/// <summary>The memory values shown in the developer overlay and in the log.</summary>
public sealed class MemoryLogger : Singleton<MemoryLogger>
{
    public const string Setting = "DEBUG+MEMORYHUD";

    /// <summary>The stored settings for more details in the log: the parts of the managed heap, and the state of the machine.</summary>
    internal const string HeapStatsKey = "DEBUG+HEAPMEMSTATS", AllStatsKey = "DEBUG+ALLMEMSTATS";

    private static readonly string[] HeapParts = ["new", "young", "old", "large", "pinned"];

    private double _lowFrom, _lowUntil;
    private long _printedMB;

    /// <summary>Stored in the settings, since the tools that switch it on end with their run.</summary>
    public bool EnableMemoryHud => World.Service<StoredSettings>().GetInt(Setting) != 0;

    /// <summary>Whether the whole machine is short of memory, not just the game, or a developer simulates it.</summary>
    public bool IsLowMemory =>
        (World.Clock.RealTime >= _lowFrom && World.Clock.RealTime < _lowUntil)
        || (ulong)GC.GetGCMemoryInfo().MemoryLoadBytes > MemoryUtil.GetLowMemoryThreshold();

    public ulong MemoryUsedMB => MemoryUtil.MemorySizeMB(MemoryUtil.GetTotalUsed());
    public ulong MemoryTotalMB => MemoryUtil.MemorySizeMB(MemoryUtil.GetTotalMax());

    /// <summary>Writes the used memory to the log.</summary>
    /// <param name="label">The occasion, such as the name of a screen.</param>
    public void LogMemStats(string label)
    {
        var heap = MemoryUtil.MemorySizeMB((ulong)GC.GetTotalMemory(forceFullCollection: false));
        World.Log.Info($"{label}: {MemoryUsedMB} MB of {MemoryTotalMB} MB used, of which {heap} MB are managed");
        var (settings, info) = (World.Service<StoredSettings>(), GC.GetGCMemoryInfo());
        if (settings.GetInt(HeapStatsKey) != 0)
            World.Log.Info($"heap at its last collection: {string.Join(", ", HeapParts.Zip(info.GenerationInfo.ToArray(), static (part, generation) =>
                $"{part} {MemoryUtil.MemorySizeMB((ulong)generation.SizeAfterBytes)} MB"))}");
        if (settings.GetInt(AllStatsKey) != 0)
            World.Log.Info($"machine: {MemoryUtil.MemorySizeMB((ulong)info.MemoryLoadBytes)} MB used by all programs; collections: {GC.CollectionCount(0)}, "
                + $"of which {GC.CollectionCount(GC.MaxGeneration)} full; paused for {GC.GetTotalPauseDuration().TotalMilliseconds:0} ms in total");
    }

    /// <summary>Writes how much the used memory has changed since the last call.</summary>
    public void LogMemDiff()
    {
        var used = (long)MemoryUsedMB;
        World.Log.Info($"{used - _printedMB:+0;-0;0} MB since the last time");
        _printedMB = used;
    }

    /// <summary>Lets the game believe that memory is short, after some seconds and for some seconds.</summary>
    public void SimulateLowMemory(double delay, double duration) =>
        (_lowFrom, _lowUntil) = (World.Clock.RealTime + delay, World.Clock.RealTime + delay + duration);
}
