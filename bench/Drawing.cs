using System.Numerics;
using BenchmarkDotNet.Attributes;
using SkiaSharp;
using Vantorial.Engine;

namespace Vantorial.Bench;

/// <summary>The engine's overhead over plain drawing calls. Goals: at most 30 % for a scene, and 5 % for 2,000 invisible objects.</summary>
[MemoryDiagnoser]
public class Drawing
{
    private const int Width = 640, Height = 1384;

    private readonly SKSurface _surface = SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
    private readonly List<(Picture Picture, Vector2 Size, SKMatrix Place)> _drawn = [];
    private readonly SKPaint _paint = new();
    private World _world = null!;
    private World _crowded = null!;

    [GlobalSetup]
    public void Setup()
    {
        _world = Battle(parked: 0);
        _crowded = Battle(parked: 2000);
    }

    [Benchmark(Baseline = true)]
    public void BareCalls()
    {
        var canvas = _surface.Canvas;
        foreach (var (picture, size, place) in _drawn)
        {
            canvas.SetMatrix(place);
            var image = picture.At(2).Image;
            canvas.DrawImage(image, SKRect.Create(-size.X / 2, -size.Y / 2, size.X, size.Y), new SKSamplingOptions(SKFilterMode.Linear), _paint);
        }
        canvas.ResetMatrix();
    }

    [Benchmark]
    public void Scene() => Frame(_world);

    [Benchmark]
    public void SceneWith2000Parked() => Frame(_crowded);

    private void Frame(World world)
    {
        world.Step();
        world.Renderer.Draw(_surface.Canvas);
        world.EndFrame();
    }

    /// <summary>Creates a background, a board with gems, and the rotated parts of figures.</summary>
    private World Battle(int parked)
    {
        var world = new World(new ManualTime());
        (world.Screen.Width, world.Screen.Height) = (Width, Height);
        var page = new SceneObject("Page", layout: true);
        page.Add<Canvas>();
        var assets = world.Service<Assets>();
        Put("backgrounds/teal_room", Vector2.Zero, 0);
        string[] gems = ["fire", "earth", "water", "light", "dark", "health"];
        for (var i = 0; i < 35; i++) Put($"gems/gem_{gems[i % 6]}_1", new(i % 7 * 44 - 132, i / 7 * -44 - 60), 0);
        for (var i = 0; i < 364; i++) Put($"gems/gem_{gems[i % 6]}_small", new(i % 20 * 15 - 145, i / 20 * 15), i * 10);
        for (var i = 0; i < parked; i++) Put("gems/gem_fire_1", new(1000 + i, 0), 0);
        return world;

        void Put(string name, Vector2 at, float turn)
        {
            var image = new SceneObject(name, page).Add<Image>();
            image.Picture = assets.Get<Picture>($"pictures/{name}");
            image.Rect.SizeDelta = image.Picture.Size;
            image.Rect.AnchoredPosition = at;
            image.Transform.Turn = turn;
            if (parked > 0) return;
            var place = SKMatrix.CreateTranslation(Width / 2f + 2 * at.X, Height / 2f - 2 * at.Y).PreConcat(SKMatrix.CreateRotationDegrees(-turn))
                .PreConcat(SKMatrix.CreateScale(2, 2));
            _drawn.Add((image.Picture, image.Picture.Size, place));
        }
    }
}
