using Vantorial.Engine;

namespace QV;

/// <summary>How much memory there is, and how much of it the game takes.</summary>
public static class MemoryUtil
{
    private const long LowRam = 3L << 30;

    public static ulong GetTotalUsed() => (ulong)Device.MemoryUsed;
    public static ulong GetTotalMax() => (ulong)Device.MemoryTotal;

    /// <summary>Such a machine shows less, and keeps less at hand.</summary>
    public static bool IsLowRamDevice() => Device.MemoryTotal < LowRam;

    /// <summary>Whole ones; what is left over is dropped.</summary>
    public static ulong MemorySizeMB(ulong bytes) => bytes >> 20;

    private static Device Device => World.Current.Service<Device>();
}
