using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using QV;
using QV.Content;
using QV.Server;
using SkiaSharp;
using Vantorial.Engine;

namespace Vantorial.Bench;

/// <summary>
/// The game with its server, from the loading screen to the main menu, then to another screen and back. Goals: the menu
/// is shown within 3 s, and no frame takes over 20 ms, not counting the rendering, which has to run on the CPU here.
/// </summary>
public class Screens
{
    private const double FrameMilliseconds = 1000 / 60d;

    private readonly World _world = new();
    private readonly string _release = Directory.CreateTempSubdirectory("vantorial-bench-").FullName;
    private readonly SKSurface _surface = SKSurface.Create(new SKImageInfo(640, 1384));
    private GameServer _server = null!;
    private double _longestFrame;

    private static bool IsThere => !SceneManager.Instance.ProcessingPendingSceneRecords && SceneManager.Instance.SceneController is not (null or LoadingSceneController);

    [GlobalSetup]
    public void Start()
    {
        new ReleaseWriter(_release).Write(Book.Write());
        using var entered = _world.Enter();
        var start = Stopwatch.GetTimestamp();
        (_world.Screen.Width, _world.Screen.Height) = (640, 1384);
        _server = GameServer.Start(new() { Content = _release });
        _world.Provide(new ServerAddress(_server.Address));
        GameParts.AddTo(_world);
        _world.Load("LoadingScreen");
        StartupManager.Instance.LegalizedSetup();
        UntilThere();
        Tell($"main menu after {Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} s");
        Go();
        Tell("there and back for the first time");
    }

    [Benchmark]
    public void ThereAndBack()
    {
        using var entered = _world.Enter();
        Go();
    }

    [GlobalCleanup]
    public void Stop()
    {
        Tell("there and back, warm");
        _world.Dispose();
        _server.Dispose();
        _surface.Dispose();
        Directory.Delete(_release, recursive: true);
    }

    private void Go()
    {
        SceneManager.Instance.PushScene(new ActivityMapModel());
        UntilThere();
        SceneManager.Instance.PopScene();
        UntilThere();
    }

    private void UntilThere()
    {
        do
        {
            var start = Stopwatch.GetTimestamp();
            _world.Step();
            var step = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            _world.Renderer.Draw(_surface.Canvas);
            _world.EndFrame();
            _longestFrame = Math.Max(_longestFrame, step);
            if (step < FrameMilliseconds) Thread.Sleep((int)(FrameMilliseconds - step));
        }
        while (!IsThere);
    }

    private void Tell(string what)
    {
        Console.WriteLine($"// {what}; longest frame: {_longestFrame:0.0} ms");
        _longestFrame = 0;
    }
}
