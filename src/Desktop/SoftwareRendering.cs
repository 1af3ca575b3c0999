using System.Runtime.InteropServices;

namespace Vantorial.Desktop;

/// <summary>
/// Helps graphics drivers that render on the processor. They allocate several megabytes in each frame and free them again.
/// By default, the C library returns this memory to the system each time, which doubles the time of a frame.
/// </summary>
internal static partial class SoftwareRendering
{
    private const string DriverThreads = "LP_NUM_THREADS";

    /// <summary>The processors that the driver leaves to the game and the rest of the system. Otherwise frames wait for threads that have none.</summary>
    private const int FreeProcessors = 2;

    private const int TrimThreshold = -1, TopPad = -2, MapThreshold = -3, MaxArenas = -8;
    private const int Kilobyte = 1 << 10, Megabyte = 1 << 20;

    /// <summary>Freed memory is kept up to this size.</summary>
    private const int KeptMemory = 64 * Megabyte;

    /// <summary>
    /// Larger blocks, such as textures, are returned as soon as they are freed, and leave no gaps. What drivers allocate in each frame is smaller.
    /// </summary>
    private const int MaxBlock = 256 * Kilobyte;

    /// <summary>Below this size, the game keeps freed memory: asking the system for it again would hold up the first frames of each screen.</summary>
    private const long MuchMemory = 600L * Megabyte;

    /// <summary>How much the heap grows at once, first for the start and then later.</summary>
    private const int StartMemory = 48 * Megabyte, Growth = 16 * Megabyte;

    /// <summary>The heaps that threads share. By default there are eight for each processor, and none gives its memory to another.</summary>
    private const int Arenas = 2;

    /// <summary>
    /// Sets up the driver and the C library, which then keeps some of the freed memory. Call this before the window is opened. Does
    /// nothing on systems with other C libraries.
    /// </summary>
    public static void Configure()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = setenv(DriverThreads, $"{Math.Max(1, Environment.ProcessorCount - FreeProcessors)}", overwrite: 0);
            _ = mallopt(MaxArenas, Arenas);
            _ = mallopt(TrimThreshold, KeptMemory);
            _ = mallopt(MapThreshold, MaxBlock);
            ReserveStartMemory();
        }
        // Other C libraries lack a function.
        catch (TypeLoadException) { }
    }

    /// <summary>Lets the heap grow once for the whole start, with large pages.</summary>
    private static void ReserveStartMemory()
    {
        _ = mallopt(TopPad, StartMemory);
        var block = malloc(MaxBlock - Kilobyte);
        LargePages.UseFor(block, StartMemory);
        free(block);
        _ = mallopt(TopPad, Growth);
    }

    /// <summary>Returns all freed memory if the game uses much, also from gaps between blocks in use. Each new screen leaves some megabytes there.</summary>
    public static void TrimMemory()
    {
        if (!OperatingSystem.IsLinux()) return;
        if (Environment.WorkingSet < MuchMemory) return;
        try { _ = malloc_trim(0); }
        catch (TypeLoadException) { }
    }

    [LibraryImport("libc", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int setenv(string name, string value, int overwrite);

    [LibraryImport("libc")]
    private static partial int mallopt(int option, int value);

    [LibraryImport("libc")]
    private static partial int malloc_trim(nuint kept);

    [LibraryImport("libc")]
    private static partial nint malloc(nuint size);

    [LibraryImport("libc")]
    private static partial void free(nint block);
}
