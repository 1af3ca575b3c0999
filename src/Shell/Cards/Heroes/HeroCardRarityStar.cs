using Vantorial.Engine;

namespace QV;

/// <summary>One star of a row. Without this component, the image beside it shows the star's place.</summary>
public sealed class HeroCardRarityStar : Component
{
    [Set] public required Image StarImage { get; init; }
    [Set] public required Image SuperStarImage { get; init; }

    public void Setup(bool showStar, bool showSuperStar, Color scrimColor)
    {
        StarImage.Enabled = showStar && !showSuperStar;
        SuperStarImage.Enabled = showSuperStar;
        foreach (var image in (ReadOnlySpan<Image>)[Object.Need<Image>(), StarImage, SuperStarImage]) DarkenButton.Recolor(image, scrimColor);
    }
}
