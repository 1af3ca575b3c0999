using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The interface of screens, modals and popups for their managers. The hooks run in this order; an empty one doesn't
/// take a frame.
/// </summary>
public interface IController
{
    SceneObject SceneObject { get; }
    AssetLoader AssetLoader { get; }
    AssetLoader RefreshAssetLoader { get; }
    SceneModel? SceneModel { get; }

    /// <summary>Creates a sample model when the scene was started directly, without a navigation.</summary>
    IEnumerator CreateDebugSceneModel(Action<SceneModel> callback);

    void SetModel(SceneModel newModel);

    /// <summary>Requests the assets that the screen needs.</summary>
    IEnumerator SetupAssetDependencies();

    /// <summary>Builds the screen once the assets are loaded.</summary>
    IEnumerator SetupLayout();

    /// <summary>Scrolls to where the player left the screen. A new one stays where its layout has put it.</summary>
    void RestoreScrollPosition();

    IEnumerator AnimateControllerAppear(Transition transition);
    void ControllerDidAppear();

    /// <summary>Saves the scroll position in the model, before the screen begins to leave.</summary>
    void SaveScrollPosition();

    IEnumerator ControllerWillDisappear();
    IEnumerator AnimateControllerDisappear(Transition transition);
    void ControllerDidDisappear();

    void AddProfileRefreshView(IProfileView view);
    void RemoveProfileRefreshView(IProfileView view);
    void RefreshProfileViews();
    void BackButtonCallback();

    /// <summary>Called when the player presses Enter in a modal or popup. Message boxes press their main button.</summary>
    void EnterKeyCallback();
}
