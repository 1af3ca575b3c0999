using Vantorial.Engine;

namespace QV;

/// <summary>What the developers' overlay shows of the memory.</summary>
public sealed class MemoryLogger : Singleton<MemoryLogger>
{
    public const string Setting = "DEBUG+MEMORYHUD";

    /// <summary>Stored, as the tools that switch it end with their run.</summary>
    public bool EnableMemoryHud => World.Service<StoredSettings>().GetInt(Setting) != 0;

    /// <summary>The whole machine is short of it, not just the game.</summary>
    public bool IsLowMemory => GC.GetGCMemoryInfo() is var memory && memory.MemoryLoadBytes > memory.HighMemoryLoadThresholdBytes;

    public ulong MemoryUsedMB => MemoryUtil.MemorySizeMB(MemoryUtil.GetTotalUsed());
    public ulong MemoryTotalMB => MemoryUtil.MemorySizeMB(MemoryUtil.GetTotalMax());
}
