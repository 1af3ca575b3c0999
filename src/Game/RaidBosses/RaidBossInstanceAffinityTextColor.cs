using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Gives the label beside it the colour of the boss's element.</summary>
public sealed class RaidBossInstanceAffinityTextColor : TemplateAssetElement<RaidBoss>
{
    public override void Setup(RaidBoss? model, AssetLoader? loader, ITemplateSource view) =>
        Object.Need<Label>().Color = model?.ConfigRaidBoss?.SkinnedHeroAsset?.AffinityId.GetTextColor() ?? Color.White;
}
