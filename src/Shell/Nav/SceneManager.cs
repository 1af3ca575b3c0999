using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The history of full screens, with the visible one on top. Navigation changes the history immediately and queues
/// the transitions, which run one after another.
/// </summary>
public sealed partial class SceneManager : Singleton<SceneManager>, IUpdate
{
    /// <summary>How often to check whether the current screen is over.</summary>
    private const double CheckSeconds = 0.5;

    /// <summary>The pause after transitions, modals and requests. Screens may close by themselves then, and players see what they have opened.</summary>
    private const double PauseSeconds = 1;

    private List<SceneRecord> _navigationStack = [];

    /// <summary>Whether the layout of the current screen is complete.</summary>
    private bool _isLaidOut;

    /// <summary>Whether a new configuration has arrived since the set-up of the current screen began.</summary>
    private bool _hasNewConfig;

    private double _nextCheck, _pauseEnd;

    /// <summary>The visible screen. Null while the next one is loading.</summary>
    public ISceneController? SceneController
    {
        get;
        private set
        {
            field = value;
            _isLaidOut = _hasNewConfig = false;
        }
    }

    /// <summary>Whether to ignore requests to refresh the current screen.</summary>
    public bool ShouldBlockRefresh { get; set; }

    /// <summary>Returns a copy with new records. Setting it doesn't open a screen.</summary>
    public List<SceneRecord> NavigationStack
    {
        get => [.. _navigationStack.Select(record => new SceneRecord(record.Model))];
        set => _navigationStack = value;
    }

    public int NavigationStackCount => _navigationStack.Count;

    /// <summary>Whether the back key has a screen to leave.</summary>
    public bool HasScreenToKeep => _navigationStack.Exists(record => !record.Model.RemoveFromStack);

    public SceneModel CurrentSceneModel => PeekScene()?.Model ?? DefaultSceneModel;

    /// <summary>Shown when the history is empty.</summary>
    private SceneModel DefaultSceneModel => field ??= NavigationUtil.Need("MainMenu");

    public Scene CurrentScene => PeekScene()?.Model.Scene ?? Scene.MainMenu;
    public bool DisableAssetDownloading => PeekScene()?.Model.DisableAssetDownloading ?? false;

    public SceneRecord? PeekScene() => _navigationStack.Count > 0 ? _navigationStack[^1] : null;
    public SceneRecord? PeekPreviousScene() => _navigationStack.Count > 1 ? _navigationStack[^2] : null;

    public SceneRecord? PeekTopScene(Scene scene, bool isViewable) =>
        _navigationStack.FindLast(record => record.Model.Scene == scene && (!isViewable || record.Model.IsViewable()));

    /// <param name="forcePush">Whether to open the screen again if it is already on top.</param>
    public void PushScene(SceneModel model, bool forcePush = false)
    {
        if (!forcePush && PeekScene()?.Model is { } top && top.Scene == model.Scene && (top == model || top.NavigationId == model.NavigationId)) return;

        // An earlier entry is removed when the history is next pruned.
        foreach (var record in _navigationStack)
            if (record.Model.Scene == model.Scene && record.Model.NavigationId == model.NavigationId) record.Model.RemoveFromStack = true;

        var direction = Transition.InLeft;
        if (model.IsViewable()) _navigationStack.Add(new(model));
        else if (PruneOrDefault()) direction = Transition.InRight;
        LoadSceneRecord(_navigationStack[^1], direction);
    }

    /// <summary>For shortcuts: returns to the screen if it is in the history, and restores its state.</summary>
    public void PushSceneOrScrollToTop(SceneModel model)
    {
        var index = _navigationStack.FindLastIndex(record => record.Model.Scene == model.Scene && record.Model.IsViewable());
        if (index < 0) PushScene(model);
        else if (index == _navigationStack.Count - 1) ScrollToTop();
        else LoadSceneRecordStack(NavigationStack[..(index + 1)]);
    }

    /// <summary>Closing the last screen opens the main menu.</summary>
    public void PopScene()
    {
        if (_navigationStack.Count > 0) _navigationStack.RemoveAt(_navigationStack.Count - 1);
        PruneOrDefault();
        LoadSceneRecord(_navigationStack[^1], Transition.InRight);
    }

    public void PopToSceneRecord(SceneRecord sceneRecord)
    {
        var index = _navigationStack.IndexOf(sceneRecord);
        if (index < 0) throw new InvalidOperationException("SceneRecord not found in navigation stack.");
        if (index == _navigationStack.Count - 1) return;
        _navigationStack.RemoveRange(index + 1, _navigationStack.Count - index - 1);
        LoadSceneRecord(sceneRecord, Transition.InRight);
    }

    /// <summary>Sets the current screen up again, with its model.</summary>
    public void Reopen()
    {
        if (PeekScene() is { } current) LoadSceneRecord(current, Transition.InLeft);
    }

    /// <summary>Opens and closes the map until the player touches the screen, to find out whether screens leave something behind.</summary>
    public IEnumerator ThrashScenes()
    {
        while (World.Pointer.Touches.Count > 0) yield return null;
        while (World.Pointer.Touches.Count == 0)
        {
            if (BlockableEventSystem.Instance.InputsEnabled && !ProcessingPendingSceneRecords)
            {
                if (ModalManager.Instance.ModalIsActive) ModalManager.Instance.KillAllModals();
                else if (CurrentScene == Scene.ActivityMap) PopScene();
                else PushScene(NavigationUtil.Need("ActivityMap"));
            }
            yield return null;
        }
    }

