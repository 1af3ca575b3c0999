namespace QV;

/// <summary>What the developers' overlay shows of the memory.</summary>
public sealed class MemoryLogger : Singleton<MemoryLogger>
{
    public bool EnableMemoryHud { get; set; }

    public ulong MemoryUsedMB => MemoryUtil.MemorySizeMB(MemoryUtil.GetTotalUsed());
    public ulong MemoryTotalMB => MemoryUtil.MemorySizeMB(MemoryUtil.GetTotalMax());
}
