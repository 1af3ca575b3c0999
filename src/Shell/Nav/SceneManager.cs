using Vantorial.Engine;

namespace QV;

/// <summary>
/// The history of full screens; its top is the one that the player sees. Operations change the history at once and queue
/// what has to be shown; one transition follows the other.
/// </summary>
public sealed partial class SceneManager : Singleton<SceneManager>
{
    private List<SceneRecord> _navigationStack = [];

    /// <summary>The screen on show; none while the next one is loading.</summary>
    public ISceneController? SceneController { get; private set; }

    /// <summary>While set, whoever asks for a refresh of the current screen is not heard.</summary>
    public bool ShouldBlockRefresh { get; set; }

    /// <summary>A copy: its entries are never those of the history itself. Setting it shows nothing.</summary>
    public List<SceneRecord> NavigationStack
    {
        get => [.. _navigationStack.Select(record => new SceneRecord(record.Model))];
        set => _navigationStack = value;
    }

    public int NavigationStackCount => _navigationStack.Count;

    /// <summary>Whether there is anything that the back key could leave.</summary>
    public bool HasScreenToKeep => _navigationStack.Exists(record => !record.Model.RemoveFromStack);

    public SceneModel CurrentSceneModel => PeekScene()?.Model ?? DefaultSceneModel;

    /// <summary>Shown when nothing else is left.</summary>
    private SceneModel DefaultSceneModel => field ??= NavigationUtil.Need("MainMenu");

    public Scene CurrentScene => PeekScene()?.Model.Scene ?? Scene.MainMenu;
    public bool DisableAssetDownloading => PeekScene()?.Model.DisableAssetDownloading ?? false;

    public SceneRecord? PeekScene() => _navigationStack.Count > 0 ? _navigationStack[^1] : null;
    public SceneRecord? PeekPreviousScene() => _navigationStack.Count > 1 ? _navigationStack[^2] : null;

    public SceneRecord? PeekTopScene(Scene scene, bool isViewable) =>
        _navigationStack.FindLast(record => record.Model.Scene == scene && (!isViewable || record.Model.IsViewable()));

    /// <param name="forcePush">Also if it is there already.</param>
    public void PushScene(SceneModel model, bool forcePush = false)
    {
        if (!forcePush && PeekScene()?.Model is { } top && top.Scene == model.Scene && (top == model || top.NavigationId == model.NavigationId)) return;

        // An earlier visit leaves the history when that is next looked through.
        foreach (var record in _navigationStack)
            if (record.Model.Scene == model.Scene && record.Model.NavigationId == model.NavigationId) record.Model.RemoveFromStack = true;

        var direction = Transition.InLeft;
        if (model.IsViewable()) _navigationStack.Add(new(model));
        else if (PruneOrDefault()) direction = Transition.InRight;
        LoadSceneRecord(_navigationStack[^1], direction);
    }

    /// <summary>For shortcuts: goes back to the screen if it is in the history, with what it remembers.</summary>
    public void PushSceneOrScrollToTop(SceneModel model)
    {
        var at = _navigationStack.FindLastIndex(record => record.Model.Scene == model.Scene && record.Model.IsViewable());
        if (at < 0) PushScene(model);
        else if (at == _navigationStack.Count - 1) ScrollToTop();
        else LoadSceneRecordStack(NavigationStack[..(at + 1)]);
    }

    /// <summary>The last screen gives way to the main menu.</summary>
    public void PopScene()
    {
        if (_navigationStack.Count > 0) _navigationStack.RemoveAt(_navigationStack.Count - 1);
        PruneOrDefault();
        LoadSceneRecord(_navigationStack[^1], Transition.InRight);
    }

    public void PopToSceneRecord(SceneRecord sceneRecord)
    {
        var at = _navigationStack.IndexOf(sceneRecord);
        if (at < 0) throw new InvalidOperationException("SceneRecord not found in navigation stack.");
        if (at == _navigationStack.Count - 1) return;
        _navigationStack.RemoveRange(at + 1, _navigationStack.Count - at - 1);
        LoadSceneRecord(sceneRecord, Transition.InRight);
    }

    /// <returns>Whether there was such a screen.</returns>
    public bool PopToScene(Scene scene)
    {
        if (PeekTopScene(scene, isViewable: true) is not { } record) return false;
        PopToSceneRecord(record);
        return true;
    }

    /// <summary>Takes another history in place of this one; without any, the game begins anew.</summary>
    public void LoadSceneRecordStack(List<SceneRecord>? list)
    {
        if (list is not { Count: > 0 })
        {
            PopToRoot(new(new LoadingSceneModel()), authAfterPop: true);
            return;
        }
        var former = PeekScene();
        _navigationStack = list;
        PruneOrDefault();
        if (PeekScene() != former) LoadSceneRecord(_navigationStack[^1], Transition.InRight);
    }

    public static void PruneNavigationStack(List<SceneRecord> stack) => stack.RemoveAll(record => !record.Model.IsViewable());

    /// <summary>They go when the history is next looked through.</summary>
    public void RemoveScenesFromStack(IReadOnlyCollection<Scene> removalList)
    {
        foreach (var record in _navigationStack)
            if (removalList.Contains(record.Model.Scene)) record.Model.RemoveFromStack = true;
    }

    /// <returns>Whether nothing was left but the main menu.</returns>
    private bool PruneOrDefault()
    {
        PruneNavigationStack(_navigationStack);
        if (_navigationStack.Count > 0) return false;
        _navigationStack.Add(new(DefaultSceneModel));
        return true;
    }

    // --- The screen on show

    /// <summary>Whether a touch would reach anything.</summary>
    public bool InteractionEnabled => World.Pointer.Enabled || PopupManager.Instance.PopupController is not null;

    public void RefreshCurrentScene(object? param = null)
    {
        if (!ShouldBlockRefresh) SceneController?.OnRefresh(param);
    }

    public void RefreshProfile()
    {
        if (!ShouldBlockRefresh) SceneController?.RefreshProfileViews();
    }

    public void ScrollToTop() => SceneController?.ScrollToVerticalPosition(1, animate: true);

    public void ConfigChanged() => SceneController?.ConfigChanged();

    /// <summary>For a screen that wants other surroundings while it is shown.</summary>
    public void UpdateSceneLayout(SceneModel model)
    {
        if (PeekScene()?.Model == model) StartRoutine(ChromeManager.Instance.Chrome!.TransitionWithLayout(model.ChromeLayout));
    }
}
