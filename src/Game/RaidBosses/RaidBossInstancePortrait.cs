using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Shows the face of a raid boss in the portrait beside it.</summary>
public sealed class RaidBossInstancePortrait : TemplateAssetElement<RaidBoss>
{
    public override void Setup(RaidBoss? model, AssetLoader? loader, ITemplateSource view) =>
        Object.Need<AsyncImage>().Setup(model?.ConfigRaidBoss?.SkinnedHeroAsset?.BundleId, model?.ConfigRaidBoss?.SkinnedHeroAsset?.GetPortraitAssetPath());
}
