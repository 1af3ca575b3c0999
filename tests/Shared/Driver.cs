using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>
/// Controls a running game as a player would: reads texts, presses buttons and waits until the game is idle.
/// </summary>
/// <param name="advance">Runs one frame of the given length in seconds.</param>
public sealed class Driver(World world, Action<double> advance)
{
    /// <summary>Seconds during which a button ignores further presses.</summary>
    private const double ButtonPause = 0.6;

    private const double FrameTime = 1 / 64d;

    /// <summary>
    /// If a screen hasn't opened after this many frames with an open popup or modal, it is waiting for an answer to
    /// that.
    /// </summary>
    private const int AnswerFrames = 96;

    /// <summary>
    /// Files that take longer than this many frames don't belong to the screen: they are downloads in the background, or
    /// requests that a test holds back.
    /// </summary>
    private const int LoadingFrames = 400;

    /// <summary>After files have arrived, screens need a few frames to show them.</summary>
    private const int QuietFrames = 3;

    private const string ScreenMoves = "a screen moves";

    /// <summary>If nothing has moved or loaded for this long in game time, no wait will succeed.</summary>
    private const double StandstillSeconds = 300;

    /// <summary>In real time, for files and responses that never arrive. Generous, since the machine may be busy.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);

    /// <summary>Whether <see cref="Settle"/> also waits until the files of the screen are loaded.</summary>
    public bool WaitsForFiles { get; init; }

    private static SceneManager Screens => SceneManager.Instance;
    private static ModalManager Modals => ModalManager.Instance;
    private static PopupManager Popups => PopupManager.Instance;

    /// <summary>Returns the active components of all scenes.</summary>
    public List<T> Below<T>() where T : class
    {
        using var entered = world.Enter();
        return [.. world.Scenes.SelectMany(scene => scene.Root.GetAllBelow<T>())];
    }

    public bool Shows(string text) => Below<Label>().Exists(label => label.Text == text);

    /// <summary>Returns the texts of all scenes, each once.</summary>
    private IEnumerable<string> TextsOnScreen() => Below<Label>().Select(static label => label.Text).Where(static text => text != "").Distinct();

    /// <summary>
    /// Waits for a text and taps it, on the topmost popup or modal if there is one. Then waits until the game is
    /// idle.
    /// </summary>
    public void Press(string text)
    {
        using var entered = world.Enter();
        Until(() => Shows(text) && World.Current.Pointer.Enabled, $"a button \"{text}\"");
        Pass(ButtonPause);
        var layers = new[] { Popups.PopupController?.SceneObject, Modals.ModalController?.SceneObject, Screens.SceneController?.SceneObject };
        var label = layers.OfType<SceneObject>().SelectMany(layer => layer.GetAllBelow<Label>()).Concat(Below<Label>()).First(label => label.Text == text);
        world.Tap(label.Object);
        Settle();
    }

    /// <summary>Taps the lower edge of the window, which no message box covers.</summary>
    public void TapBeside() => world.Tap(new Vector2(world.Screen.Width / 2f, 30));

    /// <summary>
    /// Waits until no screen, modal or popup is opening or closing, the topmost one accepts input.
    /// </summary>
    public void Settle()
    {
        using var entered = world.Enter();
        Pass(4 * FrameTime);
        var (requested, loading, quiet) = (0, 0, 0);
        Until(() =>
        {
            var (movement, isBusy) = (FindMovement(), world.Service<Workers>().AreBusy);
            requested = movement == ScreenMoves && (Popups.PopupIsActive || Modals.ModalIsActive) && !isBusy ? requested + 1 : 0;
            quiet = movement is null && (!isBusy || ++loading > LoadingFrames) ? quiet + 1 : 0;
            return quiet == QuietFrames || (movement is null && !WaitsForFiles) || requested == AnswerFrames;
        }, "rest");
    }

    public void Until(Func<bool> condition, string what)
    {
        using var entered = world.Enter();
        var (end, movement, since) = (DateTime.UtcNow + Patience, FindMovement(), world.Clock.RealTime);
        while (!condition())
        {
            if (world.Service<Workers>().AreBusy || FindMovement() != movement) (movement, since) = (FindMovement(), world.Clock.RealTime);
            if (world.Clock.RealTime - since > StandstillSeconds || DateTime.UtcNow > end)
                throw new TimeoutException($"waited in vain for {what}: {movement ?? "nothing moves"}. On the screen:\n{string.Join('\n', TextsOnScreen())}");
            Frame(FrameTime);
        }
    }

    /// <summary>Advances the game's time by exactly this much, however slowly files load meanwhile.</summary>
    public void Pass(double seconds)
    {
        using var entered = world.Enter();
        while (seconds > 0) seconds -= Frame(Math.Min(FrameTime, seconds));
    }

    /// <summary>
    /// Advances the time only minimally while files or server responses are pending, so that nothing times out on a
    /// slow machine.
    /// </summary>
    /// <returns>The seconds by which the time was advanced.</returns>
    private double Frame(double seconds)
    {
        var isBusy = world.Service<Workers>().AreBusy;
        if (isBusy) seconds = Math.Min(0.001, seconds);
        advance(seconds);
        if (isBusy) Thread.Sleep(1);
        return seconds;
    }

    private static string? FindMovement()
    {
        if (ChromeManager.Instance.Chrome.Live() is not { } chrome) return "the bars are loading";
        if (!BlockableEventSystem.Instance.InputsEnabled) return "touches are blocked";
        // Behind a popup that asks whether to retry, the spinner keeps turning.
        if (chrome.WaitSpinner.IsSpinning && !Popups.PopupIsActive) return "the spinner turns";
        if (Popups.IsMoving) return "a popup moves";
        if (Modals.IsMoving) return "a modal moves";
        return Screens.ProcessingPendingSceneRecords || Screens.SceneController is null ? ScreenMoves : null;
    }
}
