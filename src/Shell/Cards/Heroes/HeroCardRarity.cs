using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A row of stars.</summary>
public sealed class HeroCardRarity : HeroCardElement
{
    /// <summary>Whether the row also contains places for the stars that the hero can still get.</summary>
    [Set] public bool ShowsPlaces { get; init; } = true;

    /// <summary>A child that is no star, and is left as it is.</summary>
    [Set] public SceneObject? Spacer { get; init; }

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor)
    {
        var kind = hero?.ConfigHero;
        var (rarity, super, max) = (kind?.RarityId ?? 0, kind?.SuperRarity ?? 0, kind?.MaxRarityId ?? 0);
        var i = 0;
        foreach (var place in Object.Children)
        {
            if (place == Spacer) continue;
            place.Active = i < (ShowsPlaces ? Math.Max(max, rarity) : rarity);
            foreach (var star in place.GetAllBelow<HeroCardRarityStar>(inactiveToo: true))
                star.Setup(i < rarity, i < super, rarity, kind?.AffinityId ?? AffinityID.Clear, scrimColor);
            i++;
        }
    }
}
