using Vantorial.Engine;

namespace QV;

/// <summary>Makes one star of all images on its object and below, such as a star with an outline.</summary>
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
