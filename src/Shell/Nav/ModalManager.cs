using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Manages the stack of modals above the current screen. One is shown at a time: the topmost that is still needed.
/// </summary>
public sealed partial class ModalManager : Singleton<ModalManager>
{
    private const int LowestOrder = 41;

    private readonly Queue<PendingSceneRecord> _pendingSceneRecords = new();
    private List<SceneRecord> _modalStack = [];
    private Graveyard _graveyard = null!;
    private InputBlocker? _modalInputBlocker;
    private WaitSpinner.Request? _spinner;
    private bool _processingPendingSceneRecords;

    /// <summary>The modal that is shown or being opened.</summary>
    public IModalController? ModalController { get; private set; }

    /// <summary>The modal for keys and taps. It gets none while its scene is loading.</summary>
    public IModalController? ReadyController => ModalController is { SceneModel: not null } ready ? ready : null;

    public IModalManagerListener? ModalListener { get; set; }

    /// <summary>Returns a copy.</summary>
    public List<SceneRecord> ModalStack => [.. _modalStack];

    public int ModalStackCount => _modalStack.Count;
    public bool ModalIsActive => ModalController is not null || _modalStack.Count > 0 || _pendingSceneRecords.Count > 0;
    public bool IsLastModal => _modalStack.Count == 0 && (!_pendingSceneRecords.TryPeek(out var next) || next.SceneRecord is null);

    /// <summary>Whether modals are being opened or closed.</summary>
    public bool IsMoving => _processingPendingSceneRecords;

    public bool ModalStackEmpty => PeekScene() is null;

    /// <param name="SceneRecord">Null to show none.</param>
    private readonly record struct PendingSceneRecord(SceneRecord? SceneRecord, Transition OutTransition);

    protected override void OnCreated() => _graveyard = Graveyard.Create(this, "ModalGraveyard");

    public void RegisterModalController(IModalController controller)
    {
        ModalController = controller;
        LayerScenes.Arrange(controller, LowestOrder);
        if (!_processingPendingSceneRecords && LayerScenes.IsFirst) StartRoutine(LayerScenes.ShowSample(controller, sample =>
        {
            ModalController = null;
            PushModal(sample);
        }));
    }

    public void RefreshCurrentModal(object? param, bool force) => ModalController?.OnRefresh(param, force);

    public SceneRecord? PeekScene() => _modalStack.FindLast(record => !record.Model.RemoveFromStack);

    /// <returns>Ends when the modal has gone. For what the player answers, see <see cref="ModalAnswer{T}"/>.</returns>
    public IWait PushModal(SceneModel model)
    {
        var record = new SceneRecord(model);
        _modalStack.Add(record);
        LoadSceneRecord(record);
        return Removal(model);
    }

    /// <summary>Adds several modals above the existing ones. They are shown one after another, in this order.</summary>
    public void PushModals(IEnumerable<SceneModel> models)
    {
        var records = RecordsOf(models);
        if (records.Count == 0) return;
        _modalStack.AddRange(records);
        LoadSceneRecord(records[^1]);
    }

    /// <summary>Adds a modal below the existing ones. It is shown when they have been dismissed.</summary>
    /// <returns>Ends when the modal has gone.</returns>
    public IWait PushInsertModal(SceneModel model)
    {
        if (PeekScene() is null) return PushModal(model);
        _modalStack.Insert(0, new(model));
        return Removal(model);
    }

    /// <summary>Waits until a modal has gone. One that is covered by another counts as open.</summary>
    private IWait Removal(SceneModel model) => Wait.While(() =>
        ModalController?.SceneModel == model || _modalStack.Exists(record => record.Model == model && !model.RemoveFromStack));

    /// <summary>Modals that aren't dismissible stay open.</summary>
    public void PopModal()
    {
        if (_modalStack.Count > 0)
        {
            if (!_modalStack[^1].Model.Dismissible) return;
            _modalStack.RemoveAt(_modalStack.Count - 1);
        }
        while (_modalStack.Count > 0 && _modalStack[^1].Model.RemoveFromStack) _modalStack.RemoveAt(_modalStack.Count - 1);
        RecordCurrentScreen();
        if (SceneManager.Instance.CurrentSceneModel is { Scene: not Scene.LoadingScreen } screen)
            foreach (var due in AutomaticModals.Due(ModalMoment.Dismissed, screen, _modalStack))
                _modalStack.AddRange(RecordsOf(due.Create(screen)));
        LoadSceneRecord(PeekScene());
    }

    public void ClearAllDismissibleModals()
    {
        _modalStack.RemoveAll(record => record.Model.Dismissible || record.Model.RemoveFromStack);
        RecordCurrentScreen();
        LoadSceneRecord(PeekScene());
    }

    public void ClearAllModals()
    {
        _modalStack.Clear();
        RecordCurrentScreen();
        LoadSceneRecord(null);
    }

    /// <summary>Replaces the stack. Null or an empty list removes all dismissible modals.</summary>
    public void LoadSceneRecordStack(List<SceneRecord>? list)
    {
        if (list is not { Count: > 0 })
        {
            if (ModalIsActive) ClearAllDismissibleModals();
            return;
        }
        var previous = PeekScene();
        _modalStack = list;
        var top = PeekScene();
        if (top != previous) LoadSceneRecord(top, top is null ? Transition.OutLeft : Transition.OutRight);
    }

