using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// What managers know of a screen, modal or popup. They run the hooks in this order; one that has nothing to do costs
/// no frame.
/// </summary>
public interface IController
{
    SceneObject SceneObject { get; }
    AssetLoader AssetLoader { get; }
    AssetLoader RefreshAssetLoader { get; }
    SceneModel? SceneModel { get; }

    void SetModel(SceneModel newModel);

    /// <summary>Asks for the assets that the screen needs.</summary>
    IEnumerator SetupAssetDependencies();

    /// <summary>Builds the screen, when they are there.</summary>
    IEnumerator SetupLayout();

    IEnumerator AnimateControllerAppear(Transition transition);
    void ControllerDidAppear();
    IEnumerator ControllerWillDisappear();
    IEnumerator AnimateControllerDisappear(Transition transition);
    void ControllerDidDisappear();

    void AddProfileRefreshView(IProfileView view);
    void RemoveProfileRefreshView(IProfileView view);
    void RefreshProfileViews();
    void BackButtonCallback();
}

/// <summary>A view that shows the player's profile, and follows it.</summary>
public interface IProfileView
{
    void OnProfileRefresh();
}

public interface ISceneController : IController
{
    LayoutRect? MainPanel { get; }

    /// <summary>The model of a screen that nobody pushed: the first one.</summary>
    IEnumerator CreateDebugSceneModel(Action<SceneModel> callback);

    void AdjustPanelToInsets(Insets insets);

    /// <param name="pos">1 is the top.</param>
    void ScrollToVerticalPosition(float pos, bool animate);

    void OnRefresh(object? param);
    void ConfigChanged();
    IEnumerator RefreshAssetsAndLayout();
    IEnumerator RefreshAssets();
    IEnumerator RefreshLayout();
    IEnumerator ModalWillAppear(IModalController modal);
    IEnumerator ModalDidAppear(IModalController modal);
    IEnumerator ModalWillDisappear(IModalController modal);
    IEnumerator ModalDidDisappear(IModalController modal);
    IEnumerator SetupTutorial();

    /// <summary>Hands over the assets, so that the next screen can ask for its own before these go.</summary>
    AssetLoader? RelinquishAssetLoader();

    void SaveCookies();
}

public interface IModalController : IController
{
    /// <summary>It is not laid out while a screen is still leaving.</summary>
    bool WaitForAnimatingOutSceneController { get; }

    string GetName();
    void OnScrimPressedCallback();
    void OnRefresh(object? param, bool forced);
    IEnumerator RefreshAssetsAndLayout();
    IEnumerator RefreshAssets();
    IEnumerator RefreshLayout();
}

public interface IPopupController : IController
{
    string GetName();
    void OnScrimPressedCallback();
}
