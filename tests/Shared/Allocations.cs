namespace Vantorial.Tests;

/// <summary>Measures how much memory the current thread allocates.</summary>
internal static class Allocations
{
    private const int Runs = 3;

    /// <summary>Returns the smallest number of bytes of several runs, since a garbage collection that another test causes counts as 8 KB.</summary>
    public static long Of(Action action)
    {
        var smallest = long.MaxValue;
        for (var i = 0; i < Runs && smallest > 0; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            action();
            smallest = Math.Min(smallest, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return smallest;
    }
}
