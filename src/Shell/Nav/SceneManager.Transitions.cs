using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>The transitions between screens.</summary>
public sealed partial class SceneManager
{
    /// <summary>Seconds before the spinner appears, so that quick transitions don't show it.</summary>
    internal const float SpinnerDelay = 2;

    /// <summary>The drawing order of closing screens: above the next screen and below the chrome.</summary>
    private const int LeavingOrder = 20;

    private readonly Queue<PendingSceneRecord> _pendingSceneRecords = new();
    private bool _wasAway;

    /// <summary>The number of screens since unused assets were last unloaded.</summary>
    private int _scenesLoaded;

    private Graveyard _sceneGraveyard = null!;
    private InputBlocker? _inputBlocker;
    private WaitSpinner.Request? _spinner;

    /// <summary>The pages of the next screen until it appears.</summary>
    private List<Canvas> _hiddenPages = [];

    public bool ProcessingPendingSceneRecords { get; private set; }

    /// <summary>Toasts and modals wait while a screen is opening or closing.</summary>
    public bool AnimatingOutSceneController { get; private set; }

    public bool AnimatingInSceneController { get; private set; }

    /// <summary>Whether the former screen still covers the next one, which is being set up. Modals of the next one wait.</summary>
    public bool IsCovered { get; private set; }

    private readonly record struct PendingSceneRecord(SceneRecord SceneRecord, Transition InTransition)
    {
        public Transition OutTransition => InTransition + 2;
    }

    protected override void OnCreated()
    {
        _sceneGraveyard = Graveyard.Create(this, "SceneGraveyard");
        ModalManager.Instance.ModalListener = this;
        World.Screen.FocusChanged += OnFocus;
    }

    protected override void OnDestroyed() => World.Screen.FocusChanged -= OnFocus;

    private void OnFocus(bool focused) => _wasAway |= !focused;

    private IEnumerator SyncAfterAbsence()
    {
        if (!_wasAway) yield break;
        yield return ProfileManager.SyncOptInStatus();
        _wasAway = false;
    }

    /// <summary>Queues the transition to a screen that is already in the history.</summary>
    private void LoadSceneRecord(SceneRecord sceneRecord, Transition inTransition)
    {
        _pendingSceneRecords.Enqueue(new(sceneRecord, inTransition));
        if (!ProcessingPendingSceneRecords) StartProcessing();
    }

    private void StartProcessing()
    {
        ProcessingPendingSceneRecords = true;
        _inputBlocker ??= BlockableEventSystem.Instance.SceneInputBlocker();
        StartRoutine(this.Guarded(ProcessPendingSceneRecords(), OfferRestart));
    }

    private IEnumerator ProcessPendingSceneRecords()
    {
        while (!ChromeManager.Instance.IsInitialized) yield return null;
        while (_pendingSceneRecords.TryDequeue(out var next)) yield return GoTo(next);
        ProcessingPendingSceneRecords = false;
        _inputBlocker?.Dispose();
        _inputBlocker = null;
    }

    /// <summary>Offers to restart, since a partly loaded screen can't be used or left.</summary>
    private void OfferRestart()
    {
        EndSpinner();
        ErrorPopup.UnknownError(null);
    }

