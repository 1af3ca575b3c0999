using QV.Config;

namespace QV;

/// <summary>A page of the carousel in the main menu.</summary>
public sealed class MainMenuBannerView : TemplateAssetView<MainMenuBanner>
{
    public override void Setup(MainMenuBanner? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        AnalyticsInfo = model?.MainMenuBannerId ?? "";
        base.Setup(model, loader, withTemplates);
    }
}
