namespace QV;

/// <summary>What the developers' overlay shows of the memory.</summary>
public sealed class MemoryLogger : Singleton<MemoryLogger>
{
    public bool EnableMemoryHud { get; set; }

    /// <summary>The whole machine is short of it, not just the game.</summary>
    public bool IsLowMemory => GC.GetGCMemoryInfo() is var memory && memory.MemoryLoadBytes > memory.HighMemoryLoadThresholdBytes;

    public ulong MemoryUsedMB => MemoryUtil.MemorySizeMB(MemoryUtil.GetTotalUsed());
    public ulong MemoryTotalMB => MemoryUtil.MemorySizeMB(MemoryUtil.GetTotalMax());
}
