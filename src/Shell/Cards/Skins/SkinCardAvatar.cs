using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The hero in the skin.</summary>
public sealed class SkinCardAvatar : SkinCardElement
{
    [Set] public Color BaseColor { get; set; } = Color.White;

    public void SetColor(Color color) => BaseColor = color;

    public override void Setup(Skin? skin, Component source, Color scrimColor)
    {
        var image = Object.Need<AsyncImage>();
        image.SetStartingColor(scrimColor * BaseColor);
        var asset = skin is null ? null : ConfigManager.Data.HeroAssets.GetValueOrDefault(skin.HeroAssetId);
        image.Setup(asset?.BundleId, asset?.GetCardAssetPath(), AssetType.HeroAvatar);
    }

    public override void Reset()
    {
        BaseColor = Color.White;
        ResetAsset();
    }
}
