using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The configured view on the home tab, such as a notice about an event or a sale.</summary>
public sealed partial class ChromeController
{
    private AssetLoader? _mainMenuTabAssetLoader;
    private TemplateAssetView? _mainMenuTabView;
    private int _lastConfigUsed = -1;

    /// <summary>
    /// Runs with every screen. The view is recreated only if the configuration has changed, but always refreshed.
    /// </summary>
    public IEnumerator LoadAndSetupMainMenuTab()
    {
        if (ProfileManager.Player is null || ConfigManager.Data is not { } config
            || config.TemplatePrefabs?.GetValueOrDefault(config.Settings.MainMenuTabPrefabId ?? "") is not { } prefab
            || !config.Assets.TryGetValue(prefab.AssetId, out var asset))
        {
            DropMainMenuTab();
            yield break;
        }
        // A tutorial highlights the tab at this point.
        if (TutorialManager.Instance.IsTutorialState("gacha_1_open")) yield break;
        if (_lastConfigUsed != ConfigManager.Rev)
        {
            DropMainMenuTab();
            _lastConfigUsed = ConfigManager.Rev;
            yield return MakeMainMenuTab(prefab, asset);
        }
        if (!_mainMenuTabView.IsAlive()) yield break;
        TabBar.ReparentMainMenuSubviewBadge(_mainMenuTabView);
        _mainMenuTabView.Setup(_mainMenuTabAssetLoader, prefab.TemplateIds);
    }

    protected override void OnDestroyed() => _mainMenuTabAssetLoader?.ReleaseAll();

    private IEnumerator MakeMainMenuTab(TemplatePrefab prefab, Asset asset)
    {
        var loader = _mainMenuTabAssetLoader = new($"main-menu-tab: {_lastConfigUsed}");
        loader.AddSync<ObjectTemplate>(asset);
        TemplateUtilities.PrefetchAssets(loader, prefab.TemplatePrefetch);
        yield return loader.WaitForLoad();
        // The configuration may have changed meanwhile.
        if (loader == _mainMenuTabAssetLoader) _mainMenuTabView = loader.GetSync<ObjectTemplate>(asset)?.Make(TabBar.Object).Need<TemplateAssetView>();
    }

    private void DropMainMenuTab()
    {
        TabBar.ReparentMainMenuSubviewBadge(null);
        _mainMenuTabView.Live()?.Object.Destroy();
        _mainMenuTabAssetLoader?.ReleaseAll();
        (_mainMenuTabView, _mainMenuTabAssetLoader, _lastConfigUsed) = (null, null, -1);
    }
}
