using Vantorial.Engine;

namespace QV;

/// <summary>Reports the total memory and the memory used by the game.</summary>
public static class MemoryUtil
{
    private const long LowRam = 3L << 30;

    public static ulong GetTotalUsed() => (ulong)Device.MemoryUsed;
    public static ulong GetTotalMax() => (ulong)Device.MemoryTotal;

    /// <summary>Returns how much memory all programs can use together before the machine is short of it.</summary>
    public static ulong GetLowMemoryThreshold() => (ulong)GC.GetGCMemoryInfo().HighMemoryLoadThresholdBytes;

    public static ulong GetLowMemoryThresholdMB() => MemorySizeMB(GetLowMemoryThreshold());

    /// <summary>Such machines use lower quality and smaller caches.</summary>
    public static bool IsLowRamDevice() => Device.MemoryTotal < LowRam;

    /// <summary>Rounded down.</summary>
    public static ulong MemorySizeMB(ulong bytes) => bytes >> 20;

    private static Device Device => World.Current.Service<Device>();
}
