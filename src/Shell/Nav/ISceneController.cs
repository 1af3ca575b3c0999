using System.Collections;
using Vantorial.Engine;

namespace QV;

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
