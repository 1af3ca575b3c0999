using BenchmarkDotNet.Attributes;
using QV;
using QV.Content;
using QV.Protocol;
using QV.Server;
using SkiaSharp;
using Vantorial.Engine;
using MissionWaveType = QV.Config.MissionWaveType;

namespace Vantorial.Bench;

/// <summary>
/// A battle of five heroes against three enemies on its whole screen, always the same one: the heroes' attack, and the
/// frames in which the player thinks, painted in memory by one thread. Compare them with <see cref="Yardstick"/>, which
/// only fills the window.
/// </summary>
[MemoryDiagnoser]
public class BattleFrames
{
    private const int Enemies = 3;

    /// <summary>The first board. Five swaps make ten matches on it.</summary>
    private const string Gems = """
        F0 F0 E0 W0 W0 L0 H0
        E0 E0 F0 L0 L0 W0 D0
        W0 W0 L0 F0 F0 E0 H0
        L0 L0 W0 E0 E0 F0 D0
        D0 D0 H0 D0 H0 H0 F0
        """;

    private readonly ManualTime _time = new();
    private readonly string _release = Directory.CreateTempSubdirectory("vantorial-bench-").FullName;
    private readonly SKSurface _surface = SKSurface.Create(new SKImageInfo(640, 1384));
    private readonly SKPaint _paint = new() { Color = SKColors.Teal.WithAlpha(128) };
    private GameServer _server = null!;

    public World World { get; private set; } = null!;
    public static BattleSceneController? Screen => SceneManager.Instance.SceneController as BattleSceneController;

    [GlobalSetup(Target = nameof(Thinking))]
    public void Open()
    {
        OpenHome();
        using var entered = World.Enter();
        SceneManager.Instance.PushScene(MakeBattle());
        Until(static () => Screen is { Battle: { HasBattle: true, Running: true, ActiveStateName: "GamerWaitForFirstMatch" } });
        for (var i = 0; i < 60; i++) Step();
    }

    /// <summary>Opens the main menu.</summary>
    public void OpenHome()
    {
        World = new World(_time) { Random = new Random(1) };
        using var entered = World.Enter();
        (World.Screen.Width, World.Screen.Height) = (640, 1384);
        new ReleaseWriter(_release).Write(Book.Write());
        _server = GameServer.Start(new() { Content = _release });
        World.Provide(new ServerAddress(_server.Address));
        Prepare?.Invoke();
        GameParts.AddTo(World);
        World.Service<AutomaticModals>().Muted.Add(ModalOrder.Messages);
        World.Load("LoadingScreen");
        StartupManager.Instance.LegalizedSetup();
        Until(static () =>
            !SceneManager.Instance.ProcessingPendingSceneRecords && SceneManager.Instance.SceneController is not (null or LoadingSceneController));
        ConfigManager.Data.SharedExpressionContext.Random = new(1);
        TutorialManager.Instance.States.Clear();
    }

    /// <summary>Makes as many moves as the time allows, and plays on into the heroes' attack.</summary>
    [GlobalSetup(Targets = [nameof(HeroAttack), nameof(Yardstick)])]
    public void OpenAttack()
    {
        Open();
        using var entered = World.Enter();
        for (var frame = 0; Screen!.Battle.ActiveStateName != "HeroAttack"; frame++)
        {
            if (frame % 40 == 0) MakeMove();
            Step();
        }
        for (var i = 0; i < 40; i++) Step();
    }

    [Benchmark(Baseline = true)]
    public void Yardstick()
    {
        for (var i = 0; i < 10; i++) _surface.Canvas.DrawRect(0, 0, 640, 1384, _paint);
    }

    /// <summary>Paints the same frame again and again.</summary>
    [Benchmark]
    public void HeroAttack() => Draw(_surface.Canvas);

    [Benchmark]
    public void Thinking()
    {
        Step();
        Draw(_surface.Canvas);
    }

    [GlobalCleanup]
    public void Close()
    {
        World.Dispose();
        _server.Dispose();
        Directory.Delete(_release, recursive: true);
    }

    public void Draw(SKCanvas canvas) => World.Renderer.Draw(canvas);

    public void Step(double seconds = 1 / 60d)
    {
        _time.Advance(seconds);
        World.Step();
        World.EndFrame();
    }

    public static void MakeMove()
    {
        var (board, moves) = (Screen!.Battle.BoardRenderController!, new List<PossibleMove>());
        board.SwapController.FindMoves(moves);
        if (moves.Count == 0) return;
        var best = moves.MaxBy(static move => move.Moved.Count + move.Met.Count);
        board.MakeMove(best.Start, best.Start + best.Dir.Offset());
    }

    /// <summary>Waits for what is loaded beside the frames, so that the battle is the same each time.</summary>
    private void Until(Func<bool> condition)
    {
        while (!condition())
        {
            Step();
            while (World.Service<Workers>().AreBusy) Thread.Sleep(1);
        }
    }

    public int EnemyLevel { get; init; } = 20;

    /// <summary>Called before anything is loaded.</summary>
    public Action? Prepare { get; set; }

    public BattleSceneModel MakeBattle()
    {
        var data = ConfigManager.Data;
        var model = BattleSceneModel.CreateMissionModel(data.Missions.Keys.First(), helper: null, groupIndex: 0, teamIndex: 0, scrollsList: null,
            randomStart: 1, debug: true);
        var enemies = data.Enemies.Keys.Take(Enemies).Select((id, i) => new MissionWaveEnemy(id, EnemyLevel, 2, []) { EnemyInstanceId = i + 1 });
        data.Board.OverrideStartingGemIds = Gems;
        model.Begin(new StartMissionResponse("battle", model.Mission.MissionId,
            [new MissionWave(1, MissionWaveType.Standard,
                data.EnemyFormations!.First(static formation => formation.Value.Count == Enemies).Key, [.. enemies])]));
        return model;
    }
}
