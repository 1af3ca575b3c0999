/*
 * Loads the card art of a hero, or of the skin it wears, into the image beside it, tinted by both
 * the scrim and BaseColor.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The hero's picture for cards.</summary>
public sealed class HeroCardAvatar : HeroCardElement
{
    [Set] public Color BaseColor { get; set; } = Color.White;

    /// <summary>
    /// Only stores the colour, which reaches the image at the next Setup.
    /// </summary>
    public void SetColor(Color color) => BaseColor = color;

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor)
    {
        var image = Object.Need<AsyncImage>();
        image.SetStartingColor(scrimColor * BaseColor);
        // The hero's own id is the key when ShowSkin is off, no skin is worn or the skin isn't
        // configured.
        var asset = hero is null ? null : ConfigManager.Data.HeroAssets.GetValueOrDefault(SkinOf(hero)?.HeroAssetId ?? hero.ConfigHeroId);
        image.Setup(asset?.BundleId, asset?.GetCardAssetPath(), AssetType.HeroAvatar);
    }

    public override void Reset() => ResetAsset();
}
