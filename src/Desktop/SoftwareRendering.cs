using System.Runtime.InteropServices;

namespace Vantorial.Desktop;

/// <summary>
/// Helps graphics drivers that render on the processor. They allocate several megabytes in each frame and free them again.
/// By default, the C library returns this memory to the system each time, which doubles the time of a frame.
/// </summary>
internal static unsafe partial class SoftwareRendering
{
    private const string DriverThreads = "LP_NUM_THREADS";

    /// <summary>The processors that the driver leaves to the game and the rest of the system. Otherwise frames wait for threads that have none.</summary>
    private const int FreeProcessors = 2;

    private const int TrimThreshold = -1, TopPad = -2, MapThreshold = -3;
    private const int PopulateForWriting = 23;
    private const int Page = 4096, Megabyte = 1 << 20;

    /// <summary>The largest value that is accepted. Larger blocks are always returned.</summary>
    private const int MaxBlock = 32 * Megabyte;

    /// <summary>Together as much as the game and its driver use in a battle.</summary>
    private const int PreparedBlocks = 9;

    /// <summary>
    /// Sets up the driver and the C library, which then keeps freed memory. Call this before the window is opened. Does
    /// nothing on systems with other C libraries.
    /// </summary>
    public static void Configure()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = setenv(DriverThreads, $"{Math.Max(1, Environment.ProcessorCount - FreeProcessors)}", overwrite: 0);
            _ = mallopt(TrimThreshold, 2 * PreparedBlocks * MaxBlock);
            _ = mallopt(TopPad, 16 * Megabyte);
            _ = mallopt(MapThreshold, MaxBlock);
        }
        // Other C libraries lack a function.
        catch (TypeLoadException) { }
    }

    /// <summary>
    /// Lets the system assign memory to the next blocks that will be allocated, in the background. Otherwise it does so page
    /// by page when these are first used, which delays each frame that needs more memory than those before. Call it on the
    /// thread that renders.
    /// </summary>
    public static void PrepareMemory()
    {
        if (!OperatingSystem.IsLinux()) return;
        const int size = MaxBlock - Page;
        var blocks = stackalloc void*[PreparedBlocks];
        for (var i = 0; i < PreparedBlocks; i++) blocks[i] = NativeMemory.Alloc(size);
        for (var i = 0; i < PreparedBlocks; i++)
        {
            var firstPage = ((nuint)blocks[i] + Page - 1) / Page * Page;
            NativeMemory.Free(blocks[i]);
            // Doesn't change the contents, so the memory can be used meanwhile. Older systems refuse it, and work as before.
            ThreadPool.QueueUserWorkItem(_ => madvise(firstPage, size - Page, PopulateForWriting));
        }
    }

    [LibraryImport("libc", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int setenv(string name, string value, int overwrite);

    [LibraryImport("libc")]
    private static partial int mallopt(int option, int value);

    [LibraryImport("libc")]
    private static partial int madvise(nuint start, nuint length, int advice);
}