    private IEnumerator GoTo(PendingSceneRecord pending)
    {
        var (record, model) = (pending.SceneRecord, pending.SceneRecord.Model);
        var chrome = ChromeManager.Instance.Chrome;
        yield return PassEntryGates();

        var wasOver = model.IsOver;
        AnimatingInSceneController = true;
        var leaving = SceneController;
        var leavingAssets = leaving?.RelinquishAssetLoader();
        if (leavingAssets is not null) _sceneGraveyard.Keep(leavingAssets);
        var previous = PeekPreviousScene()?.Model;
        var deferred = leaving is not null && previous is { DeferredTransition: true };

        Routine? departure = null;
        if (leaving is not null && !deferred) departure = AnimateOut(leaving, pending);
        else
        {
            // Nobody sees the cover behind a screen that stays.
            var covering = chrome.StartRoutine(chrome.TransitionOutWithLayout(model.BackgroundLayout, model.ChromeLayout, model.NavigationBarContext));
            if (!deferred) yield return covering;
        }
        if (deferred) _sceneGraveyard.Keep(leaving!);
        IsCovered = deferred;
        SceneController = null;

        StartSpinner();
        BundleManager.Instance.BeginSceneTransitionRequests();
        var loading = StartRoutine(LoadIncoming(record)).SuppressErrorReport();
        if (departure is not null)
        {
            yield return departure;
            AnimatingOutSceneController = false;
        }
        ChromeManager.Instance.UpdateTabBarButtons(_navigationStack);
        // It can delay a frame, which nobody notices before the new screen appears.
        World.Service<Workers>().Run(World.Service<Device>().TrimMemory);
        yield return loading;
        if (deferred)
        {
            // The screen would be empty otherwise.
            BundleManager.Instance.EndSceneTransitionRequests();
            while (SceneController is { AssetLoader.IsLoaded: false } or { RefreshAssetLoader.IsLoaded: false }) yield return null;
            previous!.DeferredTransition = false;
        }
        // Releases the old assets only now, so that assets that both screens use are not reloaded.
        if (leavingAssets is not null) _sceneGraveyard.Release(leavingAssets);
        BundleManager.Instance.EndSceneTransitionRequests();

        var controller = SceneController!;
        yield return controller.AssetLoader.WaitForLoad();
        var modals = ModalManager.Instance.ModalStack;
        if (!StartupManager.Instance.SafeMode) QualityManager.Instance.AdjustScreenResolution();
        // The former screen stays until the next one is ready, or has something to ask.
        if (deferred && AutomaticModals.Due(ModalMoment.BeforeScreen, model, modals).Any())
        {
            deferred = false;
            yield return Uncover(leaving!, pending);
        }
        yield return ShowDueModals(model, modals);
        yield return SyncAfterAbsence();
        if (model.IsOver && !wasOver)
        {
            Skip(controller, model);
            if (deferred) yield return Uncover(leaving!, pending);
            yield break;
        }
        chrome.RemoveNavigationViews(model.NavigationBarContext);
        yield return controller.SetupLayout();
        CompleteLayout(controller);
        yield return LayerScenes.PreparePictures(World, controller.SceneObject.Scene.Root);
        LayerScenes.Show(_hiddenPages);
        if (deferred) Uncover(leaving!, pending);
        UnloadUnusedAssets();

        Routine? scrim = null;
        if (_navigationStack.Contains(record))
        {
            // Shows the scrim together with the screen if a modal is about to open.
            if (AutomaticModals.Due(ModalMoment.Appearing, model, modals).Concat(AutomaticModals.Due(ModalMoment.Arrived, model, modals)).Any())
                scrim = StartRoutine(chrome.AnimateModalScrim(animateIn: true));
            yield return Appear(controller, record, pending.InTransition);
        }
        else EndSpinner();
        AnimatingInSceneController = false;
        if (scrim is not null) yield return scrim;
        RebuildModalStack(model);
        if (scrim is not null && !ModalManager.Instance.ModalIsActive) StartRoutine(chrome.AnimateModalScrim(animateIn: false));
    }

    /// <summary>
    /// Unloads a screen whose subject has ended while it was loading, since its set-up may need data that is gone. Opens the previous
    /// screen instead.
    /// </summary>
    private void Skip(ISceneController controller, SceneModel model)
    {
        LayerScenes.Remove(controller);
        (SceneController, AnimatingInSceneController, model.RemoveFromStack) = (null, false, true);
        EndSpinner();
        if (_pendingSceneRecords.Count > 0) return;
        PruneOrDefault();
        _pendingSceneRecords.Enqueue(new(_navigationStack[^1], Transition.InRight));
    }

    /// <summary>Call it after releasing many assets.</summary>
    public void TriggerUnloadUnusedNextScreenTransition() => _scenesLoaded = QualityManager.Instance.SceneTransitionUnloadAssetThreshold;

