using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;

namespace Vantorial.Bench;

/// <summary>What a frame costs the main thread, in milliseconds of its processor time. Other programs don't count.</summary>
/// <param name="Start">In seconds of the system's monotonic clock, to find the frame in the records of a profiler.</param>
/// <param name="Stepping">In <c>World.Step</c>.</param>
/// <param name="Compiling">The part for methods that run for the first time.</param>
/// <param name="Collecting">The part for the garbage collector, which stops all threads.</param>
internal readonly partial record struct FrameCost(double Start, double Total, double Stepping, double Compiling, double Collecting)
{
    private const int ThreadCpuClock = 3;

    public static FrameCost Measure(Action step, Action draw)
    {
        var start = Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;
        var (used, compiling, collecting) = (ThreadMilliseconds(), JitInfo.GetCompilationTime(currentThread: true), GC.GetTotalPauseDuration());
        step();
        var stepped = ThreadMilliseconds();
        draw();
        var compiled = JitInfo.GetCompilationTime(currentThread: true) - compiling;
        var collected = GC.GetTotalPauseDuration() - collecting;
        return new(start, ThreadMilliseconds() - used, stepped - used, compiled.TotalMilliseconds, collected.TotalMilliseconds);
    }

    public override string ToString() =>
        $"{Start:0.000} s: {Total:0} ms, {Stepping:0} stepping, {Total - Stepping:0} drawing,"
        + $" of which {Compiling:0} compiling, {Collecting:0} collecting garbage";

    private static unsafe double ThreadMilliseconds()
    {
        if (!OperatingSystem.IsLinux()) return Stopwatch.GetTimestamp() * 1000d / Stopwatch.Frequency;
        long* time = stackalloc long[2];
        _ = clock_gettime(ThreadCpuClock, time);
        return time[0] * 1e3 + time[1] / 1e6;
    }

    [LibraryImport("libc")]
    private static unsafe partial int clock_gettime(int clock, long* time);
}