    /// <returns>Whether the screen was in the history.</returns>
    public bool PopToScene(Scene scene)
    {
        if (PeekTopScene(scene, isViewable: true) is not { } record) return false;
        PopToSceneRecord(record);
        return true;
    }

    /// <summary>Replaces the history. Null or an empty list restarts the game.</summary>
    public void LoadSceneRecordStack(List<SceneRecord>? list)
    {
        if (list is not { Count: > 0 })
        {
            PopToRoot(new(new LoadingSceneModel()), authAfterPop: true);
            return;
        }
        var previous = PeekScene();
        _navigationStack = list;
        PruneOrDefault();
        if (PeekScene() != previous) LoadSceneRecord(_navigationStack[^1], Transition.InRight);
    }

    public static void PruneNavigationStack(List<SceneRecord> stack)
    {
        // A screen that was opened twice has one successor, in the later place.
        for (var i = stack.Count - 1; i >= 0; i--)
            if (!stack[i].Model.IsViewable() && stack[i].Model.Successor is { } successor && !stack.Exists(other => IsSameScreen(other.Model, successor)))
                stack[i] = new(successor);
        stack.RemoveAll(static record => !record.Model.IsViewable());

        // A successor can be the next season of the same screen.
        static bool IsSameScreen(SceneModel other, SceneModel successor) =>
            other.Scene == successor.Scene && other.NavigationId == successor.NavigationId && other.IsViewable();
    }

    /// <summary>The entries are removed when the history is next pruned.</summary>
    public void RemoveScenesFromStack(IReadOnlyCollection<Scene> removalList)
    {
        foreach (var record in _navigationStack)
            if (removalList.Contains(record.Model.Scene)) record.Model.RemoveFromStack = true;
    }

    /// <returns>Whether the history was empty, so that the main menu was added.</returns>
    private bool PruneOrDefault()
    {
        PruneNavigationStack(_navigationStack);
        if (_navigationStack.Count > 0) return false;
        _navigationStack.Add(new(DefaultSceneModel));
        return true;
    }

    /// <summary>Closes the current screen if its subject has ended.</summary>
    public void Update()
    {
        var now = World.Clock.UnscaledTime;
        if (ProcessingPendingSceneRecords || ModalManager.Instance.ModalIsActive || PopupManager.Instance.PopupIsActive || !World.Pointer.Enabled)
            _pauseEnd = now + PauseSeconds;
        if (now < _pauseEnd || now < _nextCheck) return;
        _nextCheck = now + CheckSeconds;
        if (PeekScene()?.Model is not { RemoveFromStack: false, IsOver: true } over) return;
        over.RemoveFromStack = true;
        PruneOrDefault();
        LoadSceneRecord(_navigationStack[^1], Transition.InRight);
    }

    /// <summary>Checks in this frame whether the subject of the current screen has ended, and closes it then.</summary>
    public void CheckNow() => (_nextCheck, _pauseEnd) = (0, 0);

    // --- The visible screen

    /// <summary>Whether any control accepts input.</summary>
    public bool InteractionEnabled => World.Pointer.Enabled || PopupManager.Instance.PopupController is not null;

    /// <summary>Whether the subject of the current screen has ended, so that the screen may lack what it shows.</summary>
    private bool IsOver => SceneController?.SceneModel is { IsOver: true };

    /// <summary>The current screen, unless it is still being set up or is about to close. Modals can open and close before that.</summary>
    private ISceneController? ReadyController => _isLaidOut && !IsOver ? SceneController : null;

    public void RefreshCurrentScene(object? param = null)
    {
        if (!ShouldBlockRefresh) ReadyController?.OnRefresh(param);
    }

    public void RefreshProfile()
    {
        _nextCheck = 0;
        if (!ShouldBlockRefresh) ReadyController?.RefreshProfileViews();
    }

    public void ScrollToTop() => ReadyController?.ScrollToVerticalPosition(1, animate: true);

    /// <summary>
    /// A screen that is still being set up gets it too: the response to one of its requests may have brought the new configuration. It gets it
    /// again when its layout is complete, since it can't refresh itself earlier.
    /// </summary>
    public void ConfigChanged()
    {
        // A screen that lacks its data must close at once.
        CheckNow();
        _hasNewConfig = !_isLaidOut;
        if (!IsOver) SceneController?.ConfigChanged();
    }

    private void CompleteLayout(ISceneController controller)
    {
        controller.RestoreScrollPosition();
        _isLaidOut = true;
        if (_hasNewConfig) ReadyController?.ConfigChanged();
        _hasNewConfig = false;
    }

    /// <summary>Changes the chrome around the current screen while it is visible.</summary>
    public void UpdateSceneLayout(SceneModel model)
    {
        if (PeekScene()?.Model == model) StartRoutine(ChromeManager.Instance.Chrome.TransitionWithLayout(model.ChromeLayout));
    }
}
