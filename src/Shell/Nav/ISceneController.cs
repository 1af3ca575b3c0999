using System.Collections;
using Vantorial.Engine;

namespace QV;

public interface ISceneController : IController
{
    LayoutRect? MainPanel { get; }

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

    /// <summary>
    /// Passes the assets to the caller, so that the next screen can request its own before these are released.
    /// </summary>
    AssetLoader? RelinquishAssetLoader();

    void SaveCookies();
}
