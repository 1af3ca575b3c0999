using System.Globalization;
using BenchmarkDotNet.Attributes;

namespace Vantorial.Bench;

/// <summary>Formatting a number for a label. Goals: at most twice the time of <c>ToString</c>, no allocations besides the text.</summary>
[MemoryDiagnoser]
public class NumberTexts
{
    private readonly int _score = 1_234_567;
    private readonly double _share = 0.1234;

    [GlobalSetup]
    public void Setup() => CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("en-US");

    [Benchmark(Baseline = true)]
    public string Bare() => _score.ToString();

    [Benchmark]
    public string BareGrouped() => _score.ToString("N0");

    [Benchmark]
    public string Plain() => QV.Util.Format("{0}", _score);

    [Benchmark]
    public string Grouped() => QV.Util.Format("{0:N0}", _score);

    [Benchmark]
    public string WithWords() => QV.Util.Format("Level {0}", _score);

    [Benchmark]
    public string OfAll() => QV.Util.Format("{0:N0}/{1:N0}", _score, _score);

    [Benchmark]
    public string Short() => QV.Util.Format("{0:+}", _score);

    [Benchmark]
    public string Percent() => QV.Util.Format("{0:%}", _share);
}
