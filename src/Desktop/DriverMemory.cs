using System.Runtime.InteropServices;

namespace Vantorial.Desktop;

/// <summary>
/// Keeps memory ready for graphics drivers that render on the processor. They allocate several megabytes in each frame and
/// free them again. By default, the C library returns this memory to the system each time, which doubles the time of a frame.
/// </summary>
internal static unsafe partial class DriverMemory
{
    private const int TrimThreshold = -1, TopPad = -2, MapThreshold = -3;
    private const int PopulateForWriting = 23;
    private const int Page = 4096, Megabyte = 1 << 20;

    /// <summary>About twice what the busiest frame of a battle needs.</summary>
    private const int PreparedMegabytes = 32;

    /// <summary>Lets the C library keep freed memory. Call this before the window is opened. Does nothing on systems with other C libraries.</summary>
    public static void Keep()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = mallopt(TrimThreshold, 256 * Megabyte);
            _ = mallopt(TopPad, 16 * Megabyte);
            // The largest value that is accepted. Larger blocks are always returned.
            _ = mallopt(MapThreshold, 32 * Megabyte);
        }
        // Other C libraries lack the function.
        catch (TypeLoadException) { }
    }

    /// <summary>
    /// Makes the system assign memory to the next blocks that will be allocated. Otherwise it does so page by page when these
    /// are first used, which delays a frame that needs more memory than those before. Takes half a millisecond if there is
    /// nothing to do. Call it on the thread that renders.
    /// </summary>
    public static void Prepare()
    {
        if (!OperatingSystem.IsLinux()) return;
        var blocks = stackalloc void*[PreparedMegabytes];
        for (var i = 0; i < PreparedMegabytes; i++)
        {
            blocks[i] = NativeMemory.Alloc(Megabyte);
            var firstPage = ((nuint)blocks[i] + Page - 1) / Page * Page;
            // Older systems refuse this, and frames take the time as before.
            _ = madvise(firstPage, Megabyte - Page, PopulateForWriting);
        }
        for (var i = 0; i < PreparedMegabytes; i++) NativeMemory.Free(blocks[i]);
    }

    [LibraryImport("libc")]
    private static partial int mallopt(int option, int value);

    [LibraryImport("libc")]
    private static partial int madvise(nuint start, nuint length, int advice);
}
