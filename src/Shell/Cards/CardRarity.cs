using Vantorial.Engine;

namespace QV;

/// <summary>A row of stars that shows as many as the item's rarity.</summary>
/// <param name="container">Its children are the stars, each with an image or a <see cref="CardRarityImageGroup"/>.</param>
/// <param name="emptySprite">The place of a star that the item can still get.</param>
internal sealed class CardRarity(SceneObject container, Picture? normalSprite = null, Picture? superSprite = null, Picture? emptySprite = null)
{
    /// <param name="superRarity">How many of the stars use the higher-grade picture.</param>
    /// <param name="maxRarityId">How many stars the item can get.</param>
    public void UpdateWithRarity(int rarityId, Color scrimColor, int superRarity = 0, int maxRarityId = 0)
    {
        UpdateWithRarityVisibleRange(rarityId, scrimColor, 0, int.MaxValue, superRarity);
        if (emptySprite is null) return;
        foreach (var place in container.Children.Take(maxRarityId).Skip(rarityId))
        {
            place.Active = true;
            place.Need<Image>().Picture = emptySprite;
            Recolor(place, scrimColor);
        }
    }

    /// <summary>Stars outside the range keep their space but are invisible.</summary>
    public void UpdateWithRarityVisibleRange(int rarityId, Color scrimColor, int minVisible, int maxVisible, int superRarity = 0)
    {
        for (var i = 0; i < container.Children.Count; i++)
        {
            var star = container.Children[i];
            star.Active = i < rarityId;
            if (!star.Active) continue;
            if ((i < superRarity ? superSprite ?? normalSprite : normalSprite) is { } picture && star.Get<Image>() is { } image) image.Picture = picture;
            Recolor(star, i >= minVisible && i < maxVisible ? scrimColor : Color.White.WithAlpha(0));
        }
    }

    private static void Recolor(SceneObject star, Color color)
    {
        if (star.Get<CardRarityImageGroup>() is { } group) group.Color = color;
        else if (star.Get<Image>() is { } image) DarkenButton.Recolor(image, color);
    }
}
