using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the collected shards of a skin as the fill of the image beside it.</summary>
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
