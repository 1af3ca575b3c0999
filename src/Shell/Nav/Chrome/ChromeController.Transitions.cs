using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// From screen to screen: what the next screen drops lies behind the darkening cover and is gone when that is opaque; what
/// it keeps stays before the cover all the time.
/// </summary>
public sealed partial class ChromeController
{
    public IEnumerator TransitionOutWithLayout(BackgroundLayout backLayout, ChromeLayout chromeLayout, string navContext)
    {
        if (TransitionCover.Object.Active) yield break;
        PlaceBars();
        TabBar.CleanUp();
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
        // Nobody has filled it for this screen.
        if (!NavigationBarVisible || NavigationBar.Context != navContext) NavigationBar.Layout = NavigationBarLayout.None;
        PlaceBars();
        ShowTabBar(chromeLayout.HasFlag(ChromeLayout.TabButtonsBar), realTime: true);
        AnimateSafeArea(chromeLayout);
        yield return TransitionCover.FadeTo(0, TransitionDuration, unscaled: true);
        TransitionCover.Object.Active = false;
        while (AnimatingTabBar) yield return null;
    }

    /// <summary>For a screen that wants other surroundings while it is shown.</summary>
    public IEnumerator TransitionWithLayout(ChromeLayout layout)
    {
        PlaceBars();
        ShowTabBar(layout.HasFlag(ChromeLayout.TabButtonsBar), realTime: true);
        AnimateNavigationBarWithLayout(layout);
        while (AnimatingTabBar || AnimatingHud || AnimatingNavigationRoot) yield return null;
    }

    /// <summary>From the back to the front. The player's bar always hangs over the other one.</summary>
    private void Sort(ChromeLayout next, string navContext)
    {
        var hudChanges = HudBarVisible != next.HasFlag(ChromeLayout.GamerHudBar);
        var navigationStays = NavigationBarVisible && next.HasFlag(ChromeLayout.NavigationBar) && NavigationBar.Context == navContext;
        var (cover, navigation, hud) = (TransitionCover.Object, NavigationRoot.Object, GamerHudBar.Object);
        SceneObject[] order = hudChanges ? [navigation, hud, cover] : navigationStays ? [cover, navigation, hud] : [navigation, cover, hud];
        for (var i = 0; i < order.Length; i++) order[i].SiblingIndex = i;
    }
}
