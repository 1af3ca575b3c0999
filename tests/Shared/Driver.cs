using System.Numerics;
using SkiaSharp;
using Vantorial.Engine;
using Vantorial.Tests;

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

    /// <summary>After files and responses have arrived, screens need a few frames to show them.</summary>
    private const int QuietFrames = 3;

    private const string ScreenMoves = "a screen moves";

    /// <summary>If nothing has moved or loaded for this long in game time, no wait will succeed.</summary>
    private const double StandstillSeconds = 300;

    /// <summary>The same for a button, which appears sooner than the end of a battle. So a misspelt one fails within a second.</summary>
    private const double ButtonSeconds = 60;

    /// <summary>Whether <see cref="Settle"/> also waits until all files and responses have arrived.</summary>
    public bool WaitsForServer { get; init; }

    /// <summary>Returns the number of requests that the test holds back. Nothing waits for them.</summary>
    public Func<int> CountStalled { get; init; } = static () => 0;

    /// <summary>Whether files, responses or results of background threads are about to arrive.</summary>
    private bool IsLoading => world.Service<Workers>().Pending > CountStalled();

    /// <summary>Whether a request is waiting or on its way. One that has failed waits for the player's answer.</summary>
    private bool IsAsking => WaitsForServer && CountStalled() == 0 && !Popups.PopupIsActive && ThriftServer.Instance is { IsAuthenticated: true } transport
        && (transport.CurrentRequest is not null || transport.RequestQueue.Count > 0);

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
        Until(() => Shows(text) && World.Current.Pointer.Enabled, $"a button \"{text}\"", ButtonSeconds);
        Pass(ButtonPause);
        var layers = new[] { Popups.PopupController?.SceneObject, Modals.ModalController?.SceneObject, Screens.SceneController?.SceneObject };
        var label = layers.OfType<SceneObject>().SelectMany(layer => layer.GetAllBelow<Label>()).Concat(Below<Label>()).First(label => label.Text == text);
        world.Tap(label.Object);
        Settle();
    }

    /// <summary>Saves a picture of the whole screen, to look at while writing a test.</summary>
    /// <param name="file">A PNG file. A relative path starts at the test's output folder.</param>
    public void SavePicture(string file)
    {
        using var entered = world.Enter();
        Pass(2 * FrameTime);
        using var surface = SKSurface.Create(new SKImageInfo(world.Screen.Width, world.Screen.Height));
        surface.Canvas.Clear(SKColors.Black);
        world.Renderer.Draw(surface.Canvas);
        using var image = surface.Snapshot();
        image.SavePng(file);
    }

    /// <summary>Taps the lower edge of the window, which no message box covers.</summary>
    public void TapBeside() => world.Tap(new Vector2(world.Screen.Width / 2f, 30));

    /// <summary>
    /// Waits until no screen, modal or popup is opening or closing, the topmost one accepts input, and everything that was
    /// requested has arrived.
    /// </summary>
    public void Settle()
    {
        using var entered = world.Enter();
        Pass(4 * FrameTime);
        var (requested, quiet) = (0, 0);
        Until(() =>
        {
            var (movement, isWaiting) = (FindMovement(), IsLoading || IsAsking);
            requested = movement == ScreenMoves && (Popups.PopupIsActive || Modals.ModalIsActive) && !isWaiting ? requested + 1 : 0;
            quiet = movement is null && !isWaiting ? quiet + 1 : 0;
            return quiet == QuietFrames || (movement is null && !WaitsForServer) || requested == AnswerFrames;
        }, "rest");
    }

    /// <summary>Waits until all requests are answered, even if no screen is open yet.</summary>
    public void UntilAnswered()
    {
        var quiet = 0;
        Until(() => (quiet = IsLoading || IsAsking ? 0 : quiet + 1) == QuietFrames, "all responses");
    }

    /// <param name="standstill">The game time without any movement after which the wait fails.</param>
    public void Until(Func<bool> condition, string what, double standstill = StandstillSeconds)
    {
        using var entered = world.Enter();
        var (end, movement, since) = (DateTime.UtcNow + TestMachine.Patience, FindMovement(), world.Clock.RealTime);
        while (!condition())
        {
            if (IsLoading || FindMovement() != movement) (movement, since) = (FindMovement(), world.Clock.RealTime);
            if (world.Clock.RealTime - since > standstill || DateTime.UtcNow > end)
                throw new TimeoutException(
                    $"waited in vain for {what}: {movement ?? FindPending() ?? "nothing moves"}. On the screen:\n{string.Join('\n', TextsOnScreen())}");
            Frame(FrameTime);
        }
    }

    /// <summary>Describes what is about to arrive, or returns null.</summary>
    private string? FindPending() =>
        IsAsking ? $"there is no response to {(ThriftServer.Instance.CurrentRequest ?? ThriftServer.Instance.RequestQueue[0]).Request.Url}"
        : IsLoading ? $"{world.Service<Workers>().Pending} files or responses are loading, of which {CountStalled()} are stalled" : null;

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
        var isLoading = IsLoading;
        if (isLoading) seconds = Math.Min(0.001, seconds);
        advance(seconds);
        if (isLoading) Thread.Sleep(1);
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
        if (Screens.ProcessingPendingSceneRecords || Screens.SceneController is null) return ScreenMoves;
        var isClosing = Screens.CurrentSceneModel is { RemoveFromStack: false, IsOver: true } && !Popups.PopupIsActive && !Modals.ModalIsActive;
        return isClosing ? "the screen is about to close" : null;
    }
}
