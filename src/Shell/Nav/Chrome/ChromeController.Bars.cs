using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>The positions of the bars and their animation between screens.</summary>
public sealed partial class ChromeController
{
    // In seconds. If both top bars move, each takes its share of the total.
    private const float HudOnlyAnimateDuration = 0.033f, NavOnlyAnimateDuration = 0.067f;

    private readonly List<Routine> _slides = [];
    private Routine? _tabSlide;

    /// <summary>The sliding container of both bars.</summary>
    [Set] public required LayoutRect NavigationRoot { get; init; }

    /// <summary>The visible bar.</summary>
    [Set] public required NavigationBar NavigationBar { get; set; }

    /// <summary>The spare bar, which the next screen fills while the other one is visible.</summary>
    [Set] public required NavigationBar InactiveNavigationBar { get; set; }

    [Set] public required LayoutRect TabBarRoot { get; init; }

    // Whether the bar is visible or sliding in.
    public bool HudBarVisible { get; private set; }
    public bool NavigationBarVisible { get; private set; }
    public bool TabBarActiveInHierarchy { get; private set; }

    public bool AnimatingHud { get; private set; }
    public bool AnimatingNavigationRoot { get; private set; }
    public bool AnimatingTabBar => _tabSlide is { Ended: false };

    private SafeAreaUtil.TopPositioningGuide Top => SafeAreaUtil.GetTopPositioning(GamerHudBar.Rect.Height, NavigationRoot.Height);
    private SafeAreaUtil.BottomPositioningGuide Bottom => SafeAreaUtil.GetBottomPositioning(TabBarRoot.Height);

    /// <summary>
    /// Returns the bar that a screen fills during its set-up. It becomes visible together with the screen.
    /// </summary>
    public NavigationBar NavigationBarForLayout(NavigationBarLayout layout, string? context)
    {
        if (layout == NavigationBar.Layout && (layout == NavigationBarLayout.None || context == NavigationBar.Context)) return NavigationBar;
        var spare = InactiveNavigationBar;
        // Clears what a screen left there that was never shown.
        if (spare.Context != (context ?? "")) spare.Layout = NavigationBarLayout.None;
        spare.Object.Active = true;
        spare.Layout = layout;
        spare.Context = context ?? "";
        return spare;
    }

    /// <summary>
    /// Call it before a screen fills its bar. A screen that is opened again, or that follows one of the same kind, gets a bar that is filled already.
    /// </summary>
    public void RemoveNavigationViews(string context)
    {
        foreach (var bar in new[] { NavigationBar, InactiveNavigationBar })
            if (bar.Context == context) bar.RemoveViews();
    }

    /// <summary>Returns the icon beside the player's amount of a currency, or null if no bar shows it.</summary>
    public AsyncImage? FindCounter(string currencyId) => GamerHudBar.FindCounter(currencyId) ?? NavigationBar.CurrenciesLayout.FindCounter(currencyId);

    /// <summary>
    /// The time of the clock until which the player's currencies don't rise on the bars, since their pictures are still
    /// flying there.
    /// </summary>
    public double CountersRiseAt { get; set; }

    /// <summary>Whether the bars have to show the former amount for now.</summary>
    internal static bool HoldsCounter(long shown, long now) =>
        now > shown && ChromeManager.Instance.Chrome.Live() is { } chrome && chrome.Clock.Time < chrome.CountersRiseAt;

    /// <summary>Shows the bar that was filled for that context.</summary>
    public void SetNavigationBarVisible(string context)
    {
        var isSpare = InactiveNavigationBar.Object.Active && InactiveNavigationBar.Context == context;
        if (!isSpare && NavigationBar.Context != context) return;
        if (isSpare) (NavigationBar, InactiveNavigationBar) = (InactiveNavigationBar, NavigationBar);
        NavigationBar.Object.Active = true;
        NavigationBar.Object.SiblingIndex = 1;
        InactiveNavigationBar.Layout = NavigationBarLayout.None;
        InactiveNavigationBar.Object.Active = false;
    }

    public void AnimateTabBarWithLayout(ChromeLayout layout)
    {
        TabBar.CleanUp();
        ShowTabBar(layout.HasFlag(ChromeLayout.TabButtonsBar), realTime: false);
    }

    /// <summary>The animation of one bar along the upper edge.</summary>
    private readonly record struct Slide(LayoutRect Bar, float From, float To, float Seconds, float After = 0, bool Hides = false);

