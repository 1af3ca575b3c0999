using System.Globalization;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;
using Vantorial.Bench;

// Benchmarks run on a thread of their own, but the window needs the main thread.
switch (args)
{
    case ["battle"]: BattleWindow.Run(); return 0;
    case [BattleWindow.PlayOnce]: BattleWindow.Play(); return 0;
    case ["start", "record", var file]: StartUp.Record(file); return 0;
    case ["start", .. var others]: StartUp.Run(others); return 0;
    case [StartUp.PlayOnce]: StartUp.Prepare(); return 0;
    case ["memory", .. var others]: MemoryUse.Run(others); return 0;
    case [MemoryUse.Once]: MemoryUse.Visit(); return 0;
    case ["play", var minutes, .. var seed]:
        PlaySession.Run(double.Parse(minutes, CultureInfo.InvariantCulture), seed is [var text] ? int.Parse(text, CultureInfo.InvariantCulture) : 1);
        return 0;
    case ["visits", .. var others]: FirstVisits.Run(others); return 0;
    case [FirstVisits.Once, .. var names]: FirstVisits.Visit(names); return 0;
}

// Run in this process, so that compared benchmarks are affected by the machine's load in the same way. Only their
// ratios matter.
var config = DefaultConfig.Instance.AddJob(Job.ShortRun.WithToolchain(InProcessEmitToolchain.Instance));
BenchmarkSwitcher.FromAssembly(typeof(Configuration).Assembly).Run(args, config);
return 0;
