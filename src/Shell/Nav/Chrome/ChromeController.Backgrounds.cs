using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>The backgrounds of the screens, with cross-fades between them.</summary>
public sealed partial class ChromeController
{
    private ImageCrossFade _imageCrossFade = null!;
    private BackgroundLayout _currentBackgroundLayout;

    /// <summary>The pictures by the names that screens use.</summary>
    [Set] public required List<BackgroundMapping> BackgroundMapping { get; init; }

    /// <summary>The visible background.</summary>
    [Set] public required Image BackgroundImage { get; set; }

    [Set] public required Image InactiveBackgroundImage { get; set; }
    [Set] public Material? GrayscaleMaterial { get; init; }

    public bool LoadingBackground { get; private set; }

    /// <summary>Ends when the new background is visible.</summary>
    public IEnumerator LoadBackgroundLayout(BackgroundLayout layout)
    {
        if (!BackgroundLayout.LayoutEquals(layout, _currentBackgroundLayout))
        {
            _currentBackgroundLayout = layout;
            // Runs on a routine of its own, since the caller's may be stopped midway.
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
        Show(BackgroundImage, layout);
        yield return LayerScenes.PreparePictures(World, BackgroundImage.Object);
        BackgroundImage.Object.Active = true;
        yield return _imageCrossFade.CrossFadeImages(BackgroundImage, leaving, TransitionDuration);
        leaving.Picture = null;
        leaving.Object.Active = false;
        LoadingBackground = false;
    }

    private Picture? PictureOf(string? background) => BackgroundMapping.Find(mapping => mapping.Name == background)?.Sprite;

    private void Show(Image image, BackgroundLayout layout)
    {
        var picture = PictureOf(layout.BackgroundImagePath);
        image.Picture = picture;
        image.KeepAspect = layout.PreserveAspect;
        // A picture as wide as the page doesn't need to be tiled.
        image.Mode = layout.TileImages && picture?.Size.X < Screen.CanvasWidth ? ImageMode.Tiled : ImageMode.Simple;
        image.Color = picture is not null ? Color.White : layout.IsSingleColor ? layout.Color : Color.Clear;
        image.Material = layout.Grayscale ? GrayscaleMaterial : null;
    }
}