    /// <summary>
    /// Unloads unused assets after a number of screens, while the old screen is gone and the new one isn't animating
    /// yet.
    /// </summary>
    private void UnloadUnusedAssets()
    {
        if (StartupManager.Instance.SafeMode || QualityManager.Instance.SceneTransitionUnloadAssetThreshold is not (> 0 and var threshold)
            || ++_scenesLoaded < threshold)
            return;
        World.Log.Info($"Unloading unused assets.  Scene transition threshold reached: {threshold}");
        World.Service<Assets>().ReleaseUnused();
        _scenesLoaded = 0;
    }

    private IEnumerator Appear(ISceneController controller, SceneRecord record, Transition transition)
    {
        var (chromeManager, model) = (ChromeManager.Instance, record.Model);
        EndSpinner();
        var background = StartRoutine(chromeManager.LoadBackgroundLayout(model.BackgroundLayout)).SuppressErrorReport();
        var surroundings = StartRoutine(chromeManager.Chrome.TransitionInWithLayout(model.BackgroundLayout, model.ChromeLayout, model.NavigationBarContext))
            .SuppressErrorReport();
        foreach (var due in AutomaticModals.Due(ModalMoment.Appearing, model, ModalManager.Instance.ModalStack)) yield return due.Show(model, static () => { });
        yield return controller.AnimateControllerAppear(transition);
        yield return background;
        yield return surroundings;
        while (AnimatingOutSceneController) yield return null;
        controller.ControllerDidAppear();
        MemoryLogger.Instance.LogMemStats($"{model.Scene} appeared");
    }

    private void StartSpinner() => _spinner = ChromeManager.Instance.RequestSpinner(SpinnerDelay, "");

    private void EndSpinner()
    {
        ChromeManager.Instance.SpinnerDone(_spinner);
        _spinner = null;
    }

    private IEnumerator LoadIncoming(SceneRecord record)
    {
        yield return ProfileManager.SyncOfferSeen();
        yield return LayerScenes.Load(World, record.Model.SceneFile);
        var controller = SceneController ?? throw new InvalidOperationException($"the scene {record.Model.Scene} has no controller of a screen");
        _hiddenPages = LayerScenes.Hide(controller);
        yield return TutorialManager.Instance.SetupScene();
        yield return SetUp(controller, record.Model);
        record.Model.LogAnalyticsScreenView();
    }

    private static IEnumerator SetUp(ISceneController controller, SceneModel model)
    {
        controller.AdjustPanelToInsets(ChromeManager.Instance.InsetForLayoutSettings(model.ChromeLayout, model.NavigationBarLayout));
        yield return null;
        controller.SetModel(model);
        yield return controller.SetupAssetDependencies();
        yield return controller.RefreshAssets();
    }

    private Routine AnimateOut(ISceneController controller, PendingSceneRecord pending)
    {
        AnimatingOutSceneController = true;
        controller.SaveScrollPosition();
        controller.SaveCookies();
        return _sceneGraveyard.AnimateOut(controller, Leave(controller, pending));
    }

    /// <summary>Fades out a screen that stayed in front of the next one.</summary>
    private Routine Uncover(ISceneController controller, PendingSceneRecord pending)
    {
        AnimatingOutSceneController = true;
        controller.SaveScrollPosition();
        controller.SaveCookies();
        return _sceneGraveyard.AnimateOut(controller, FadeOut());

        IEnumerator FadeOut()
        {
            ChromeManager.Instance.Chrome.DismissToasts();
            yield return controller.ControllerWillDisappear();
            yield return controller.AnimateControllerDisappear(pending.OutTransition);
            AnimatingOutSceneController = IsCovered = false;
        }
    }

    private static IEnumerator Leave(ISceneController controller, PendingSceneRecord pending)
    {
        var (chrome, next) = (ChromeManager.Instance.Chrome, pending.SceneRecord.Model);
        LayerScenes.Arrange(controller, LeavingOrder);
        chrome.LiftBackgroundCamera();
        chrome.DismissToasts();
        yield return controller.ControllerWillDisappear();
        var surroundings = chrome.StartRoutine(chrome.TransitionOutWithLayout(next.BackgroundLayout, next.ChromeLayout, next.NavigationBarContext));
        yield return controller.AnimateControllerDisappear(pending.OutTransition);
        yield return surroundings;
        chrome.DropBackgroundCamera();
    }

