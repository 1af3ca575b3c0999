using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Fades out one image in front of another.</summary>
public sealed class ImageCrossFade : Component
{
    /// <param name="imageIn">Already visible behind the other image.</param>
    /// <param name="duration">In seconds.</param>
    public IEnumerator CrossFadeImages(Image imageIn, Image imageOut, float duration)
    {
        if (duration <= 0) imageOut.Color = imageOut.Color.WithAlpha(0);
        else yield return imageOut.FadeTo(0, duration, unscaled: true);
    }
}
