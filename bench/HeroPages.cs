using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;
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
/// A tour through the screens of a player with 500 heroes, 60 friends and 50 requests for friendship: teams, lists, pages of
/// heroes and what they lead to. Goals: no frame over 25 ms, under 150 ms for all frames that open the collection, no frame
/// over 20 ms while friends scroll, and 10 ms for a filter, not counting the rendering, which has to run on the CPU here.
/// The frames are measured in processor time, so that other programs don't disturb them much, and without
/// the compilation of methods, which published games don't need.
/// </summary>
public partial class HeroPages
{
    private const int Heroes = 500, Friends = 60, Requests = 50, ScrollFrames = 240;

    private readonly ManualTime _time = new();
    private readonly string _release = Directory.CreateTempSubdirectory("vantorial-bench-").FullName;
    private readonly SKSurface _surface = SKSurface.Create(new SKImageInfo(40, 86));

    /// <summary>The best values of all tours, by step.</summary>
    private readonly OrderedMap<string, (double Longest, double Sum)> _best = [];

    private World _world = null!;
    private GameServer _server = null!;
    private double _longest, _sum;

    private static QV.Profile.Player Player => ProfileManager.Player;
    private static SceneManager Screens => SceneManager.Instance;

    [GlobalSetup]
    public void Start()
    {
        new ReleaseWriter(_release).Write(Book.Write());
        _world = new World(_time) { Random = new Random(1) };
        using var entered = _world.Enter();
        // Use a tiny screen, so that rendering takes almost no time.
        (_world.Screen.Width, _world.Screen.Height) = (40, 86);
        _server = GameServer.Start(new() { Content = _release });
        _world.Provide(new ServerAddress(_server.Address));
        GameParts.AddTo(_world);
        _world.Service<AutomaticModals>().Muted.Add(ModalOrder.Messages);
        _world.Load("LoadingScreen");
        StartupManager.Instance.LegalizedSetup();
        Until(static () => Screens.SceneController is not (null or LoadingSceneController));
        MainMenu.Open();
        Until(static () => !Screens.ProcessingPendingSceneRecords);
        GiveHeroes();
        Tour();
        Tell("first tour");
    }

    [Benchmark]
    public void Tour()
    {
        using var entered = _world.Enter();
        Open("teams", new TeamManagementSceneModel());
        TurnTeams();
        var heroes = Player.HeroesIter.Take(50).ToArray();
        Open("hero", new HeroDetailsSceneModel { Heroes = heroes, ButtonLayout = HeroDetailsSceneModel.DefaultButtonLayout });
        for (var page = 1; page < 4; page++)
        {
            _world.Scenes.SelectMany(static scene => scene.Root.GetAllBelow<CardPaginatedScrollRect>()).Single().GoToPage(page, snap: false);
            Step("next hero", 40);
        }
        _world.Scenes.SelectMany(static scene => scene.Root.GetAllBelow<HeroDetailsItem>()).First().Flip();
        Step("turned card", 25);
        Open("power up", HeroPowerupModel.ModelWithHero(heroes[3]));
        Back("hero again");
        Open("awakening", new HeroAwakeningSceneModel(heroes[3], default));
        Back("hero again");
        Back("teams again");
        Open("exchange", new TeamCardSwapModel());
        TurnTeams();
        Back("teams again");
        Open("collection", new CollectionSceneModel(Player));
        Back("teams again");
        Open("friends", new FriendManagementModel());
        ScrollFriends();
        FilterFriends();
        Back("teams again");
        Back("menu");
    }

    [GlobalCleanup]
    public void Stop()
    {
        Tell("later tours, the best of each");
        _world.Dispose();
        _server.Dispose();
        _surface.Dispose();
        Directory.Delete(_release, recursive: true);
    }

    /// <summary>Turns to the second team and back.</summary>
    private void TurnTeams()
    {
        foreach (var page in new[] { 1, 0 })
        {
            _world.Scenes.SelectMany(static scene => scene.Root.GetAllBelow<ScrollableTeamView>()).Single().ScrollRect.GoToPage(page, snap: false);
            Step("next team", 40);
        }
    }

    /// <summary>Scrolls through the whole list.</summary>
    private void ScrollFriends()
    {
        var table = Find<FriendManagementController>().TableRect;
        Reset();
        for (var frame = 1; frame <= ScrollFrames; frame++)
        {
            table.VerticalNormalizedPosition = 1 - (float)frame / ScrollFrames;
            Frame();
        }
        Keep("scrolling friends");
    }

