using Vantorial.Engine;

namespace QV.Tests;

public sealed class NavigationBarTests : ChromeTest
{
    [Theory]
    [InlineData(4, 1, "..|.")]
    [InlineData(4, -1, "|||.")]
    [InlineData(2, 0, "..")]
    public void Dividers_are_only_shown_between_unselected_sections(int count, int selected, string dividers)
    {
        var bar = Chrome.NavigationBarForLayout(NavigationBarLayout.SegmentedBar, "test").SegmentedBar;
        (bar.ButtonCount, bar.SelectedIndex) = (6, 3);
        bar.SetButtonBadge(1, true, 12);
        bar.SetButtonBadge(9, true, 12);
        (bar.ButtonCount, bar.SelectedIndex) = (count, selected);
        Assert.Equal(dividers, string.Concat(bar.Buttons.Select(button => button.DividerRight.Object.Active ? '|' : '.')));
        Assert.Equal(selected < 0 ? [] : [selected],
            bar.Buttons.Index().Where(button => button.Item.SelectedImage.Object.Active).Select(button => button.Index));
        Assert.DoesNotContain(bar.Buttons, button => button.Badged);
        Assert.Equal(6, bar.ButtonLayoutGroup.Object.Children.Count);
    }

    [Fact]
    public void Numbers_on_sections_have_separators()
    {
        var bar = Chrome.NavigationBarForLayout(NavigationBarLayout.SegmentedBar, "test").SegmentedBar;
        bar.ButtonCount = 2;
        bar.SetButtonBadge(1, true, 1500);
        Assert.Equal("1,500", bar.Buttons[1].BadgeText.Text);
    }

    [Fact]
    public void Reordering_currencies_reuses_their_displays()
    {
        Screens.PushScene(new SamplePlaceModel(Scene.__DEPRECATED__PvpTower, "shop"));
        Settle();
        var bar = Chrome.NavigationBarForLayout(NavigationBarLayout.TitleAndCurrencies, "shop").CurrenciesLayout;
        bar.LoadCurrencies(["gold", "gem", "unknown"]);
        Frames();
        Assert.Equal("48.2k 365", Shown());
        var views = bar.InfoList.Select(info => info.View).ToHashSet();
        bar.LoadCurrencies(["gem", "gold"]);
        Frames();
        Assert.Equal("365 48.2k", Shown());
        bar.LoadCurrencies(["stamina"]);
        Frames();
        Assert.Equal("38/60", Shown());
        Assert.True(views.SetEquals(bar.InfoList.Select(info => info.View)));

        string Shown() => string.Join(' ', bar.Object.GetAllBelow<Label>().Where(static label => label.Color.A > 0).Select(static label => label.Text));
    }

    [Fact]
    public void Only_a_different_layout_clears_the_navigation_bar()
    {
        var bar = Chrome.NavigationBarForLayout(NavigationBarLayout.TitleAndSubtitle, "shop");
        bar.SetupNavigationItems(_ => { }, "Shop", "Open", _ => { }, isSortOn: true);
        new SceneObject("own", bar.LeftContainer);
        bar.Layout = NavigationBarLayout.TitleAndSubtitle;
        Assert.True(bar.BackButton.Object.Active && bar.SortFilterButton.Object.Active && bar.SubtitleText.Text == "Open");
        bar.Layout = NavigationBarLayout.VipTitleOnly;
        Frames();
        Assert.False(bar.BackButton.Object.Active || bar.SortFilterButton.Object.Active);
        Assert.True(bar.LeftDecoration.Object.Active && bar.RightDecoration.Object.Active);
        Assert.Equal(("", "", 0), (bar.TitleOnlyText.Text, bar.Context, bar.LeftContainer.Children.Count));
        Assert.Equal(bar.VipBackgroundSprite, bar.Background.Picture);
    }
}
