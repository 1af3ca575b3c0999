using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a configured picture in the image beside it. Fades it in if it had to be loaded.</summary>
public sealed class AsyncImage : AsyncAssetView<Picture>
{
    private const float FadeSeconds = 0.2f;
    private static readonly Color ClearWhite = Color.White.WithAlpha(0);

    private Image _image = null!;
    private Color? _startingColor;

    // Until the first request, the image is unchanged.
    private bool _isManaged;

    /// <summary>
    /// Sets the colour of a drawable. A picture that is still loading stays invisible and appears in that colour.
    /// </summary>
    public static void Recolor(Drawable drawable, Color color)
    {
        if (drawable is Image && drawable.Get<AsyncImage>() is { } view)
        {
            view.SetStartingColor(color);
            if (view._isManaged) return;
        }
        DarkenButton.Recolor(drawable, color);
    }

    /// <summary>Sets the colour of the loaded picture. By default, that of the image.</summary>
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
        // Failed pictures are transparent instead of white.
        DarkenButton.Recolor(_image, asset is null ? ClearWhite : _startingColor!.Value);
    }

    protected override void ShowAgain()
    {
        if (!IsLoading && _image.Picture is not null) DarkenButton.Recolor(_image, _startingColor!.Value);
    }

    protected override void ShowWaiting() => Clear();

    protected override void Clear()
    {
        _isManaged = true;
        _image.Picture = null;
        DarkenButton.Recolor(_image, ClearWhite);
    }

    protected override IEnumerator Appear()
    {
        if (_image.Picture is null) yield break;
        DarkenButton.Recolor(_image, ClearWhite);
        yield return World.Service<PicturePreparation>().Copy([World.Renderer.UseOf(_image)]);
        for (var progress = 0f; progress < 1; progress += Clock.Delta / FadeSeconds)
        {
            DarkenButton.Recolor(_image, Color.Lerp(ClearWhite, _startingColor!.Value, progress));
            yield return null;
        }
        DarkenButton.Recolor(_image, _startingColor!.Value);
    }
}
