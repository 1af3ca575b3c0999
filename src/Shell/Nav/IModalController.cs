using System.Collections;

namespace QV;

public interface IModalController : IController
{
    /// <summary>Whether to wait for the closing screen before the layout is set up.</summary>
    bool WaitForAnimatingOutSceneController { get; }

    string GetName();
    void OnScrimPressedCallback();
    void OnRefresh(object? param, bool forced);
    IEnumerator RefreshAssetsAndLayout();
    IEnumerator RefreshAssets();
    IEnumerator RefreshLayout();
}
