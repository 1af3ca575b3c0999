using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Bars, backgrounds, scrims and spinner, and how they change from screen to screen.</summary>
public sealed partial class ChromeController : Component
{
    private const float TransitionDuration = 0.1f;

    // Among all pages: a leaving screen lies between the lifted two.
    private const int BackgroundOrder = -1, LiftedBackgroundOrder = 19, ChromeOrder = 20, LiftedChromeOrder = 40;

    private float _modalScrimAlpha, _popupScrimAlpha;

    [Set] public required Canvas BackgroundCanvas { get; init; }
    [Set] public required Canvas ChromeCanvas { get; init; }
    [Set] public required Image Background { get; init; }

    /// <summary>Darkens the screen while one gives way to another.</summary>
    [Set] public required Image TransitionCover { get; init; }

    [Set] public required Image ModalScrim { get; init; }
    [Set] public required Image PopupScrim { get; init; }
    [Set] public required WaitSpinner WaitSpinner { get; init; }

    protected override void OnCreated()
    {
        (_modalScrimAlpha, _popupScrimAlpha) = (ModalScrim.Color.A, PopupScrim.Color.A);
        foreach (var hidden in new[] { ModalScrim, PopupScrim, TransitionCover })
        {
            hidden.Color = hidden.Color.WithAlpha(0);
            hidden.Object.Active = false;
        }
        DropBackgroundCamera();
        ChromeManager.Instance.RegisterChromeController(this);
    }

    /// <summary>What a screen's content has to keep free.</summary>
    public Insets InsetForLayoutSettings(ChromeLayout layout, NavigationBarLayout navLayout) => SafeAreaUtil.GetInsets();

    public IEnumerator TransitionOutWithLayout(BackgroundLayout backLayout, ChromeLayout chromeLayout, string navContext)
    {
        if (TransitionCover.Object.Active) yield break;
        TransitionCover.Object.Active = true;
        yield return TransitionCover.FadeTo(1, TransitionDuration, unscaled: true);
    }

    public IEnumerator TransitionInWithLayout(BackgroundLayout backLayout, ChromeLayout chromeLayout, string navContext)
    {
        yield return TransitionCover.FadeTo(0, TransitionDuration, unscaled: true);
        TransitionCover.Object.Active = false;
    }

    /// <summary>For a screen that wants other surroundings while it is shown.</summary>
    public IEnumerator TransitionWithLayout(ChromeLayout layout) { yield break; }

    public IEnumerator AnimateModalScrim(bool animateIn) => AnimateScrim(ModalScrim, animateIn, _modalScrimAlpha);

    public IEnumerator AnimatePopupScrim(bool animateIn) => AnimateScrim(PopupScrim, animateIn, _popupScrimAlpha);

    public void OnModalScrimPressed() => ModalManager.Instance.ModalController?.OnScrimPressedCallback();

    public void OnPopupScrimPressed() => PopupManager.Instance.PopupController?.OnScrimPressedCallback();

    public void LiftBackgroundCamera() => (BackgroundCanvas.Order, ChromeCanvas.Order) = (LiftedBackgroundOrder, LiftedChromeOrder);

    public void DropBackgroundCamera() => (BackgroundCanvas.Order, ChromeCanvas.Order) = (BackgroundOrder, ChromeOrder);

    public void DismissToasts() { }

    public IEnumerator LoadBackgroundLayout(BackgroundLayout layout) { yield break; }

    private static IEnumerator AnimateScrim(Image scrim, bool animateIn, float alpha)
    {
        if (scrim.Object.Active == animateIn) yield break;
        scrim.Object.Active = true;
        yield return scrim.FadeTo(animateIn ? alpha : 0, TransitionDuration, unscaled: true);
        scrim.Object.Active = animateIn;
    }
}