    /// <summary>Closes all modals immediately, without animations.</summary>
    public void KillAllModals()
    {
        StopRoutines();
        ChromeManager.Instance.SpinnerDone(_spinner);
        _spinner = null;
        _modalStack = [];
        if (ModalController is { } controller) LayerScenes.Remove(controller);
        ModalController = null;
        _graveyard.Object.Destroy();
        _graveyard = Graveyard.Create(this, "ModalGraveyard");
        _pendingSceneRecords.Clear();
        _processingPendingSceneRecords = false;
        BlockableEventSystem.Instance.ClearAllInputBlockersForType(InputBlockerType.Modal);
        _modalInputBlocker = null;
        if (ChromeManager.Instance.Chrome.Live() is { } chrome) StartRoutine(chrome.AnimateModalScrim(animateIn: false));
    }

    /// <summary>Returns the records for modals that are shown one after another. They are in reverse, since the last one on the stack is shown first.</summary>
    internal static List<SceneRecord> RecordsOf(IEnumerable<SceneModel> models) => [.. models.Reverse().Select(static model => new SceneRecord(model))];

    internal static void RecordCurrentScreen()
    {
        var model = SceneManager.Instance.CurrentSceneModel;
        Analytics.Instance.AddScene(model.Scene.ToString(), model.AnalyticsDetails, updateNavigationHistory: false);
    }

    private void LoadSceneRecord(SceneRecord? sceneRecord, Transition outTransition = Transition.OutLeft)
    {
        _pendingSceneRecords.Enqueue(new(sceneRecord, outTransition));
        if (_processingPendingSceneRecords) return;
        _processingPendingSceneRecords = true;
        _modalInputBlocker = BlockableEventSystem.Instance.ModalInputBlocker();
        // A failure here would otherwise leave the screen blocked.
        StartRoutine(this.Guarded(ProcessPendingSceneRecords(), KillAllModals));
    }

    private IEnumerator ProcessPendingSceneRecords()
    {
        while (!ChromeManager.Instance.IsInitialized) yield return null;
        while (_pendingSceneRecords.TryDequeue(out var next))
        {
            yield return CloseCurrent(next);
            if (next.SceneRecord is { } record) yield return Show(record.Model);
        }
        _processingPendingSceneRecords = false;
        _modalInputBlocker?.Dispose();
        _modalInputBlocker = null;
    }

    private IEnumerator CloseCurrent(PendingSceneRecord next)
    {
        if (ModalController is not { } leaving) yield break;
        leaving.SaveScrollPosition();
        yield return ModalListener?.ModalWillDisappear(leaving) ?? RoutineUtil.Nothing();
        yield return _graveyard.AnimateOut(leaving, Leave(leaving, next));
        yield return ModalListener?.ModalDidDisappear(leaving) ?? RoutineUtil.Nothing();
        ModalController = null;
    }

    private IEnumerator Leave(IModalController controller, PendingSceneRecord next)
    {
        yield return controller.ControllerWillDisappear();
        // The scrim stays if another modal follows.
        var scrim = next.SceneRecord is null ? StartRoutine(ChromeManager.Instance.Chrome.AnimateModalScrim(animateIn: false)) : null;
        if (scrim is not null) AudioManager.Instance.PlayInterface(InterfaceSound.Close);
        yield return controller.AnimateControllerDisappear(next.OutTransition);
        if (scrim is not null) yield return scrim;
    }

    private IEnumerator Show(SceneModel model)
    {
        _spinner = ChromeManager.Instance.RequestSpinner(SceneManager.SpinnerDelay, "");
        yield return LayerScenes.Load(World, model.SceneFile);
        var controller = ModalController ?? throw new InvalidOperationException($"the scene {model.Scene} has no controller of a modal");
        var pages = LayerScenes.Hide(controller);
        var scrim = StartRoutine(ChromeManager.Instance.Chrome.AnimateModalScrim(animateIn: true));
        controller.SetModel(model);
        yield return controller.SetupAssetDependencies();
        yield return controller.RefreshAssets();
        yield return controller.AssetLoader.WaitForLoad();
        yield return controller.RefreshAssetLoader.WaitForLoad();
        while (SceneManager.Instance.IsCovered || (controller.WaitForAnimatingOutSceneController && SceneManager.Instance.AnimatingOutSceneController))
            yield return null;
        yield return controller.SetupLayout();
        yield return controller.RefreshLayout();
        controller.RestoreScrollPosition();
        yield return LayerScenes.PreparePictures(World, controller.SceneObject.Scene.Root);
        LayerScenes.Show(pages);
        ChromeManager.Instance.SpinnerDone(_spinner);
        _spinner = null;
        model.LogAnalyticsScreenView($"_{controller.GetName()}");

        yield return ModalListener?.ModalWillAppear(controller) ?? RoutineUtil.Nothing();
        AudioManager.Instance.PlayInterface(InterfaceSound.Open);
        yield return controller.AnimateControllerAppear(Transition.InLeft);
        yield return ModalListener?.ModalDidAppear(controller) ?? RoutineUtil.Nothing();
        yield return scrim;
        controller.ControllerDidAppear();
        MemoryLogger.Instance.LogMemStats($"{model.Scene} appeared");
    }
}
