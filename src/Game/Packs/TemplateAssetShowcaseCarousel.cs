using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Presents showcases in any view from the configuration. The screen remembers which one was shown.</summary>
public sealed class TemplateAssetShowcaseCarousel : TemplateAssetElement
{
    private GachaDetailsShowcaseCarousel? _carousel;
    private List<Showcase> _showcases = [];

    [Set, TemplateSymbol(TemplateSymbolType.ShowcaseList)] public string ShowcaseIdList { get; set; } = "";

    /// <summary>The template of the carousel, such as "packs/showcase".</summary>
    [Set, TemplateSymbol(TemplateSymbolType.Prefab)] public string CarouselPrefabAssetId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        if (_carousel.IsAlive())
        {
            _carousel.Setup(_showcases, _carousel.ShowcaseIndex, null, assetLoader!);
            return;
        }
        var (showcases, prefab) = (view.Value(ShowcaseIdList), view.Value(CarouselPrefabAssetId));
        if (showcases == "" || prefab == "") return;
        _showcases = TemplateUtilities.StringToShowcaseList(showcases);
        _carousel = assetLoader.NeedAsset<ObjectTemplate>(prefab).Make(Object).Need<GachaDetailsShowcaseCarousel>();
        var index = SceneModel.CurrentSceneCookie(0, () => _carousel.ShowcaseIndex, TemplateUtilities.ShowcaseCarouselIndexCookieKey(_showcases));
        _carousel.Setup(_showcases, index, null, assetLoader!);
        _carousel.StartRoutine(_carousel.Drop());
    }
}
