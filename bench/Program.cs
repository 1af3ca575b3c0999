using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;

// Benchmarks run on a thread of their own, but the window needs the main thread.
if (args is ["battle"])
{
    Vantorial.Bench.BattleWindow.Run();
    return 0;
}

// Run in this process, so that compared benchmarks are affected by the machine's load in the same way. Only their
// ratios matter.
var config = DefaultConfig.Instance.AddJob(Job.ShortRun.WithToolchain(InProcessEmitToolchain.Instance));
BenchmarkSwitcher.FromAssembly(typeof(Vantorial.Bench.Configuration).Assembly).Run(args, config);
return 0;
