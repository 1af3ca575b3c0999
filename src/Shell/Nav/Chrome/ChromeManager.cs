using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Gives access to the chrome: bars, scrims, backgrounds and the wait spinner. They are in a scene of their own,
/// whose controller is <see cref="Chrome"/>.
/// </summary>
public sealed partial class ChromeManager : Singleton<ChromeManager>, IUpdate
{
    private const float SpinnerScrimAlpha = 0.5f;

    /// <summary>Null until its scene is loaded. Screens, modals and popups wait for that.</summary>
    public ChromeController Chrome { get; private set; } = null!;

    public bool IsInitialized => Chrome.IsAlive();

    protected override void OnFirstFrame() => StartRoutine(LayerScenes.Load(World, $"{Scene.ChromeController}"));

    public void RegisterChromeController(ChromeController controller) => Chrome = controller;

    public ChromeCardManager Cards => Chrome.Cards;

    public Insets InsetForLayoutSettings(ChromeLayout layout, NavigationBarLayout navLayout) => Chrome.InsetForLayoutSettings(layout, navLayout);

    /// <summary>Returns the bar that a screen fills during its set-up.</summary>
    public NavigationBar NavigationBarForLayout(NavigationBarLayout layout, string? context) => Chrome.NavigationBarForLayout(layout, context);

    public void SetNavigationBarVisible(string context) => Chrome.SetNavigationBarVisible(context);

    public IEnumerator LoadBackgroundLayout(BackgroundLayout layout) => Chrome.LoadBackgroundLayout(layout);

    // --- The spinner

    /// <returns>A request to pass to <see cref="SpinnerDone"/>, or null if the chrome isn't loaded.</returns>
    public WaitSpinner.Request? RequestSpinner(float afterDelay, string text, float scrimAlphaOverride = SpinnerScrimAlpha) =>
        Chrome.Live()?.WaitSpinner.RequestSpinner(afterDelay, text, scrimAlphaOverride);

    public void SpinnerDone(WaitSpinner.Request? req) => Chrome.Live()?.WaitSpinner.FinishRequest(req);

    public void SpinnerWaitForRoutine(Routine routine, float afterDelay, string text) => StartRoutine(ShowWhile(routine, afterDelay, text));

    public void ClearSpinner() => Chrome.Live()?.WaitSpinner.ClearAll();

    private IEnumerator ShowWhile(Routine routine, float afterDelay, string text)
    {
        var ticket = RequestSpinner(afterDelay, text);
        yield return routine.Outcome;
        SpinnerDone(ticket);
    }

    // --- The back key and Enter

    public void Update()
    {
        var keyboard = World.Keyboard;
        // A tap in the same frame comes first.
        if (!(keyboard.BackReleased || keyboard.EnterPressed) || !BlockableEventSystem.Instance.InputsEnabled
            || BlockableEventSystem.Instance.IsBlocked(InputBlockerType.App))
            return;
        if (keyboard.BackReleased) GoBack();
        else if (PopupManager.Instance.PopupIsActive) PopupManager.Instance.ReadyController?.EnterKeyCallback();
        else if (ModalManager.Instance.ModalIsActive) ModalManager.Instance.ReadyController?.EnterKeyCallback();
    }

    private static void GoBack()
    {
        var scenes = SceneManager.Instance;
        if (PopupManager.Instance.PopupIsActive) PopupManager.Instance.ReadyController?.BackButtonCallback();
        else if (ModalManager.Instance.ModalIsActive) ModalManager.Instance.ReadyController?.BackButtonCallback();
        // A scene that was started directly has no history.
        else if (!scenes.InteractionEnabled || scenes.NavigationStackCount == 0) return;
        else if (scenes.SceneController is { } screen && scenes.HasScreenToKeep)
        {
            AudioManager.Instance.PlayInterface(InterfaceSound.Back);
            screen.BackButtonCallback();
        }
        else StartupManager.AskToQuit();
    }

    // --- Restart

    /// <summary>Closes everything and restarts the game at its loading screen, after the session has ended.</summary>
    public void RestartApp(string text) => StartRoutine(Restart(text));

    private IEnumerator Restart(string text)
    {
        ModalManager.Instance.ClearAllDismissibleModals();
        PopupManager.Instance.ClearAllPopups();
        ThriftServer.Instance.Restart();
        Chrome.ClearToasts();
        Chrome.TabBar.ClearSavedNavigationStacks();
        // Hidden when the new loading screen is ready.
        Chrome.WaitSpinner.RequestSpinner(0, text, scrimAlphaOverride: 1);
        World.Service<Features>().Restarted();
        yield return Chrome.WaitSpinner.WaitForSpinnerAppear();
        // The back key can still pause a battle behind the spinner.
        yield return Wait.Unscaled(1);
        SceneManager.Instance.PopToRoot(new(new LoadingSceneModel()), authAfterPop: true);
    }
}
