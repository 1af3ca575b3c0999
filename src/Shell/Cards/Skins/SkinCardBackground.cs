using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Tints the image beside it with the colour of the affinity of the skin's hero.</summary>
public sealed class SkinCardBackground : SkinCardElement
{
    [Set] public required List<AffinityID> Affinities { get; init; }
    [Set] public required List<Picture> Sprites { get; init; }

    public override void Setup(Skin? skin, Component source, Color scrimColor)
    {
        var affinity = skin is null ? AffinityID.Any : ConfigManager.Data.HeroAssets.GetValueOrDefault(skin.HeroAssetId)?.AffinityId ?? AffinityID.Any;
        ShowPicture(Sprites[Math.Max(0, Affinities.IndexOf(affinity))], scrimColor);
    }
}
