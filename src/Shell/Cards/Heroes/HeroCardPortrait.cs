using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The hero's face.</summary>
public sealed class HeroCardPortrait : HeroCardElement
{
    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor)
    {
        if (SkinOf(hero) is { } skin)
        {
            var image = Object.Need<AsyncImage>();
            image.SetStartingColor(scrimColor);
            var asset = ConfigManager.Data.HeroAssets.GetValueOrDefault(skin.HeroAssetId);
            image.Setup(asset?.BundleId, asset?.GetPortraitAssetPath(), AssetType.HeroPortrait);
        }
        else ShowAsset(hero?.ConfigHero.PortraitAsset, scrimColor);
    }

    public override void Reset() => ResetAsset();
}
