using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the image beside it by the shards that the player has of a skin.</summary>
public sealed class SkinCardProgressBar : SkinCardElement
{
    public override void Setup(Skin? skin, Component source, Color scrimColor)
    {
        var image = Object.Need<Image>();
        DarkenButton.Recolor(image, scrimColor);
        image.FillAmount = skin is null ? 0 : SkinUtil.HasUnlockedSkin(skin.SkinId) || SkinUtil.IsCraftable(skin) ? 1
            : Math.Min(1, (float)SkinUtil.ShardsOf(skin) / Math.Max(1, skin.ShardCatalystAmount));
    }
}
