using Vantorial.Engine;

namespace QV;

/// <summary>Tints all images on its object and below as a single star, such as one with an outline.</summary>
public sealed class CardRarityImageGroup : Component
{
    private List<Image> _images = [];

    public Color Color
    {
        set
        {
            foreach (var image in _images) DarkenButton.Recolor(image, value);
        }
    }

    protected override void OnCreated() => _images = Object.GetAllBelow<Image>(inactiveToo: true);
}
