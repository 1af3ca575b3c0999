using BenchmarkDotNet.Attributes;
using QV;
using SkiaSharp;
using Vantorial.Engine;

namespace Vantorial.Bench;

/// <summary>A frame of the battle's board while it waits for the player's move. Goal: no allocations.</summary>
[MemoryDiagnoser]
public class BoardFrames
{
    private readonly ManualTime _time = new();
    private readonly SKSurface _surface = SKSurface.Create(new SKImageInfo(640, 1384));
    private World _world = null!;

    [GlobalSetup]
    public void Setup()
    {
        _world = new World(_time) { Random = new Random(1) };
        GameParts.AddTo(_world);
        GalleryParts.AddTo(_world);
        _world.Load("Board");
        for (var i = 0; i < 200; i++) Frame();
    }

    [Benchmark]
    public void Frame()
    {
        _time.Advance(1 / 60d);
        _world.Step();
        _world.Renderer.Draw(_surface.Canvas);
        _world.EndFrame();
    }
}
