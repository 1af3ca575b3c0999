using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The transitions of the chrome. Parts that the next screen doesn't show are behind the cover and disappear
/// when it is opaque; parts that stay are in front of it. The cover is a curtain before screens without bars, such as battles.
/// </summary>
public sealed partial class ChromeController
{
    public IEnumerator TransitionOutWithLayout(BackgroundLayout backLayout, ChromeLayout chromeLayout, string navContext)
    {
        if (TransitionCover.Object.Active) yield break;
        PlaceBars();
        TabBar.CleanUp();
        const ChromeLayout bars = ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar | ChromeLayout.TabButtonsBar;
        TransitionCover.Picture = PictureOf((chromeLayout & bars) == 0 ? "Curtain" : "CircleDarkTile");
        TransitionCover.Object.Active = true;
        Sort(chromeLayout, navContext);
        if (!chromeLayout.HasFlag(ChromeLayout.TabButtonsBar)) ShowTabBar(false, realTime: true);
        AnimateSafeArea(chromeLayout);
        yield return TransitionCover.FadeTo(1, TransitionDuration, unscaled: true);
        if (!chromeLayout.HasFlag(ChromeLayout.GamerHudBar)) HudBarVisible = false;
        if (!chromeLayout.HasFlag(ChromeLayout.NavigationBar)) NavigationBarVisible = false;
        PlaceBars();
    }

    public IEnumerator TransitionInWithLayout(BackgroundLayout backLayout, ChromeLayout chromeLayout, string navContext)
    {
        Sort(chromeLayout, navContext);
        HudBarVisible = chromeLayout.HasFlag(ChromeLayout.GamerHudBar);
        NavigationBarVisible = chromeLayout.HasFlag(ChromeLayout.NavigationBar);
        if (NavigationBarVisible) SetNavigationBarVisible(navContext);
        // Clears the bar if the new screen hasn't filled it.
        if (!NavigationBarVisible || NavigationBar.Context != navContext) NavigationBar.Layout = NavigationBarLayout.None;
        PlaceBars();
        ShowTabBar(chromeLayout.HasFlag(ChromeLayout.TabButtonsBar), realTime: true);
        AnimateSafeArea(chromeLayout);
        yield return TransitionCover.FadeTo(0, TransitionDuration, unscaled: true);
        TransitionCover.Object.Active = false;
        while (AnimatingTabBar) yield return null;
    }

    /// <summary>Changes the chrome around the current screen while it is visible.</summary>
    public IEnumerator TransitionWithLayout(ChromeLayout layout)
    {
        PlaceBars();
        ShowTabBar(layout.HasFlag(ChromeLayout.TabButtonsBar), realTime: true);
        AnimateNavigationBarWithLayout(layout);
        while (AnimatingTabBar || AnimatingHud || AnimatingNavigationRoot) yield return null;
    }

    /// <summary>Sorts the bars from back to front. The player's bar is always above the navigation bar.</summary>
    private void Sort(ChromeLayout next, string navContext)
    {
        var hudChanges = HudBarVisible != next.HasFlag(ChromeLayout.GamerHudBar);
        var navigationStays = NavigationBarVisible && next.HasFlag(ChromeLayout.NavigationBar) && NavigationBar.Context == navContext;
        var (cover, navigation, hud) = (TransitionCover.Object, NavigationRoot.Object, GamerHudBar.Object);
        SceneObject[] order = hudChanges ? [navigation, hud, cover] : navigationStays ? [cover, navigation, hud] : [navigation, cover, hud];
        for (var i = 0; i < order.Length; i++) order[i].SiblingIndex = i;
    }
}
