using QV.Config;

namespace QV;

public sealed class TemplateAssetAsyncPlayerSkeletonAndAmbientFX : TemplateHeroArt
{
    protected override string? FindHeroAssetId(ITemplateSource view) => PlayerAvatar;

    protected override void Show(HeroAsset? hero)
    {
        ShowSkeleton(hero);
        ShowAmbientFX(hero);
    }
}
