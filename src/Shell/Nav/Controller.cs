using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The common base of screens, modals and popups: a model, assets, and hooks that do nothing by default.
/// </summary>
[ShippedOnly]
public abstract class Controller<T> : Component, IController where T : SceneModel
{
    private readonly List<IProfileView> _profileRefreshViews = [];
    private AssetLoader? _assetLoader;
    private AssetLoader? _refreshAssetLoader;
    private T? _model;

    /// <summary>Whether somebody else releases the assets.</summary>
    private bool _hasHandedOverAssetLoader;

    /// <summary>Whether the content isn't complete yet, so that its scroll position still has to be restored.</summary>
    private bool _awaitsScrollPosition;

    public SceneObject SceneObject => Object;

    /// <summary>What the screen shows. It is set before <see cref="SetupAssetDependencies"/>.</summary>
    public T Model => _model ?? throw new InvalidOperationException($"{GetType().Name} has no model yet");

    /// <summary>The same, or null while the scene is loading: for updates, events and whoever looks from outside.</summary>
    public SceneModel? SceneModel => _model;

    public AssetLoader AssetLoader => _assetLoader ??= new();

    /// <summary>For assets that change with every refresh.</summary>
    public AssetLoader RefreshAssetLoader => _refreshAssetLoader ??= new();

    /// <summary>Returns a sample, which is shown when the scene is started directly instead of by a navigation.</summary>
    public virtual SceneModel DebugSceneModel() => Activator.CreateInstance<T>();

    /// <summary>Override it for samples that have to load something first.</summary>
    public virtual IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        callback(DebugSceneModel());
        yield break;
    }

    public void SetModel(SceneModel newModel) =>
        _model = newModel as T ?? throw new ArgumentException($"{GetType().Name} can't show a {newModel.GetType().Name}", nameof(newModel));

    /// <summary>Releases the assets of the last refresh.</summary>
    public void InitRefreshAssetLoader()
    {
        _refreshAssetLoader?.ReleaseAll();
        _refreshAssetLoader = new($"{Object.Name}-AL");
    }

    /// <summary>
    /// The view whose scroll position the model keeps while other screens are open: by default the first one that scrolls vertically.
    /// Override it if that is another one. Null if there is none, or if the screen keeps the position itself.
    /// </summary>
    protected virtual ScrollView? MainScrollView => Object.GetAllBelow<ScrollView>().Find(static view => view.Vertical);

    /// <summary>Whether the saved position is invalid once the content has another height.</summary>
    protected virtual bool ForgetsPositionIfResized => false;

    public void SaveScrollPosition()
    {
        if (_awaitsScrollPosition || MainScrollView.Live() is not { } view) return;
        Model.VerticalNormalizedPosition = Math.Clamp(view.VerticalNormalizedPosition, 0, 1);
        if (ForgetsPositionIfResized) Model.ScrollRectContentHeight = view.Content.Height;
    }

    public virtual void RestoreScrollPosition()
    {
        if (Model.HasVerticalPosition) ScrollToSavedPosition();
    }

    /// <summary>For screens whose content is complete some frames after <see cref="SetupLayout"/>. If they are left before, the saved position stays.</summary>
    protected IEnumerator RestoreScrollPositionWhen(Func<bool> isComplete)
    {
        _awaitsScrollPosition = true;
        while (!isComplete()) yield return null;
        yield return Wait.EndOfFrame;
        _awaitsScrollPosition = false;
        if (Model.HasVerticalPosition) ScrollToSavedPosition();
    }

    /// <summary>Call it after a change of the tab. The top is the place of a tab that opens for the first time.</summary>
    protected void ScrollToSavedPosition()
    {
        if (MainScrollView.Live() is not { } view) return;
        World.Layout.Rebuild(view.Content);
        if (Model.ScrollRectContentHeight is > 0 and var height && !Util.NearlyEqual(height, view.Content.Height, 0.5f)) Model.VerticalNormalizedPosition = 1;
        view.VerticalNormalizedPosition = Model.VerticalNormalizedPosition;
        (view as TableRect)?.ReloadUI(reloadEverything: false);
    }

    public virtual IEnumerator SetupAssetDependencies() { yield break; }
    public virtual IEnumerator SetupLayout() { yield break; }
    public virtual IEnumerator AnimateControllerAppear(Transition transition) { yield break; }
    public virtual void ControllerDidAppear() { }
    public virtual IEnumerator ControllerWillDisappear() { yield break; }
    public virtual IEnumerator AnimateControllerDisappear(Transition transition) { yield break; }
    public virtual void ControllerDidDisappear() { }
    public virtual IEnumerator RefreshLayout() { yield break; }
    public virtual IEnumerator SetupTutorial() { yield break; }
    public abstract IEnumerator RefreshAssets();
    public abstract void BackButtonCallback();
    public virtual void EnterKeyCallback() { }

    public virtual IEnumerator RefreshAssetsAndLayout()
    {
        yield return RefreshAssets();
        yield return RefreshAssetLoader.WaitForLoad();
        yield return RefreshLayout();
    }

    public virtual void AddProfileRefreshView(IProfileView view)
    {
        if (!_profileRefreshViews.Contains(view)) _profileRefreshViews.Add(view);
    }

    public virtual void RemoveProfileRefreshView(IProfileView view) => _profileRefreshViews.Remove(view);

    public virtual void RefreshProfileViews()
    {
        // List rows are recreated on each refresh, so destroyed views are removed.
        _profileRefreshViews.RemoveAll(static view => view is Component component && !component.IsAlive());
        // A copy, since refreshing a view can add and remove others.
        foreach (var view in _profileRefreshViews.ToArray())
            if (view is not Component component || (component.IsAlive() && component.IsRunning)) view.OnProfileRefresh();
    }

    /// <summary>The next asset is requested from a new loader. The caller has to release the former one.</summary>
    protected AssetLoader? TakeAssetLoader()
    {
        var loader = _assetLoader;
        (_assetLoader, _hasHandedOverAssetLoader) = (null, false);
        return loader;
    }

    /// <summary>
    /// The caller has to release the assets when the controller has gone. It still needs them while it closes: lists glide on, and pagers turn to the
    /// next page.
    /// </summary>
    protected AssetLoader? HandOverAssetLoader()
    {
        _hasHandedOverAssetLoader = _assetLoader is not null;
        return _assetLoader;
    }

    protected override void OnDestroyed()
    {
        if (!_hasHandedOverAssetLoader) _assetLoader?.ReleaseAll();
        _refreshAssetLoader?.ReleaseAll();
    }
}
