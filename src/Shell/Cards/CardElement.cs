using Vantorial.Engine;

namespace QV;

/// <summary>Draws one aspect of a card.</summary>
public abstract class CardElement : Component
{
    private Color? _baseColor;

    /// <summary>Releases loaded assets when the card returns to its pool.</summary>
    public virtual void Reset() { }

    /// <summary>Shows a picture of the configuration in the image beside the element.</summary>
    protected void ShowAsset(Config.Asset? asset, Color color)
    {
        var image = Object.GetOrAdd<AsyncImage>();
        image.SetStartingColor(color);
        image.Setup(asset);
    }

    protected void ShowPicture(Picture? picture, Color color)
    {
        var image = Object.Need<Image>();
        image.Picture = picture;
        image.Enabled = picture is not null;
        DarkenButton.Recolor(image, color);
    }

    /// <summary>Multiplies the colour that the image beside the element has in its template. Does nothing without an image.</summary>
    protected void TintImage(Color scrimColor)
    {
        if (Object.Get<Image>() is { } image) DarkenButton.Recolor(image, (_baseColor ??= DarkenButton.ColorOf(image)) * scrimColor);
    }

    protected void ResetAsset() => Object.GetOrAdd<AsyncImage>().Reset();
}
