using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using QV;
using QV.Config;
using QV.Content;
using QV.Wire;

namespace Vantorial.Bench;

/// <summary>Loading a configuration of 10 MB from its compressed form. Goal: under half a second on a worker thread.</summary>
[MemoryDiagnoser]
public class Configuration
{
    private const int Size = 10 << 20;

    private byte[] _file = [];
    private byte[] _unpacked = [];
    private double _longestFrame, _longestPause;

    [GlobalSetup]
    public void Setup()
    {
        var data = MakeLarge();
        var protocol = new TTinyProtocol();
        data.Write(protocol);
        _unpacked = protocol.Written.ToArray();
        _file = TZlibTransport.Deflate(_unpacked);
        Console.WriteLine($"// {_unpacked.Length >> 10} kB, packed {_file.Length >> 10} kB, {data.Heroes.Count} heroes");
    }

    [Benchmark]
    public Data UnpackDecodeAndSetUp()
    {
        var data = ConfigManager.StaticParseConfigData(_file);
        data.Setup();
        return data;
    }

    [Benchmark]
    public Data Decode()
    {
        var data = new Data();
        data.Read(new TTinyProtocol(_unpacked));
        return data;
    }

    /// <summary>Measures the frames of the game while a worker loads the configuration. The longest one is printed at the end.</summary>
    [Benchmark]
    public void FramesMeanwhile()
    {
        using var world = new Engine.World();
        var loading = world.Service<Engine.Workers>().Run(UnpackDecodeAndSetUp);
        for (var last = Stopwatch.GetTimestamp(); !loading.Done; Thread.Sleep(1))
        {
            world.Step();
            world.EndFrame();
            _longestFrame = Math.Max(_longestFrame, Stopwatch.GetElapsedTime(last).TotalMilliseconds);
            last = Stopwatch.GetTimestamp();
            _longestPause = Math.Max(_longestPause, GC.GetGCMemoryInfo(GCKind.Any).PauseDurations[0].TotalMilliseconds);
        }
    }

    [GlobalCleanup]
    public void Tell() => Console.WriteLine($"// longest frame: {_longestFrame:0.0} ms, longest pause for the garbage collector: {_longestPause:0.0} ms");

    [Benchmark]
    public byte[] Unpack() => TZlibTransport.Inflate(_file);

    /// <summary>Multiplies the real content, with different texts for each copy.</summary>
    internal static Data MakeLarge()
    {
        var data = Book.Write().Data;
        var (heroId, hero) = data.Heroes.GetAt(1);
        var (mission, asset) = (data.Missions.GetAt(0).Value, new Asset("", "bundle", "", AssetType.Image));
        for (int number = 0, size = 0; size < Size; number++, size += 770)
        {
            var id = $"{number}";
            data.Heroes[$"hero_{id}"] =
                Copy(hero, copy => (copy.HeroId, copy.Display, copy.Description) =
                    ($"hero_{id}", Text($"Name {id}"), Text($"A description of hero {id} that says what can be done with it")));
            data.HeroAssets[$"hero_{id}"] = data.HeroAssets[heroId];
            data.Assets[$"hero_{id}"] = data.Assets[heroId];
            data.Missions[$"mission_{id}"] = Copy(mission, copy => (copy.MissionId, copy.Display) = ($"mission_{id}", Text($"Mission {id}")));
            for (var part = 0; part < 4; part++)
                data.Assets[$"asset_{id}_{part}"] =
                    Copy(asset, copy => (copy.AssetId, copy.AssetPath) = ($"asset_{id}_{part}", $"pictures/heroes/{id}/{part}"));
        }
        return data;
    }

    private static LocalizedString Text(string english) => LocalizedString.CreateString(english);

    private static T Copy<T>(T record, Action<T> change) where T : Record, new()
    {
        var copy = new T();
        foreach (var field in record.Shape.Fields)
            if (record.IsSet(field.Member)) copy[field.Member] = record[field.Member];
        change(copy);
        return copy;
    }
}
