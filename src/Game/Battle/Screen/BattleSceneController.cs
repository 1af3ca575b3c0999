using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Protocol.POW;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The screen of a battle. It loads the assets, creates the battle from the start response, connects the views,
/// and leaves the battle at its end. The battle itself runs in <see cref="BattleController"/>.
/// </summary>
public sealed partial class BattleSceneController : SceneController<BattleSceneModel>, IBattleScene
{
    private static readonly LocalizedString QuitFirstBattle = LocalizedString.CreateString("Next time, this battle starts over.");

    [Set] public required BattleController Battle { get; init; }

    // --- The views of the battle. All are optional.

    [Set] public required SceneObject PuzzleView { get; init; }
    [Set] public required SceneObject TeamView { get; init; }
    [Set] public required SceneObject StageView { get; init; }
    [Set] public required SceneObject HudView { get; init; }

    // --- Around them

    [Set] public required SceneObject PauseButtonGroup { get; init; }
    [Set] public required LayoutRect PauseButton { get; init; }
    [Set] public required LayoutRect SkipButton { get; init; }

    /// <summary>Shows the names of the quest and the mission during the intro.</summary>
    [Set] public required Group Names { get; init; }

    [Set] public required Label MissionName { get; init; }
    [Set] public required Label QuestName { get; init; }

    /// <summary>The part of the heads-up display that ordinary battles have.</summary>
    [Set] public required SceneObject HudBattle { get; init; }

    /// <summary>The parent of the raid boss's display.</summary>
    [Set] public required SceneObject HudRaidBoss { get; init; }

    /// <summary>Shows the other player in guild wars and in practice.</summary>
    [Set] public required OpponentHud HudOpponent { get; init; }

    [Set] public required ClockTimerText MoveClock { get; init; }

    /// <summary>The second clock of high-score raids.</summary>
    [Set] public required ClockTimerText HsmMoveClock { get; init; }

    [Set] public required SceneObject TurnCountContainer { get; init; }
    [Set] public required TurnLimitText TurnLimit { get; init; }
    [Set] public required BattleTip Tip { get; init; }
    [Set] public required LayoutRect MoveClockAnimationAnchor { get; init; }

    // The position of the move clock in raid battles.
    [Set] public Vector2 RaidBossMoveClockAnchorMin { get; init; } = new(0, 0);
    [Set] public Vector2 RaidBossMoveClockAnchorMax { get; init; } = new(1, 1);

    /// <summary>The position of the card of a raid boss's previous attacker.</summary>
    [Set] public required LayoutRect AllyAnchor { get; init; }

    /// <summary>Shows the name of the other player below the card.</summary>
    [Set] public required SceneObject AllyPlate { get; init; }

    public bool CameraReady { get; private set; }
    public Routine? IntroWait { get; set; }
    public bool IsSkipButtonShown => SkipButton.Object.Active;

    private Mission Mission => Model.Mission;
    private MissionParentType GameMode => Model.GameMode;

    /// <summary>The error of the start request, or null.</summary>
    private Protocol.Error? StartError => Model.StartResponse?.Error;

    /// <summary>Called by clips of the cover when the battle becomes visible.</summary>
    public void AnimatorEventHook(string param)
    {
        if (param != "CameraReady") return;
        CameraReady = true;
        // The stage is visible between the opening halves of the curtain.
        TransitionCoverBackground.Active = false;
    }

    public void PlayMusic(string? assetId, float fadeOut, float fadeIn) => AudioManager.Instance.PlayAudio(new(fadeOut, fadeIn), assetId);

    // --- The skip button takes the place of the pause button

    public void SkipToEnd() => Battle.SkipToEnd();

    public void EnableSkipButton()
    {
        const float Seconds = 0.25f;
        if (IsSkipButtonShown) return;
        PauseButton.ScaleTo(0, Seconds, Ease.In, then: () => PauseButton.Object.Active = false);
        SkipButton.LocalScale = default;
        SkipButton.Object.Active = true;
        SkipButton.ScaleTo(1, Seconds, Ease.Out, delay: Seconds);
    }

    // --- Clocks

    public void UpdateTurns() => TurnLimit.UpdateTurns(Battle.Battle);

    public void ShowOutOfTurns()
    {
        // The pause menu must not open any more, since the battle leaves by itself.
        _transitionInProgress = true;
        Model.RemoveFromStack = true;
        MoveClock.OutOfTurns = true;
        // The clock takes its place.
        TurnCountContainer.Active = false;
    }

    // --- Pausing

    /// <summary>Called by the pause button.</summary>
    public void ShowPauseMenu() => ShowPauseMenu(instant: false);

    /// <returns>Whether it opens. It doesn't above other modals and popups.</returns>
    public bool ShowPauseMenu(bool instant)
    {
        if (!Battle.GameInProgress || !Battle.Running || _transitionInProgress) return false;
        if (ModalManager.Instance.ModalIsActive || PopupManager.Instance.PopupIsActive || !PauseButtonGroup.ActiveInTree) return false;
        new ModalAnswer<bool>(quit => ModalManager.Instance.PushModal(new PauseMenuModalModel
        {
            Instant = instant, LostPrice = InterruptedBattle.PriceOf(Model), OnQuitButtonPressed = () =>
            {
                ModalManager.Instance.PopModal();
                quit(true);
            },
        })).Then(this, _ => OnQuitButtonPressed());
        return true;
    }

    /// <summary>The first tutorial battle has no pause menu, since there is no screen to return to. The player can only leave the game.</summary>
    public override void BackButtonCallback()
    {
        if (PauseButtonGroup.Active) ShowPauseMenu(instant: false);
        else StartRoutine(AskToQuit());
    }

    public override IEnumerator ModalWillAppear(IModalController modal) => HaltUserInteraction();

    public override IEnumerator ModalDidDisappear(IModalController modal)
    {
        if (Battle.HasBattle && Battle.Running && modal.GetName() == PauseMenuModalController.ControllerName) DebugDumpBoardState();
        yield break;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        (Battle.Scene, Battle.HasServer) = (this, true);
        World.Screen.FocusChanged += OnFocusChanged;
    }

    protected override void OnDestroyed()
    {
        World.Screen.FocusChanged -= OnFocusChanged;
        Battle.ResetTimeScale();
        ReleaseAssets();
        base.OnDestroyed();
    }

    private IEnumerator HaltUserInteraction() => Battle.NotifyObservers(static observer => observer.HaltUserInteraction());

    /// <summary>Pauses the battle when the window loses the focus.</summary>
    private void OnFocusChanged(bool focused)
    {
        if (!CameraReady || IntroWait is { Ended: false } || !Battle.HasBattle || !Object.ActiveInTree) return;
        Battle.Battle.POWAppEvent(focused ? AppEventType.Resume : AppEventType.Pause);
        if (!focused) StartRoutine(Pause());
    }

    private IEnumerator AskToQuit()
    {
        using (Clock.Pause()) yield return StartupManager.AskToQuit(QuitFirstBattle);
    }

    /// <summary>Opens the pause menu. As long as it can't open, the clock stands until the player returns.</summary>
    private IEnumerator Pause()
    {
        using var pause = Clock.Pause();
        yield return HaltUserInteraction();
        while (!ThriftServer.Instance.IsAuthenticated || !ShowPauseMenu(instant: true))
        {
            if (World.Screen.HasFocus) yield break;
            yield return null;
        }
    }
}