    // --- The first screen

    /// <summary>Called by every screen controller when its scene is created. The first one starts the game.</summary>
    public void RegisterSceneController(ISceneController controller)
    {
        if (_navigationStack.Count > 0)
        {
            SceneController = controller;
            return;
        }
        ProcessingPendingSceneRecords = true;
        StartRoutine(this.Guarded(ShowFirstScene(controller), OfferRestart));
    }

    private IEnumerator ShowFirstScene(ISceneController controller)
    {
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        var pages = controller is LoadingSceneController ? [] : LayerScenes.Hide(controller);
        // The history must not be empty while the game starts.
        var record = new SceneRecord(new LoadingSceneModel());
        _navigationStack.Add(record);
        try
        {
            yield return StartupManager.WaitForStartup();
            yield return controller.CreateDebugSceneModel(model => record = new(model));
            _navigationStack[0] = record;
            SceneController = controller;
        }
        finally
        {
            // A restart in the meantime may have replaced this controller.
            if (SceneController != controller) LayerScenes.Remove(controller);
        }

        var (chromeManager, shown) = (ChromeManager.Instance, record.Model);
        yield return TutorialManager.Instance.SetupScene();
        chromeManager.UpdateTabBarButtons(_navigationStack);
        yield return SetUp(controller, shown);
        yield return controller.AssetLoader.WaitForLoad();
        var background = StartRoutine(chromeManager.LoadBackgroundLayout(shown.BackgroundLayout));
        yield return controller.SetupLayout();
        CompleteLayout(controller);
        yield return background;
        LayerScenes.Show(pages);
        var surroundings = StartRoutine(chromeManager.Chrome.TransitionInWithLayout(shown.BackgroundLayout, shown.ChromeLayout, shown.NavigationBarContext));
        yield return controller.AnimateControllerAppear(Transition.InLeft);
        yield return surroundings;
        controller.ControllerDidAppear();
        ProcessingPendingSceneRecords = false;
        // Processes screens that were requested during start-up.
        if (_pendingSceneRecords.Count > 0) StartProcessing();
    }

    // --- Restart

    /// <summary>Closes everything and restarts at a loading screen.</summary>
    /// <param name="authAfterPop">Whether to sign in again with a new session.</param>
    public void PopToRoot(SceneRecord rootRecord, bool authAfterPop)
    {
        PopupManager.Instance.KillAllPopups();
        ModalManager.Instance.KillAllModals();
        StopRoutines();
        BlockableEventSystem.Instance.ClearAllInputBlockersForType(InputBlockerType.Scene);
        _inputBlocker = BlockableEventSystem.Instance.SceneInputBlocker();
        _sceneGraveyard.Object.Destroy();
        _sceneGraveyard = Graveyard.Create(this, "SceneGraveyard");
        _pendingSceneRecords.Clear();
        // Screens requested during the restart come after the loading screen.
        _pendingSceneRecords.Enqueue(new(rootRecord, Transition.InRight));
        ProcessingPendingSceneRecords = true;
        AnimatingInSceneController = AnimatingOutSceneController = false;
        // If a screen was closing, background and bars are still above the next one.
        ChromeManager.Instance.Chrome.Live()?.DropBackgroundCamera();
        RemoveCurrent();
        _navigationStack = [rootRecord];
        StartRoutine(CompletePopToRoot(rootRecord, authAfterPop));
    }

    private IEnumerator CompletePopToRoot(SceneRecord rootRecord, bool authAfterPop)
    {
        yield return null;
        RemoveCurrent();
        ((LoadingSceneModel)rootRecord.Model).StartUpDelay = 0.5f;
        StartProcessing();
        if (authAfterPop) yield return StartupManager.Instance.SignInAgain();
        ChromeManager.Instance.ClearSpinner();
    }

    private void RemoveCurrent()
    {
        if (SceneController is { } controller) LayerScenes.Remove(controller);
        SceneController = null;
    }
}
