namespace QV;

/// <summary>The contents of the navigation bar.</summary>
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
