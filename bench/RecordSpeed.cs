using BenchmarkDotNet.Attributes;
using QV.Config;
using QV.Wire;
using Thrift.Transport.Client;

namespace Vantorial.Bench;

/// <summary>
/// Reading and writing a configuration of 10 MB. Goals: at least 3 times as fast as the Thrift library with the same
/// records, and at most half of its allocations.
/// </summary>
[MemoryDiagnoser]
public class RecordSpeed
{
    private readonly Thrift.TConfiguration _anySize = new() { MaxMessageSize = int.MaxValue };
    private byte[] _tiny = [];
    private byte[] _compact = [];

    [GlobalSetup]
    public void Setup()
    {
        var data = Configuration.MakeLarge();
        using var tiny = new TTinyProtocol();
        data.Write(tiny);
        _tiny = tiny.Written.ToArray();
        using var compact = new TCompactProtocol();
        data.Write(compact);
        _compact = compact.Written.ToArray();
    }

    [Benchmark(Baseline = true)]
    public int Library()
    {
        var data = new ThriftLibrary(new(_compact, _anySize)).Read<Data>();
        var written = new TMemoryBufferTransport(_anySize);
        data.Write(new ThriftLibrary(written));
        return written.Length;
    }

    [Benchmark]
    public int Tiny()
    {
        var data = new TTinyProtocol(_tiny).Read<Data>();
        using var written = new TTinyProtocol();
        data.Write(written);
        return written.Written.Length;
    }

    [Benchmark]
    public int Compact()
    {
        var data = new TCompactProtocol(_compact).Read<Data>();
        using var written = new TCompactProtocol();
        data.Write(written);
        return written.Written.Length;
    }
}
