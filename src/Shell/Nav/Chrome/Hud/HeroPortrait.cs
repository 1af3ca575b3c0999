using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A hero who looks out of a window of his own glass, hat and hair before its frame.</summary>
public sealed class HeroPortrait : Component
{
    [Set] public required Image Window { get; init; }

    /// <summary>The same picture twice: what the window holds, and what steps out of it.</summary>
    [Set] public required AsyncImage Bust { get; init; }

    [Set] public required AsyncImage Hat { get; init; }

    /// <summary>Of heroes whose affinity has a glass.</summary>
    [Set] public required List<Picture> Windows { get; init; }

    /// <summary>Where it has one: the sign of the affinity.</summary>
    [Set] public Image? Sign { get; init; }

    // Where the window has a frame, it is that of the hero's rarity; the first ones are those of rarity 1.
    [Set] public Image? Frame { get; init; }
    [Set] public Image? Front { get; init; }
    [Set] public List<Picture> Frames { get; init; } = [];
    [Set] public List<Picture> Fronts { get; init; } = [];

    public void Show(Profile.Hero hero, bool showSkin)
    {
        var rarity = Math.Clamp(hero.ConfigHero.RarityId, 1, Math.Max(1, Frames.Count)) - 1;
        if (Frame.IsAlive()) Frame.Picture = Frames[rarity];
        if (Front.IsAlive()) Front.Picture = Fronts[rarity];
        Show(showSkin && hero.HasSkin ? ConfigManager.Data.Skins[hero.Skin!].HeroAssetId : hero.ConfigHeroId);
    }

    /// <summary>Colours the hero and the window.</summary>
    public void Tint(Color color)
    {
        foreach (var part in (Component?[])[Window, Bust, Hat, Frame, Front])
            if (part?.Get<Image>() is { } image) AsyncImage.Recolor(image, color);
    }

    /// <param name="configHeroId">Null for nobody.</param>
    public void Show(string? configHeroId)
    {
        var asset = configHeroId is null ? null : ConfigManager.Data.HeroAssets.GetValueOrDefault(configHeroId);
        foreach (var part in new[] { Bust, Hat }) part.Setup(asset?.BundleId, asset?.GetPortraitAssetPath());
        if (asset is null) return;
        AffinityID[] glasses = [AffinityID.Fire, AffinityID.Earth, AffinityID.Water, AffinityID.Light, AffinityID.Dark];
        var glass = Array.IndexOf(glasses, asset.AffinityId);
        if (glass >= 0) Window.Picture = Windows[glass];
        if (Sign.IsAlive()) Sign.Picture = World.Service<Assets>().Get<Picture>(ConfigManager.Data.Affinities[asset.AffinityId].IconAsset!.GetAssetPath());
    }
}
