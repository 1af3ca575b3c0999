using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Measures the frame rate of a battle with different parts of the picture switched off, logs the results and ends the game.
/// The battle waits for the player's first match meanwhile, so all measurements show the same.
/// </summary>
public sealed class PerformanceHunter : Component, IBattleControllerObserver
{
    private const float SecondsPerScenario = 4;

    private readonly List<(Features Feature, Action<bool> Switch)> _switches = [];
    private bool _ready;

    [Flags]
    public enum Features
    {
        Nothing = 0,

        /// <summary>The depth of field of the stage.</summary>
        DOF = 1,

        /// <summary>The camera of the stage, which also shows the enemies.</summary>
        Stage = 2,
        Board = 4,

        /// <summary>The effects in front of the board.</summary>
        Overlay = 8,

        /// <summary>The battle's page, such as the team and the display above the stage.</summary>
        Hud = 16,

        /// <summary>The bars and the background around the screen.</summary>
        Chrome = 32,

        /// <summary>The frame counter.</summary>
        Framerate = 64,
        Everything = DOF | Stage | Board | Overlay | Hud | Chrome | Framerate,
    }

    public IReadOnlyList<PerformanceScenario> Scenarios { get; } =
    [
        new("Everything", Features.Everything),
        new("NO FPS", Features.Everything & ~Features.Framerate),
        new("NO DOF", Features.Everything & ~Features.DOF),
        new("NO FPS/DOF", Features.Everything & ~(Features.Framerate | Features.DOF)),
        new("Env w/ DOF", Features.Stage | Features.DOF),
        new("Env w/o DOF", Features.Stage),
        new("Full Hud", Features.Board | Features.Overlay | Features.Hud | Features.Chrome),
        new("Partial Hud", Features.Hud | Features.Chrome),
        new("Board", Features.Board | Features.Overlay),
        new("Nothing", Features.Nothing),
    ];

    public IEnumerator? TurnBegin()
    {
        _ready = true;
        return null;
    }

    protected override void OnFirstFrame() => StartRoutine(Measure());

    private IEnumerator Measure()
    {
        while (!_ready) yield return null;
        FindFeatures();
        var framerate = Framerate.Instance;
        foreach (var scenario in Scenarios)
        {
            World.Log.Warning($"{scenario}");
            Setup(scenario);
            yield return Wait.Seconds(SecondsPerScenario);
            while (!framerate.HasAllSamples) yield return null;
            (scenario.Average, scenario.StdDev) = (framerate.Average, framerate.StdDev);
            World.Log.Warning($"{scenario}");
        }
        World.Log.Warning($"PerformanceHunt Results:{string.Concat(Scenarios.Select(static scenario => $"\n {scenario}"))}");
        yield return null;
        StartupManager.Instance.QuitApp();
    }

    private void Setup(PerformanceScenario scenario)
    {
        foreach (var (feature, change) in _switches) change(!scenario.DisableFeature(feature));
    }

    private void FindFeatures()
    {
        var (screen, chrome) = (Object.Need<BattleSceneController>(), ChromeManager.Instance.Chrome);
        var board = screen.Battle.BoardRenderController!;
        foreach (var blur in Object.Scene.Root.GetAllBelow<DepthOfField>()) _switches.Add((Features.DOF, isOn => blur.Enabled = isOn));
        var stage = screen.StageView.Need<BattleView>().BattleCamera;
        // The team has a camera of its own.
        foreach (var camera in Object.Scene.Root.GetAllBelow<Camera>())
        {
            var feature = camera == stage ? Features.Stage : camera == board.BoardCamera ? Features.Board
                : camera == board.BoardOverlayCamera ? Features.Overlay : Features.Hud;
            _switches.Add((feature, isOn => camera.Enabled = isOn));
        }
        AddPage(Features.Hud, Object);
        foreach (var canvas in (Canvas[])[chrome.BackgroundCanvas, chrome.ChromeCanvas, chrome.ForegroundCanvas]) AddPage(Features.Chrome, canvas.Object);
        foreach (var counter in World.Scenes.SelectMany(static scene => scene.Root.GetAllBelow<FramerateCounter>()))
            _switches.Add((Features.Framerate, isOn => counter.Object.Active = isOn));
    }

    /// <summary>Pages stay active while they are hidden, since the battle's routines run on their objects.</summary>
    private void AddPage(Features feature, SceneObject page)
    {
        var group = page.GetOrAdd<Group>();
        var opacity = group.Opacity;
        _switches.Add((feature, isOn => group.Opacity = isOn ? opacity : 0));
    }
}
