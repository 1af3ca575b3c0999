using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>The controller of a full screen, at the root of its scene.</summary>
public abstract class SceneController<T> : Controller<T>, ISceneController where T : SceneModel
{
    private bool _didSaveCookies;

    /// <summary>The panel with the screen's content, inset to leave room for the chrome.</summary>
    [Set] public LayoutRect? MainPanel { get; set; }

    /// <summary>The navigation bar for the model's layout. The screen has to fill it again each time.</summary>
    protected NavigationBar NavigationBar => ChromeManager.Instance.NavigationBarForLayout(Model.NavigationBarLayout, Model.NavigationBarContext);

    /// <summary>Shows the model's title and a back button.</summary>
    protected void SetupNavigationBar() => NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), Model.Title);

    protected override void OnCreated() => SceneManager.Instance.RegisterSceneController(this);

    public virtual void AdjustPanelToInsets(Insets insets)
    {
        if (!MainPanel.IsAlive()) return;
        MainPanel.OffsetMin = new(insets.Left, insets.Bottom);
        MainPanel.OffsetMax = new(-insets.Right, -insets.Top);
    }

    public virtual void ScrollToVerticalPosition(float pos, bool animate)
    {
        foreach (var view in Object.GetAllBelow<ScrollView>())
        {
            if (!view.Vertical) continue;
            if (animate && view is QKScrollRect smooth) smooth.ScrollTarget = pos;
            else view.VerticalNormalizedPosition = pos;
        }
    }

    public virtual void OnRefresh(object? param) { }

    public virtual void ConfigChanged() { }

    public override IEnumerator RefreshAssets() { yield break; }
    public virtual IEnumerator ModalWillAppear(IModalController modal) { yield break; }
    public virtual IEnumerator ModalDidAppear(IModalController modal) { yield break; }
    public virtual IEnumerator ModalWillDisappear(IModalController modal) { yield break; }
    public virtual IEnumerator ModalDidDisappear(IModalController modal) { yield break; }

    /// <summary>
    /// Screens start it after their layout. It ends when the screen accepts input and tutorials can highlight
    /// elements.
    /// </summary>
    public override IEnumerator SetupTutorial()
    {
        while (!SceneManager.Instance.InteractionEnabled) yield return null;
        // The player may already be leaving. The next screen starts its own tutorials.
        if (SceneManager.Instance.PeekScene()?.Model == Model) TutorialManager.Instance.ActivateInstances();
    }

    /// <summary>
    /// Loads the assets that a new release needs. The screen must not read any until <see cref="AssetLoader.Done"/>, and has to replace everything that
    /// uses the former ones when this ends.
    /// </summary>
    protected IEnumerator ReloadAssets()
    {
        var former = TakeAssetLoader();
        try
        {
            yield return SetupAssetDependencies();
            yield return AssetLoader.WaitForLoad();
        }
        finally { former?.ReleaseAll(); }
    }

    public virtual AssetLoader? RelinquishAssetLoader() => HandOverAssetLoader();

    public override void BackButtonCallback() => SceneManager.Instance.PopScene();

    public virtual void SaveCookies()
    {
        if (_didSaveCookies) World.Log.Error("programmer error: SaveCookies() called multiple times; should only call once");
        Model.SaveCookies();
        _didSaveCookies = true;
    }
}
