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
