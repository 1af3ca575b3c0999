using Vantorial.Engine;

namespace QV;

/// <summary>A row of stars.</summary>
public sealed class HeroCardRarity : HeroCardElement
{
    /// <summary>Whether the row also contains places for the stars that the hero can still get.</summary>
    [Set] public bool ShowsPlaces { get; init; } = true;

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor)
    {
        var kind = hero?.ConfigHero;
        var (rarity, super, max) = (kind?.RarityId ?? 0, kind?.SuperRarity ?? 0, kind?.MaxRarityId ?? 0);
        for (var i = 0; i < Object.Children.Count; i++)
        {
            Object.Children[i].Active = i < (ShowsPlaces ? Math.Max(max, rarity) : rarity);
            Object.Children[i].GetBelow<HeroCardRarityStar>(inactiveToo: true)?.Setup(i < rarity, i < super, scrimColor);
        }
    }
}
