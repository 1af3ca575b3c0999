using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using QV;
using QV.Config;
using QV.Content;
using QV.Server;
using SkiaSharp;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace Vantorial.Bench;

/// <summary>
/// A collection of 500 hero cards. Goals: no frame over 20 ms while scrolling, not counting the rendering, which has to
/// run on the CPU here; a filter applies in under 10 ms.
/// </summary>
public class Cards
{
    private const int Heroes = 500;

    private readonly World _world = new();
    private readonly string _release = Directory.CreateTempSubdirectory("vantorial-bench-").FullName;
    private readonly SKSurface _surface = SKSurface.Create(new SKImageInfo(40, 80));
    private readonly List<double> _frames = [];
    private GameServer _server = null!;
    private CardFilterSpec _spec = null!;
    private TableRect _table = null!;
    private HeroTable _heroes = null!;

    [GlobalSetup]
    public void Start()
    {
        new ReleaseWriter(_release).Write(Book.Write());
        using var entered = _world.Enter();
        // Use a tiny screen, so that rendering takes almost no time.
        (_world.Screen.Width, _world.Screen.Height) = (40, 80);
        _server = GameServer.Start(new() { Content = _release });
        _world.Provide(new ServerAddress(_server.Address));
        GameParts.AddTo(_world);
        _world.Load("LoadingScreen");
        StartupManager.Instance.LegalizedSetup();
        UntilThere();
        MainMenu.Open();
        UntilThere();

        var data = ConfigManager.Data;
        var kinds = data.Heroes.Values.Where(kind => !kind.HideInUi).ToArray();
        _spec = CardFilterSpec.SpecForHeroes(
            [.. Enumerable.Range(0, Heroes).Select(i => QV.Profile.Hero.TempHero(data, kinds[i * 7 % kinds.Length].HeroId!, 0, i % 40, i % 3, null))]);
        _table = new SceneObject("heroes", SceneManager.Instance.SceneController!.SceneObject, layout: true).Make("ui/table").Need<TableRect>();
        _table.Object.Parent!.Rect.Fill();
        _heroes = new(_spec.FilterHeroes());
        ChromeManager.Instance.Cards.OptimizeAllPoolsForUI(6, _table.Rect);
        (_table.DataSource, _table.ItemSpacing, _table.LineSpacing) = (_heroes, 16, 26);
        _table.ReloadDataAndUI();
        for (var i = 0; i < 10; i++) Frame();
        _frames.Clear();
        ScrollThrough();
        Tell("first way down");
    }

    /// <summary>Scrolls through all 500 cards in 5 seconds.</summary>
    [Benchmark]
    public void ScrollThrough()
    {
        using var entered = _world.Enter();
        for (var i = 0; i <= 300; i++)
        {
            _table.VerticalNormalizedPosition = 1 - i / 300f;
            Frame();
        }
    }

    [Benchmark]
    public int Filter()
    {
        using var entered = _world.Enter();
        _spec.Select(_spec.FilterTypes[0], ConfigManager.Data.Affinities[AffinityID.Fire]);
        _spec.SelectedSortType = SortType.Power;
        return _spec.FilterHeroes().Count;
    }

    [Benchmark]
    public int Sort()
    {
        using var entered = _world.Enter();
        _spec.SelectedItemForFilterType.Clear();
        return _spec.FilterHeroes().Count;
    }

    [GlobalCleanup]
    public void Stop()
    {
        if (_frames.Count > 0) Tell("all other ways");
        _world.Dispose();
        _server.Dispose();
        _surface.Dispose();
        Directory.Delete(_release, recursive: true);
    }

    private void UntilThere()
    {
        do
        {
            Frame();
            Thread.Sleep(5);
        }
        while (SceneManager.Instance.ProcessingPendingSceneRecords || SceneManager.Instance.SceneController is null or LoadingSceneController);
    }

    private void Frame()
    {
        var start = Stopwatch.GetTimestamp();
        _world.Step();
        _frames.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        _world.Renderer.Draw(_surface.Canvas);
        _world.EndFrame();
    }

    private void Tell(string what)
    {
        _frames.Sort();
        Console.WriteLine($"// {what}: longest frame {_frames[^1]:0.0} ms, one in a hundred over {_frames[_frames.Count * 99 / 100]:0.0} ms");
        _frames.Clear();
    }

    private sealed class HeroTable(List<QV.Profile.Hero> heroes) : ITableDataSource
    {
        public int NumberOfSections(TableRect tableRect) => 1;
        public int NumberOfItems(TableRect tableRect, int section) => heroes.Count;
        public System.Numerics.Vector2 SizeForItem(TableRect tableRect, int section, int index) => new(88, 142);
        public SceneObject Item(TableRect tableRect, int section, int index) => ChromeManager.Instance.Cards.CardForHero(heroes[index]).Object;
        public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => obj.Need<HeroCard>().Destroy();
    }
}
