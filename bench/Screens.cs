using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using QV;
using QV.Config;
using QV.Content;
using QV.Profile;
using QV.Protocol;
using QV.Server;
using SkiaSharp;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace Vantorial.Bench;

/// <summary>
/// The game with its server, from the loading screen to the first screen of a new player, then to the main menu, to
/// another screen and back. Goals: the first screen is shown within 3 s, and no frame takes over 20 ms, not counting the
/// rendering, which has to run on the CPU here.
/// A collection of 500 heroes opens with less than 150 ms of work.
/// </summary>
public class Screens
{
    private const double FrameMilliseconds = 1000 / 60d;

    private readonly World _world = new();
    private readonly string _release = Directory.CreateTempSubdirectory("vantorial-bench-").FullName;
    private readonly SKSurface _surface = SKSurface.Create(new SKImageInfo(640, 1384));
    private GameServer _server = null!;
    private double _longestFrame, _work;

    private static bool IsThere =>
        !SceneManager.Instance.ProcessingPendingSceneRecords && SceneManager.Instance.SceneController is not (null or LoadingSceneController);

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
        Tell($"first screen after {Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} s");
        MainMenu.Open();
        UntilThere();
        Tell("main menu for the first time");
        Go();
        Tell("there and back for the first time");
        GiveHeroes(500);
        Tell("getting 500 heroes");
        OpenCollection();
        Tell($"the collection of {ProfileManager.Player.Heroes!.Count} heroes, for the first time");
    }

    [Benchmark]
    public void ThereAndBack()
    {
        using var entered = _world.Enter();
        Go();
    }

    [Benchmark]
    public void Collection()
    {
        using var entered = _world.Enter();
        OpenCollection();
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

    private void OpenCollection()
    {
        SceneManager.Instance.PushScene(new CollectionSceneModel(ProfileManager.Player));
        UntilThere();
        SceneManager.Instance.PopScene();
        UntilThere();
    }

    private void GiveHeroes(int count)
    {
        var kinds = ConfigManager.Data.Heroes.Keys.Except(ConfigManager.Data.Enemies.Keys).ToList();
        var gamerId = ProfileManager.Player.BasicInfo!.GamerId;
        _server.Change(state =>
            state.Find(gamerId)!.Grant(Enumerable.Range(0, count).Select(i => new Reward(kinds[i % kinds.Count], LootItemType.Hero, i % 20))));
        var news = ThriftServer.Instance.Send(new PollSocialDataRequest());
        while (!news.Done) UntilThere();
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
            _work += step;
            if (step < FrameMilliseconds) Thread.Sleep((int)(FrameMilliseconds - step));
        }
        while (!IsThere);
    }

    private void Tell(string what)
    {
        Console.WriteLine($"// {what}; longest frame: {_longestFrame:0.0} ms, all frames: {_work:0} ms");
        (_longestFrame, _work) = (0, 0);
    }
}
