using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The persistent interface around the screens: the player's bar and the navigation bar at the top, the tabs at the
/// bottom, backgrounds, scrims and the spinner. Each screen declares which parts it needs; this class handles the
/// transitions.
/// </summary>
public sealed partial class ChromeController : Component
{
    private const float TransitionDuration = 0.1f;
    private const float SafeAreaAnimateDuration = 0.2f;

    // Drawing orders among all pages: a closing screen is between the two lifted layers.
    private const int BackgroundOrder = -1, LiftedBackgroundOrder = 19, ChromeOrder = 20, LiftedChromeOrder = 40;

    private float _modalScrimAlpha, _popupScrimAlpha;

    [Set] public required Canvas BackgroundCanvas { get; init; }
    [Set] public required Canvas ChromeCanvas { get; init; }

    /// <summary>The layer above modals: the scrim of popups, toasts and the spinner.</summary>
    [Set] public required Canvas ForegroundCanvas { get; init; }

    [Set] public required GamerHudBar GamerHudBar { get; init; }
    [Set] public required TabBar TabBar { get; init; }

    /// <summary>The cover that darkens the screen during a transition.</summary>
    [Set] public required Image TransitionCover { get; init; }

    [Set] public required Image ModalScrim { get; init; }
    [Set] public required Image PopupScrim { get; init; }
    [Set] public required WaitSpinner WaitSpinner { get; init; }

    /// <summary>The background of the unsafe area at the top.</summary>
    [Set] public required Group StatusBarBackground { get; init; }

    [Set] public required ChromeCardManager Cards { get; init; }

    /// <summary>The parent of inactive objects that screens may need again.</summary>
    [Set] public required LayoutRect ObjectPoolRoot { get; init; }

    /// <summary>Returns the insets that a screen's content has to respect.</summary>
    public Insets InsetForLayoutSettings(ChromeLayout layout, NavigationBarLayout navLayout)
    {
        var (top, bottom) = (0f, 0f);
        if (layout.HasFlag(ChromeLayout.GamerHudBar)) top += MathF.Floor(GamerHudBar.Rect.Height);
        if (layout.HasFlag(ChromeLayout.NavigationBar)) top += NavigationRoot.Height;
        if (layout.HasFlag(ChromeLayout.TabButtonsBar)) bottom += SafeAreaUtil.kTabBarContentHeight;
        var covered = SafeAreaUtil.GetInsets();
        return new(0, top + covered.Top, bottom + covered.Bottom, 0);
    }

    public IEnumerator AnimateModalScrim(bool animateIn) => AnimateScrim(ModalScrim, animateIn, _modalScrimAlpha);

    public IEnumerator AnimatePopupScrim(bool animateIn) => AnimateScrim(PopupScrim, animateIn, _popupScrimAlpha);

    /// <summary>Moves the player's bar above the scrim of modals, for one that needs its numbers, or back. Above the scrim, it takes no taps.</summary>
    public void PlaceHudBar(bool aboveScrim)
    {
        var bar = GamerHudBar.Object;
        if (bar.SiblingIndex > ModalScrim.Object.SiblingIndex == aboveScrim) return;
        bar.SiblingIndex = ModalScrim.Object.SiblingIndex;
        bar.GetOrAdd<Group>().BlocksTouches = !aboveScrim;
    }

    public void OnModalScrimPressed()
    {
        if (!IsForPreviousScreen(ModalScrim)) ModalManager.Instance.ReadyController?.OnScrimPressedCallback();
    }

    public void OnPopupScrimPressed()
    {
        if (!IsForPreviousScreen(PopupScrim)) PopupManager.Instance.ReadyController?.OnScrimPressedCallback();
    }

    /// <summary>Moves the layers above the next screen while a screen closes.</summary>
    public void LiftBackgroundCamera() => (BackgroundCanvas.Order, ChromeCanvas.Order) = (LiftedBackgroundOrder, LiftedChromeOrder);

    public void DropBackgroundCamera() => (BackgroundCanvas.Order, ChromeCanvas.Order) = (BackgroundOrder, ChromeOrder);

    protected override void OnCreated()
    {
        (_modalScrimAlpha, _popupScrimAlpha) = (ModalScrim.Color.A, PopupScrim.Color.A);
        foreach (var hidden in new[] { ModalScrim, PopupScrim, TransitionCover })
        {
            hidden.Color = hidden.Color.WithAlpha(0);
            hidden.Object.Active = false;
        }
        StatusBarBackground.Opacity = 0;
        StatusBarBackground.Object.Rect.SetInset(Edge.Top, 0, SafeAreaUtil.GetInsets().Top);
        _imageCrossFade = Object.Add<ImageCrossFade>();
        PlaceBars();
        Cards.SetupCards();
        DropBackgroundCamera();
        ChromeManager.Instance.RegisterChromeController(this);
    }

    /// <summary>Returns whether a click beside a modal or popup is the second half of the double click that opened it.</summary>
    private bool IsForPreviousScreen(Image scrim) => World.Service<DoubleClicks>().IsForPreviousScreen(scrim.Object.Name, World.Pointer.Position);

    private static IEnumerator AnimateScrim(Image scrim, bool animateIn, float alpha)
    {
        // The last call wins.
        scrim.CancelTweens();
        if (animateIn)
        {
            scrim.Object.Active = true;
            // What the player types is no longer for the text field behind it.
            scrim.World.Keyboard.Focus(null);
        }
        if (!scrim.Object.Active) yield break;
        yield return scrim.FadeTo(animateIn ? alpha : 0, TransitionDuration, then: () => scrim.Object.Active = animateIn, unscaled: true);
    }

    private void AnimateSafeArea(ChromeLayout layout) =>
        StatusBarBackground.FadeTo(layout.HasFlag(ChromeLayout.StatusBarBackgroundHidden) ? 0 : 1, SafeAreaAnimateDuration);
}
