using System.Collections;

namespace QV;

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
