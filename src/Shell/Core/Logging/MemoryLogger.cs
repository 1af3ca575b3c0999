using Vantorial.Engine;

namespace QV;

/// <summary>The memory values shown in the developer overlay and in the log.</summary>
public sealed class MemoryLogger : Singleton<MemoryLogger>
{
    public const string Setting = "DEBUG+MEMORYHUD";

    /// <summary>Stored in the settings, since the tools that switch it on end with their run.</summary>
    public bool EnableMemoryHud => World.Service<StoredSettings>().GetInt(Setting) != 0;

    /// <summary>Whether the whole machine is short of memory, not just the game.</summary>
    public bool IsLowMemory => GC.GetGCMemoryInfo() is var memory && memory.MemoryLoadBytes > memory.HighMemoryLoadThresholdBytes;

    public ulong MemoryUsedMB => MemoryUtil.MemorySizeMB(MemoryUtil.GetTotalUsed());
    public ulong MemoryTotalMB => MemoryUtil.MemorySizeMB(MemoryUtil.GetTotalMax());

    /// <summary>Writes the used memory to the log.</summary>
    /// <param name="label">The occasion, such as the name of a screen.</param>
    public void LogMemStats(string label)
    {
        var heap = MemoryUtil.MemorySizeMB((ulong)GC.GetTotalMemory(forceFullCollection: false));
        World.Log.Info($"{label}: {MemoryUsedMB} MB of {MemoryTotalMB} MB used, of which {heap} MB are managed");
    }
}
