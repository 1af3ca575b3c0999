using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Manages the popups, which are above everything else. They are queued and shown one at a time.</summary>
public sealed class PopupManager : Singleton<PopupManager>
{
    private const int LowestOrder = 100;

    private readonly Queue<SceneRecord> _popupQueue = new();

    /// <summary>Pending steps: a popup to show, or null to only close the current one.</summary>
    private readonly Queue<SceneRecord?> _pendingSceneRecords = new();

    private Graveyard _graveyard = null!;
    private WaitSpinner.Request? _spinner;
    private IPopupController? _dismissed;

    public IPopupController? PopupController { get; private set; }

    /// <summary>The popup for keys and taps. It gets none while its scene is loading.</summary>
    public IPopupController? ReadyController => PopupController is { SceneModel: not null } ready ? ready : null;

    public IPopupManagerListener? PopupListener { get; set; }
    public int PopupQueueCount => _popupQueue.Count;
    public bool PopupIsActive => PopupController is not null || _popupQueue.Count > 0 || _pendingSceneRecords.Count > 0;

    /// <summary>Whether popups are being opened or closed.</summary>
    public bool IsMoving { get; private set; }

    /// <summary>
    /// Whether a popup reports an error that the game waits for. Removing it would leave the player without a button
    /// to continue.
    /// </summary>
    public bool ShowsError => Find(model => model is AlertViewPopupModel { ReportsError: true });

    /// <summary>Returns a copy.</summary>
    public Queue<SceneRecord> PopupQueue => new(_popupQueue);

    /// <summary>Whether the popup is shown or queued.</summary>
    public bool Holds(SceneModel model) => Find(held => held == model);

    private bool Find(Predicate<SceneModel?> wanted) =>
        wanted(PopupController?.SceneModel) || _popupQueue.Concat(_pendingSceneRecords).Any(record => wanted(record?.Model));

    protected override void OnCreated() => _graveyard = Graveyard.Create(this, "PopupGraveyard");

    public void RegisterPopupController(IPopupController controller)
    {
        PopupController = controller;
        LayerScenes.Arrange(controller, LowestOrder);
        if (!IsMoving && LayerScenes.IsFirst) StartRoutine(LayerScenes.ShowSample(controller, sample =>
        {
            PopupController = null;
            LoadPopup(sample);
        }));
    }

    /// <returns>Ends when the popup has gone. For what the player answers, see <see cref="ModalAnswer{T}"/>.</returns>
    public IWait LoadPopup(SceneModel model)
    {
        _popupQueue.Enqueue(new(model));
        LoadNextPopup(dismissCurrentPopup: false);
        return Wait.While(() => Holds(model));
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

    /// <summary>Closes all popups immediately, without animations.</summary>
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
        // A popup that is already closing must not be dismissed again, since that would close the next one unseen.
        if (dismissCurrentPopup && PopupController is { } current && current != _dismissed) _dismissed = current;
        else if (PopupController is not null || _pendingSceneRecords.Count > 0 || _popupQueue.Count == 0) return;
        _pendingSceneRecords.Enqueue(_popupQueue.TryDequeue(out var next) ? next : null);
        if (!IsMoving) StartProcessing();
    }

    private void StartProcessing()
    {
        IsMoving = true;
        StartRoutine(this.Guarded(ProcessPendingSceneRecords(), ContinueWithNext));
    }

    /// <summary>A popup that fails must not block the following ones, which may explain the failure.</summary>
    private void ContinueWithNext()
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
        // The first sign-in can fail before the chrome is loaded.
        while (!ChromeManager.Instance.IsInitialized) yield return null;
        while (_pendingSceneRecords.TryPeek(out var next))
        {
            using (BlockableEventSystem.Instance.PopupInputBlocker())
            {
                yield return CloseCurrent(next);
                if (next is not null) yield return Show(next.Model);
            }
            _pendingSceneRecords.Dequeue();
            if (next is null && _popupQueue.TryDequeue(out var waiting)) _pendingSceneRecords.Enqueue(waiting);
        }
        IsMoving = false;
        // The queued popups may have been cleared meanwhile.
        if (PopupController is null) yield return ChromeManager.Instance.Chrome.AnimatePopupScrim(animateIn: false);
    }

    private IEnumerator CloseCurrent(SceneRecord? next)
    {
        if (PopupController is not { } leaving) yield break;
        yield return PopupListener?.PopupWillDisappear(leaving) ?? RoutineUtil.Nothing();
        yield return _graveyard.AnimateOut(leaving, Leave(leaving, next));
        yield return PopupListener?.PopupDidDisappear(leaving) ?? RoutineUtil.Nothing();
        PopupController = _dismissed = null;
    }

    private IEnumerator Leave(IPopupController controller, SceneRecord? next)
    {
        var scrim = next is null ? StartRoutine(HideScrimLater()) : null;
        yield return controller.ControllerWillDisappear();
        yield return controller.AnimateControllerDisappear(next is null ? Transition.OutLeft : Transition.OutRight);
        if (scrim is not null) yield return scrim;
    }

    /// <summary>
    /// Waits briefly before hiding the scrim, since another popup often follows and the scrim would flicker.
    /// </summary>
    private IEnumerator HideScrimLater()
    {
        for (var frames = 0; frames < 2; frames++) yield return null;
        if (_popupQueue.Count > 0) yield break;
        AudioManager.Instance.PlayInterface(InterfaceSound.Close);
        yield return ChromeManager.Instance.Chrome.AnimatePopupScrim(animateIn: false);
    }

    private IEnumerator Show(SceneModel model)
    {
        _spinner = ChromeManager.Instance.RequestSpinner(SceneManager.SpinnerDelay, "");
        yield return LayerScenes.Load(World, model.SceneFile);
        var controller = PopupController ?? throw new InvalidOperationException($"the scene {model.Scene} has no controller of a popup");
        var pages = LayerScenes.Hide(controller);
        var scrim = StartRoutine(ChromeManager.Instance.Chrome.AnimatePopupScrim(animateIn: true));
        controller.SetModel(model);
        yield return controller.SetupAssetDependencies();
        yield return controller.AssetLoader.WaitForLoad();
        yield return controller.SetupLayout();
        yield return LayerScenes.PreparePictures(World, controller.SceneObject.Scene.Root);
        LayerScenes.Show(pages);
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
