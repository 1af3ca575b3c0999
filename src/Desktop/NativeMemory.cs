using System.Runtime.InteropServices;

namespace Vantorial.Desktop;

/// <summary>
/// Lets the C library keep the memory that graphics drivers free and allocate again in every frame. By default, it returns
/// the memory to the system each time, and software rendering takes twice as long.
/// </summary>
internal static partial class NativeMemory
{
    private const int TrimThreshold = -1, TopPad = -2, MapThreshold = -3;
    private const int Megabyte = 1 << 20;

    /// <summary>Call this before the window is opened. Does nothing on systems with other C libraries.</summary>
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

    [LibraryImport("libc")]
    private static partial int mallopt(int option, int value);
}
