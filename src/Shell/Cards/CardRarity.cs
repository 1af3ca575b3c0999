using Vantorial.Engine;

namespace QV;

/// <summary>A row of stars that shows as many as the item's rarity.</summary>
/// <param name="container">Its children are the stars, each with an image of its own.</param>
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
            DarkenButton.Recolor(place.Need<Image>(), scrimColor);
        }
    }

    /// <summary>Stars outside the range keep their space but are invisible.</summary>
    public void UpdateWithRarityVisibleRange(int rarityId, Color scrimColor, int minVisible, int maxVisible, int superRarity = 0)
    {
        for (var i = 0; i < container.Children.Count; i++)
        {
            var star = container.Children[i];
            star.Active = i < rarityId;
            if (!star.Active || star.Get<Image>() is not { } image) continue;
            if ((i < superRarity ? superSprite ?? normalSprite : normalSprite) is { } picture) image.Picture = picture;
            DarkenButton.Recolor(image, i >= minVisible && i < maxVisible ? scrimColor : Color.White.WithAlpha(0));
        }
    }
}
