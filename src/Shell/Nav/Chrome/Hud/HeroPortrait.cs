using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A small framed portrait of a hero, for bars and messages. Lists show a <see cref="HeroCard"/>.</summary>
public sealed class HeroPortrait : Component
{
    [Set] public required Image Window { get; init; }

    /// <summary>The same picture twice: clipped to the frame, and the part that extends over it.</summary>
    [Set] public required AsyncImage Bust { get; init; }

    [Set] public required AsyncImage Hat { get; init; }

    /// <summary>The backgrounds by affinity.</summary>
    [Set] public required List<Picture> Windows { get; init; }

    /// <param name="asset">Null for an empty frame.</param>
    public void Show(HeroAsset? asset)
    {
        foreach (var part in new[] { Bust, Hat }) part.Setup(asset?.BundleId, asset?.GetPortraitAssetPath());
        if (asset is null) return;
        AffinityID[] glasses = [AffinityID.Fire, AffinityID.Earth, AffinityID.Water, AffinityID.Light, AffinityID.Dark];
        var glass = Array.IndexOf(glasses, asset.AffinityId);
        if (glass >= 0) Window.Picture = Windows[glass];
    }
}
