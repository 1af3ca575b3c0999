using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>A picture of the configuration in the image beside it. It fades in if it had to be waited for.</summary>
public sealed class AsyncImage : AsyncAssetView<Picture>
{
    private const float FadeSeconds = 0.2f;
    private static readonly Color ClearWhite = Color.White.WithAlpha(0);

    private Image _image = null!;
    private Color? _startingColor;

    // Until then the image is as its scene made it.
    private bool _isInCharge;

    /// <summary>Colours anything that is drawn. A picture that is still on its way comes in that colour, and shows nothing before.</summary>
    public static void Recolor(Drawable drawable, Color color)
    {
        if (drawable is Image && drawable.Get<AsyncImage>() is { } view)
        {
            view.SetStartingColor(color);
            if (view._isInCharge) return;
        }
        DarkenButton.Recolor(drawable, color);
    }

    /// <summary>The colour of the picture once it is there; by default, what the image had.</summary>
    public void SetStartingColor(Color color)
    {
        _startingColor = color;
        if (HasAsked) ShowAgain();
    }

    protected override void FindTarget()
    {
        _image = Object.Need<Image>();
        _startingColor ??= DarkenButton.ColorOf(_image);
    }

    protected override void Show(Picture? asset)
    {
        _image.Picture = asset;
        // What can't be had leaves no white box.
        DarkenButton.Recolor(_image, asset is null ? ClearWhite : _startingColor!.Value);
    }

    protected override void ShowAgain()
    {
        if (!IsLoading && _image.Picture is not null) DarkenButton.Recolor(_image, _startingColor!.Value);
    }

    protected override void ShowWaiting() => Clear();

    protected override void Clear()
    {
        _isInCharge = true;
        _image.Picture = null;
        DarkenButton.Recolor(_image, ClearWhite);
    }

    protected override IEnumerator Appear()
    {
        if (_image.Picture is null) yield break;
        for (var progress = 0f; progress < 1; progress += Clock.Delta / FadeSeconds)
        {
            DarkenButton.Recolor(_image, Color.Lerp(ClearWhite, _startingColor!.Value, progress));
            yield return null;
        }
        DarkenButton.Recolor(_image, _startingColor!.Value);
    }
}
