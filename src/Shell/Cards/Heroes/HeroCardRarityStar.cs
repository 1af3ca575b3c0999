using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>One star of a row. The image beside it shows the star's place.</summary>
public sealed class HeroCardRarityStar : Component
{
    [Set] public required Image StarImage { get; init; }
    [Set] public required Image SuperStarImage { get; init; }

    /// <summary>The picture of the place, by default that of the template. The overrides replace it.</summary>
    [Set] public Picture? DefaultTexture { get; set; }

    [Set] public List<HeroCardAffinityOverride> AffinityOverrides { get; init; } = [];
    [Set] public List<HeroCardRarityOverride> RarityOverrides { get; init; } = [];

    public void Setup(bool showStar, bool showSuperStar, int rarity, AffinityID affinity, Color scrimColor)
    {
        Object.Need<Image>().Picture = HeroCardOverride.Choose(RarityOverrides, AffinityOverrides, affinity, entry => entry.Fits(rarity)) ?? DefaultTexture;
        StarImage.Enabled = showStar && !showSuperStar;
        SuperStarImage.Enabled = showSuperStar;
        foreach (var image in (ReadOnlySpan<Image>)[Object.Need<Image>(), StarImage, SuperStarImage]) DarkenButton.Recolor(image, scrimColor);
    }

    protected override void OnCreated() => DefaultTexture ??= Object.Need<Image>().Picture;
}
