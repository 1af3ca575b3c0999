using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Colours the glass beside it like the affinity of the hero who wears the skin.</summary>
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
