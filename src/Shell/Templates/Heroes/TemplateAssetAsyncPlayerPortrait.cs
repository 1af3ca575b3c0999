using QV.Config;

namespace QV;

public sealed class TemplateAssetAsyncPlayerPortrait : TemplateHeroArt
{
    protected override string? FindHeroAssetId(ITemplateSource view) => PlayerAvatar;
    protected override void Show(HeroAsset? hero) => ShowPortrait(hero);
}
