using System.Runtime.CompilerServices;

namespace Vantorial.Desktop;

/// <summary>Keeps the garbage collector from interrupting the start. The game needs more memory later anyway.</summary>
internal static class StartMemory
{
    /// <summary>In bytes. The start allocates about 65 MB. Beyond this limit, the collector runs as usual.</summary>
    private const long Limit = 80 << 20;

    public static unsafe void Reserve()
    {
        if (!GC.TryStartNoGCRegion(Limit)) return;
        var first = new object();
        LargePages.UseFor(*(nint*)Unsafe.AsPointer(ref first), Limit);
    }

    public static void Release()
    {
        try { GC.EndNoGCRegion(); }
        // The start has needed more, which ended the reservation.
        catch (InvalidOperationException) { }
    }
}