    private void AnimateNavigationBarWithLayout(ChromeLayout layout)
    {
        AnimateSafeArea(layout);
        var (hadHud, hadNavigation) = (HudBarVisible, NavigationBarVisible);
        (HudBarVisible, NavigationBarVisible) = (layout.HasFlag(ChromeLayout.GamerHudBar), layout.HasFlag(ChromeLayout.NavigationBar));
        ShowValance();
        var (hud, nav, at) = (GamerHudBar.Rect, NavigationRoot, Top);
        const float hudTime = HudOnlyAnimateDuration, navTime = NavOnlyAnimateDuration, time = TransitionDuration;
        var navAt = HudBarVisible ? at.HudBottom : at.HudTop;
        Slide[] slides = (hadHud, HudBarVisible, hadNavigation, NavigationBarVisible) switch
        {
            (false, true, false, true) =>
            [
                new(nav, at.NavTopOut, at.HudTop, navTime),
                new(nav, at.HudTop, at.HudBottom, hudTime, After: navTime),
                new(hud, at.HudTopOut, at.HudTop, hudTime, After: navTime),
            ],
            (false, true, true, true) => [new(hud, at.HudTopOut, at.HudTop, time), new(nav, at.HudTop, at.HudBottom, time)],
            (false, true, false, false) => [new(hud, at.HudTopOut, at.HudTop, time)],
            (false, true, true, false) => [new(hud, at.HudTopOut, at.HudTop, hudTime), new(nav, at.HudBottom, at.NavTopOut, navTime, Hides: true)],
            (true, false, false, true) => [new(hud, at.HudTop, at.HudTopOut, hudTime, Hides: true), new(nav, at.NavTopOut, at.HudTop, navTime)],
            (true, false, true, true) => [new(hud, at.HudTop, at.HudTopOut, time, Hides: true), new(nav, at.HudBottom, at.HudTop, time)],
            (true, false, false, false) => [new(hud, at.HudTop, at.HudTopOut, time, Hides: true)],
            (true, false, true, false) =>
            [
                new(hud, at.HudTop, at.HudTopOut, hudTime, Hides: true),
                new(nav, at.HudBottom, at.HudTop, hudTime),
                new(nav, at.HudTop, at.NavTopOut, navTime, After: hudTime, Hides: true),
            ],
            (_, _, false, true) => [new(nav, at.NavTopOut, navAt, time)],
            (_, _, true, false) => [new(nav, navAt, at.NavTopOut, time, Hides: true)],
            _ => [],
        };
        if (slides.Length == 0) return;
        AnimatingHud = hadHud != HudBarVisible;
        AnimatingNavigationRoot = true;
        foreach (var slide in slides)
            _slides.Add(StartRoutine(slide.Bar.MoveFromParentEdge(Edge.Top, slide.From, slide.To, slide.Seconds, slide.After, !slide.Hides, realTime: true)));
        _slides.Add(StartRoutine(ClearFlagsAfter(slides.Max(slide => slide.After + slide.Seconds))));
    }

    private IEnumerator ClearFlagsAfter(float seconds)
    {
        yield return Wait.Real(seconds);
        AnimatingHud = AnimatingNavigationRoot = false;
    }

    private void ShowTabBar(bool shown, bool realTime)
    {
        if (shown == TabBarActiveInHierarchy) return;
        TabBarActiveInHierarchy = shown;
        var (from, to) = (Bottom.TabBottomOut, Bottom.TabBottom);
        if (!shown) (from, to) = (to, from);
        var easing = shown ? PennerEasingFunctionType.BackEaseOut : PennerEasingFunctionType.CubicEaseIn;
        _tabSlide?.Stop();
        _tabSlide = StartRoutine(TabBarRoot.MoveFromParentEdge(Edge.Bottom, from, to, TransitionDuration, 0, shown, easing, realTime));
    }

    /// <summary>Moves all bars to their final positions and stops their animations.</summary>
    private void PlaceBars()
    {
        foreach (var slide in _slides) slide.Stop();
        _slides.Clear();
        AnimatingHud = AnimatingNavigationRoot = false;
        ShowValance();
        Place(GamerHudBar.Rect, HudBarVisible, Top.HudTop, Top.HudTopOut);
        Place(NavigationRoot, NavigationBarVisible, HudBarVisible ? Top.HudBottom : Top.HudTop, Top.NavTopOut);
        if (!AnimatingTabBar) TabBarRoot.Object.Active = TabBarActiveInHierarchy;
    }

    /// <summary>The navigation bar has an upper edge only while it is the topmost one.</summary>
    private void ShowValance() => NavigationBar.Valance.Active = InactiveNavigationBar.Valance.Active = !HudBarVisible;

    private static void Place(LayoutRect bar, bool shown, float at, float beyond)
    {
        bar.SetInset(Edge.Top, shown ? at : beyond, bar.Height);
        bar.Object.Active = shown;
    }
}