    private void FilterFriends()
    {
        var (friends, screen, start) = (Find<AlliesListController>(), Find<FriendManagementController>(), ProcessorMilliseconds());
        screen.Model.FriendsSorter!.SetSortType(SortType.Power, makeDefault: false);
        friends.SetupSorter();
        screen.ReloadTable();
        (_longest, _sum) = (ProcessorMilliseconds() - start, ProcessorMilliseconds() - start);
        Keep("filtering friends");
    }

    private T Find<T>() where T : Component => _world.Scenes.SelectMany(static scene => scene.Root.GetAllBelow<T>(inactiveToo: true)).Single();

    private void GiveHeroes()
    {
        var kinds = ConfigManager.Data.Heroes.Keys.Except(ConfigManager.Data.Enemies.Keys).ToList();
        var gamerId = Player.BasicInfo!.GamerId;
        _server.Change(state =>
        {
            var player = state.Find(gamerId)!;
            player.Grant(Enumerable.Range(0, Heroes).Select(i => new Reward(kinds[i % kinds.Count], LootItemType.Hero, i % 20)));
            foreach (var (team, heroes) in player.Profile.TeamGroups![0].Teams.Zip(player.Heroes.Keys.Chunk(Team.HeroCount))) team.HeroIds = [.. heroes];
            var cards = state.Bots.Select(static bot => bot.Card!).ToList();
            foreach (var card in cards.Take(Friends)) player.Friends[card.GamerId] = card;
            player.FriendRequests.AddRange(cards.TakeLast(Requests).Select(card => new InboxFriendRequest(card, state.Time)));
        });
        var news = ThriftServer.Instance.Send(new PollSocialDataRequest());
        Until(() => news.Done);
        Reset();
    }

    private void Open(string step, SceneModel model)
    {
        Screens.PushScene(model);
        Step(step, 2);
    }

    private void Back(string step)
    {
        Screens.PopScene();
        Step(step, 2);
    }

    /// <summary>Runs until the screen has appeared, and keeps the best measurement of the step.</summary>
    private void Step(string name, int frames)
    {
        Reset();
        for (var i = 0; i < frames; i++) Frame();
        Until(static () => !Screens.ProcessingPendingSceneRecords);
        Keep(name);
    }

    private void Keep(string name)
    {
        var best = _best.TryGetValue(name, out var previous) ? previous : (double.MaxValue, double.MaxValue);
        _best[name] = (Math.Min(best.Item1, _longest), Math.Min(best.Item2, _sum));
    }

    private void Until(Func<bool> condition)
    {
        do
        {
            Frame();
            while (_world.Service<Workers>().AreBusy) Thread.Sleep(1);
        }
        while (!condition());
    }

    private void Frame()
    {
        _time.Advance(1 / 60d);
        var (start, compiling) = (ProcessorMilliseconds(), JitInfo.GetCompilationTime(currentThread: true));
        _world.Step();
        var length = ProcessorMilliseconds() - start - (JitInfo.GetCompilationTime(currentThread: true) - compiling).TotalMilliseconds;
        _world.Renderer.Draw(_surface.Canvas);
        _world.EndFrame();
        // Under load, the compiler's time can exceed the processor time.
        (_longest, _sum) = (Math.Max(_longest, length), _sum + Math.Max(0, length));
    }

    private void Reset() => (_longest, _sum) = (0, 0);

    private void Tell(string what)
    {
        Console.WriteLine($"// {what}: {string.Join("; ", _best.Select(static step => $"{step.Key} {step.Value.Longest:0.0} of {step.Value.Sum:0} ms"))}");
        _best.Clear();
    }

    /// <summary>Returns the processor time of this thread where the system provides it, otherwise the real time.</summary>
    private static double ProcessorMilliseconds()
    {
        const int threadTime = 3;
        if (!OperatingSystem.IsLinux() || GetTime(threadTime, out var time) != 0) return Stopwatch.GetTimestamp() * 1000d / Stopwatch.Frequency;
        return time.Seconds * 1000d + time.Nanoseconds / 1e6;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out Moment time);

    private struct Moment
    {
        public long Seconds, Nanoseconds;
    }
}
