namespace QV;

/// <summary>What surrounds a screen.</summary>
[Flags]
public enum ChromeLayout
{
    None = 0,
    GamerHudBar = 1,
    NavigationBar = 2,
    TabButtonsBar = 4,
    StatusBarHidden = 8,
    StatusBarBackgroundHidden = 16,
}

/// <summary>What the navigation bar holds.</summary>
public enum NavigationBarLayout
{
    None = 0,
    TitleOnly = 1,
    TitleAndSubtitle = 2,
    TitleAndCurrencies = 3,
    SegmentedBar = 4,
    VipTitleOnly = 5,
    VipTitleAndSubtitle = 6,
}
