using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>What lies behind the screens, faded from one to the next.</summary>
public sealed partial class ChromeController
{
    private ImageCrossFade _imageCrossFade = null!;
    private BackgroundLayout _currentBackgroundLayout;

    /// <summary>Pictures by the names that screens know.</summary>
    [Set] public required List<BackgroundMapping> BackgroundMapping { get; init; }

    /// <summary>The one that shows.</summary>
    [Set] public required Image BackgroundImage { get; set; }

    [Set] public required Image InactiveBackgroundImage { get; set; }
    [Set] public Material? GrayscaleMaterial { get; init; }

    public bool LoadingBackground { get; private set; }

    /// <summary>Ends when it is there.</summary>
    public IEnumerator LoadBackgroundLayout(BackgroundLayout layout)
    {
        if (!BackgroundLayout.LayoutEquals(layout, _currentBackgroundLayout))
        {
            _currentBackgroundLayout = layout;
            // On a routine of its own: whoever asked may be stopped half-way.
            StartRoutine(AnimateBackgroundWithLayout(layout));
        }
        while (LoadingBackground) yield return null;
    }

    private IEnumerator AnimateBackgroundWithLayout(BackgroundLayout layout)
    {
        while (LoadingBackground) yield return null;
        LoadingBackground = true;
        var leaving = BackgroundImage;
        (BackgroundImage, InactiveBackgroundImage) = (InactiveBackgroundImage, leaving);
        BackgroundImage.Object.SiblingIndex = 0;
        BackgroundImage.Object.Active = true;
        Show(BackgroundImage, layout);
        yield return _imageCrossFade.CrossFadeImages(BackgroundImage, leaving, TransitionDuration);
        leaving.Picture = null;
        leaving.Object.Active = false;
        LoadingBackground = false;
    }

    private void Show(Image image, BackgroundLayout layout)
    {
        var picture = BackgroundMapping.Find(mapping => mapping.Name == layout.BackgroundImagePath)?.Sprite;
        image.Picture = picture;
        image.KeepAspect = layout.PreserveAspect;
        // A picture as wide as the page needs no second one beside it.
        image.Mode = layout.TileImages && picture?.Size.X < Screen.CanvasWidth ? ImageMode.Tiled : ImageMode.Simple;
        image.Color = picture is not null ? Color.White : layout.IsSingleColor ? layout.Color : Color.Clear;
        image.Material = layout.Grayscale ? GrayscaleMaterial : null;
    }
}
