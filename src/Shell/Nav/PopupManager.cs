using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Popups lie above everything. They are shown one after the other, each until it is dismissed.</summary>
public sealed class PopupManager : Singleton<PopupManager>
{
    private const int LowestOrder = 100;

    private readonly Queue<SceneRecord> _popupQueue = new();

    /// <summary>What the routine has to do: show a popup, or, for null, only send the present one away.</summary>
    private readonly Queue<SceneRecord?> _pendingSceneRecords = new();

    private Graveyard _graveyard = null!;
    private WaitSpinner.Request? _spinner;
    private IPopupController? _dismissed;

    public IPopupController? PopupController { get; private set; }
    public IPopupManagerListener? PopupListener { get; set; }
    public int PopupQueueCount => _popupQueue.Count;
    public bool PopupIsActive => PopupController is not null || _popupQueue.Count > 0 || _pendingSceneRecords.Count > 0;

    /// <summary>Popups are coming or going.</summary>
    public bool IsMoving { get; private set; }

    /// <summary>Something is told that the game waits for: whoever took it away would leave the player with nothing to press.</summary>
    public bool TellsOfTrouble => Find(model => model is AlertViewPopupModel { IsTrouble: true });

    /// <summary>A copy.</summary>
    public Queue<SceneRecord> PopupQueue => new(_popupQueue);

    /// <summary>Whether that popup is on show, or will be.</summary>
    public bool Holds(SceneModel model) => Find(held => held == model);

    private bool Find(Predicate<SceneModel?> wanted) =>
        wanted(PopupController?.SceneModel) || _popupQueue.Concat(_pendingSceneRecords).Any(record => wanted(record?.Model));

    protected override void OnCreated() => _graveyard = Graveyard.Create(this, "PopupGraveyard");

    public void RegisterPopupController(IPopupController controller)
    {
        PopupController = controller;
        LayerScenes.Arrange(controller, LowestOrder);
    }

    public void LoadPopup(SceneModel model)
    {
        _popupQueue.Enqueue(new(model));
        LoadNextPopup(dismissCurrentPopup: false);
    }

    public void PopPopup()
    {
        ModalManager.RecordCurrentScreen();
        LoadNextPopup(dismissCurrentPopup: true);
    }

    public void ClearAllPopups()
    {
        _popupQueue.Clear();
        PopPopup();
    }

    /// <summary>Takes them all away at once, without a farewell.</summary>
    public void KillAllPopups()
    {
        StopRoutines();
        ChromeManager.Instance.SpinnerDone(_spinner);
        _spinner = null;
        _popupQueue.Clear();
        _pendingSceneRecords.Clear();
        if (PopupController is { } controller) LayerScenes.Remove(controller);
        PopupController = null;
        _graveyard.Object.Destroy();
        _graveyard = Graveyard.Create(this, "PopupGraveyard");
        IsMoving = false;
        BlockableEventSystem.Instance.ClearAllInputBlockersForType(InputBlockerType.Popup);
        if (ChromeManager.Instance.Chrome.Live() is { } chrome) StartRoutine(chrome.AnimatePopupScrim(animateIn: false));
    }

    private void LoadNextPopup(bool dismissCurrentPopup)
    {
        // One that is leaving already can't be dismissed again: that would hit the next one, which nobody has seen.
        if (dismissCurrentPopup && PopupController is { } current && current != _dismissed) _dismissed = current;
        else if (PopupController is not null || _pendingSceneRecords.Count > 0 || _popupQueue.Count == 0) return;
        _pendingSceneRecords.Enqueue(_popupQueue.TryDequeue(out var next) ? next : null);
        if (!IsMoving) StartProcessing();
    }

    private void StartProcessing()
    {
        IsMoving = true;
        StartRoutine(this.Guarded(ProcessPendingSceneRecords(), GoOnWithNext));
    }

    /// <summary>One that fails must not keep the others from being read: they may tell why.</summary>
    private void GoOnWithNext()
    {
        ChromeManager.Instance.SpinnerDone(_spinner);
        _spinner = null;
        if (PopupController is { } failed) LayerScenes.Remove(failed);
        PopupController = null;
        _pendingSceneRecords.TryDequeue(out _);
        if (_pendingSceneRecords.Count == 0) _pendingSceneRecords.Enqueue(_popupQueue.TryDequeue(out var next) ? next : null);
        StartProcessing();
    }

    private IEnumerator ProcessPendingSceneRecords()
    {
        // The first sign-in may fail before the chrome is there.
        while (!ChromeManager.Instance.IsInitialized) yield return null;
        while (_pendingSceneRecords.TryPeek(out var next))
        {
            using (BlockableEventSystem.Instance.PopupInputBlocker())
            {
                yield return SendAway(next);
                if (next is not null) yield return Show(next.Model);
            }
            _pendingSceneRecords.Dequeue();
            if (next is null && _popupQueue.TryDequeue(out var waiting)) _pendingSceneRecords.Enqueue(waiting);
        }
        IsMoving = false;
        // Somebody may have cleared those for whom it stayed.
        if (PopupController is null) yield return ChromeManager.Instance.Chrome!.AnimatePopupScrim(animateIn: false);
    }

    private IEnumerator SendAway(SceneRecord? next)
    {
        if (PopupController is not { } leaving) yield break;
        yield return PopupListener?.PopupWillDisappear(leaving) ?? RoutineUtil.Nothing();
        yield return _graveyard.AnimateOut(leaving, Leave(leaving, next));
        yield return PopupListener?.PopupDidDisappear(leaving) ?? RoutineUtil.Nothing();
        PopupController = null;
    }

    private IEnumerator Leave(IPopupController controller, SceneRecord? next)
    {
        var scrim = next is null ? StartRoutine(LiftScrim()) : null;
        yield return controller.ControllerWillDisappear();
        yield return controller.AnimateControllerDisappear(next is null ? Transition.OutLeft : Transition.OutRight);
        if (scrim is not null) yield return scrim;
    }

    /// <summary>One answer often leads to the next question: for that the scrim stays, or it would flicker.</summary>
    private IEnumerator LiftScrim()
    {
        for (var frames = 0; frames < 2; frames++) yield return null;
        if (_popupQueue.Count > 0) yield break;
        AudioManager.Instance.PlayInterface(InterfaceSound.Close);
        yield return ChromeManager.Instance.Chrome!.AnimatePopupScrim(animateIn: false);
    }

    private IEnumerator Show(SceneModel model)
    {
        _spinner = ChromeManager.Instance.RequestSpinner(SceneManager.SpinnerDelay, "");
        yield return LayerScenes.Load(World, model.Scene, "Popup");
        var controller = PopupController ?? throw new InvalidOperationException($"the scene {model.Scene} has no controller of a popup");
        var scrim = StartRoutine(ChromeManager.Instance.Chrome!.AnimatePopupScrim(animateIn: true));
        controller.SetModel(model);
        yield return controller.SetupAssetDependencies();
        yield return controller.AssetLoader.WaitForLoad();
        yield return controller.SetupLayout();
        ChromeManager.Instance.SpinnerDone(_spinner);
        _spinner = null;
        model.LogAnalyticsScreenView($"_{controller.GetName()}");

        yield return PopupListener?.PopupWillAppear(controller) ?? RoutineUtil.Nothing();
        AudioManager.Instance.PlayInterface(InterfaceSound.Open);
        yield return controller.AnimateControllerAppear(Transition.InLeft);
        yield return PopupListener?.PopupDidAppear(controller) ?? RoutineUtil.Nothing();
        yield return scrim;
        controller.ControllerDidAppear();
    }
}
