using Vantorial.Engine;

namespace QV;

/// <summary>
/// The bar with the screen's title, alone or with a subtitle, or a choice of sections, between the back and the
/// filter button. Screens don't own it: they fill the one they are given, and changing the layout clears it.
/// </summary>
public sealed class NavigationBar : Component
{
    private const string kButtonNavbarBack = "navback", kButtonNavbarSort = "navsort";

    /// <summary>The width reserved for the decorations beside the sections.</summary>
    private const float DecorPadding = 28;

    private NavigationBarLayout _layout;
    private string _context = "", _oldName = "";
    private Picture? _backgroundSprite, _sideDecorationSprite;

    [Set] public required DarkenButton BackButton { get; init; }
    [Set] public required DarkenButton SortFilterButton { get; init; }
    [Set] public required ToggleImage ToggleSortIcon { get; init; }

    /// <summary>The parent of views that a screen adds.</summary>
    [Set] public required SceneObject LeftContainer { get; init; }
    [Set] public required SceneObject MiddleContainer { get; init; }
    [Set] public required SceneObject RightContainer { get; init; }

    [Set] public required Image LeftDecoration { get; init; }
    [Set] public required Image RightDecoration { get; init; }
    [Set] public required Image Background { get; init; }

    /// <summary>The edge that the player's bar otherwise has. Shown while there is none.</summary>
    [Set] public required SceneObject Valance { get; init; }

    [Set] public Picture? VipBackgroundSprite { get; init; }
    [Set] public Picture? VipSideDecorationSprite { get; init; }

    /// <summary>The title without a subtitle.</summary>
    [Set] public required Label TitleOnlyText { get; init; }

    /// <summary>The title with a subtitle.</summary>
    [Set] public required Label TitleText { get; init; }

    [Set] public required Label SubtitleText { get; init; }
    [Set] public required SegmentedBar SegmentedBar { get; init; }
    [Set] public required NavigationBarDisplayCurrencies CurrenciesLayout { get; init; }

    private SceneObject[] Containers => [LeftContainer, MiddleContainer, RightContainer];

    public NavigationBarLayout Layout { get => _layout; set => SetNavigationBarLayout(value); }

    /// <summary>The key of the screen that has filled it.</summary>
    public string Context { get => _context; set => SetNavigationBarContext(value); }

    public void SetNavigationBarLayout(NavigationBarLayout newLayout)
    {
        if (newLayout == _layout) return;
        _layout = newLayout;
        TitleOnlyText.Object.Active = newLayout is NavigationBarLayout.TitleOnly or NavigationBarLayout.VipTitleOnly;
        SubtitleText.Object.Active = newLayout is NavigationBarLayout.TitleAndSubtitle or NavigationBarLayout.VipTitleAndSubtitle;
        TitleText.Object.Active = SubtitleText.Object.Active || newLayout == NavigationBarLayout.TitleAndCurrencies;
        CurrenciesLayout.Clear();
        CurrenciesLayout.Object.Active = newLayout == NavigationBarLayout.TitleAndCurrencies;
        SegmentedBar.Object.Active = newLayout == NavigationBarLayout.SegmentedBar;
        if (newLayout == NavigationBarLayout.SegmentedBar) (SegmentedBar.ButtonCount, SegmentedBar.SelectedIndex) = (4, 0);
        if (newLayout != NavigationBarLayout.None) Dress(newLayout is NavigationBarLayout.VipTitleOnly or NavigationBarLayout.VipTitleAndSubtitle);
        Empty();
    }

    public void SetNavigationBarContext(string? newContext)
    {
        _context = newContext ?? "";
        Object.Name = _context == "" ? _oldName : _context;
    }

    /// <param name="backButtonAction">Null for no back button.</param>
    /// <param name="sortFilterButtonAction">Null for no filter button.</param>
    public void SetupNavigationItems(Action<object?>? backButtonAction, string? title, string? subtitle = null, Action<object?>? sortFilterButtonAction = null,
        bool isSortOn = false)
    {
        if (backButtonAction is not null)
        {
            BackButton.Object.Active = true;
            BackButton.Setup(backButtonAction, null, kButtonNavbarBack);
            // They only frame the title as a pair.
            LeftDecoration.Object.Active = RightDecoration.Object.Active = false;
        }
        if (sortFilterButtonAction is not null)
        {
            UpdateSortIcon(isSortOn);
            SortFilterButton.Object.Active = true;
            SortFilterButton.Setup(sortFilterButtonAction, null, kButtonNavbarSort);
            RightDecoration.Object.Active = false;
        }
        TitleOnlyText.Text = TitleText.Text = title ?? "";
        ShowSubtitle(subtitle ?? "");
    }

    /// <summary>Without a subtitle, the title is in the middle of the bar.</summary>
    public void ShowSubtitle(string text)
    {
        SubtitleText.Text = text;
        if (_layout is NavigationBarLayout.TitleAndSubtitle or NavigationBarLayout.VipTitleAndSubtitle)
            (TitleOnlyText.Object.Active, TitleText.Object.Active) = (text == "", text != "");
    }

    /// <summary>Shows the player's currencies below the title. Without any, only the title is shown.</summary>
    public void ShowCurrencies(List<string> currencyIds)
    {
        var any = currencyIds.Count > 0;
        (TitleOnlyText.Object.Active, TitleText.Object.Active, CurrenciesLayout.Object.Active) = (!any, any, any);
        if (any) CurrenciesLayout.LoadCurrencies(currencyIds);
        else CurrenciesLayout.Clear();
    }

    /// <summary>Removes what screens have added.</summary>
    public void RemoveViews()
    {
        foreach (var container in Containers) container.Transform.DestroyChildren();
    }

    public void UpdateSortIcon(bool isSortOn) => ToggleSortIcon.UpdateImage(isSortOn ? ToggleImage.State.On : ToggleImage.State.Off);

    protected override void OnCreated()
    {
        _oldName = Object.Name;
        (_backgroundSprite, _sideDecorationSprite) = (Background.Picture, LeftDecoration.Picture);
        // Forces a change of layout, which hides and clears everything.
        _layout = NavigationBarLayout.TitleOnly;
        Layout = NavigationBarLayout.None;
    }

    private void Dress(bool vip)
    {
        Background.Picture = vip ? VipBackgroundSprite : _backgroundSprite;
        LeftDecoration.Picture = RightDecoration.Picture = vip ? VipSideDecorationSprite : _sideDecorationSprite;
    }

    private void Empty()
    {
        LeftDecoration.Object.Active = RightDecoration.Object.Active = true;
        BackButton.Reset();
        SortFilterButton.Reset();
        BackButton.Object.Active = SortFilterButton.Object.Active = false;
        UpdateSortIcon(false);
        RemoveViews();
        foreach (var container in Containers) container.Active = true;
        foreach (var label in new[] { TitleOnlyText, TitleText, SubtitleText }) (label.Text, label.Align) = ("", LayoutAlign.Middle);
        SegmentedBar.ResetButtons();
        SegmentedBar.SidePadding = DecorPadding;
        Context = "";
    }

    /// <summary>Gives the full width to the sections.</summary>
    public void FillWithSections()
    {
        SegmentedBar.SidePadding = 0;
        LeftDecoration.Object.Active = RightDecoration.Object.Active = false;
    }
}
