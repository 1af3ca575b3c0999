using System.Text.RegularExpressions;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>The machine sleeps while a screen is open, or its clock is set back.</summary>
public sealed partial class ClockJumpTests : ScreenTest
{
    [Theory]
    [InlineData("ActivityMap")]
    [InlineData("Store/prop_room")]
    [InlineData("GachaDetails/moth_ball")]
    public void An_open_screen_counts_down_like_one_that_is_opened_after_the_jump(string place)
    {
        foreach (var days in (double[])[4.1, -2.9])
        {
            SceneManager.Instance.PushScene(new MainMenuSceneModel());
            Settle();
            Open(NavigationUtil.Need(place));
            var before = Countdowns();
            var source = Game.Server.Clock.Source;
            if (days > 0) Game.Sleep(TimeSpan.FromDays(days));
            else Game.SetClock(() => source().AddDays(days));
            Driver.Pass(1);
            Settle();
            var open = Countdowns();

            SceneManager.Instance.PushScene(new MainMenuSceneModel());
            Settle();
            Open(NavigationUtil.Need(place));
            Assert.NotEmpty(open);
            Assert.NotEqual(before, open);
            Assert.Equal(Countdowns(), open);
        }
    }

    [Fact]
    public void The_navigation_bar_keeps_one_button_of_each_kind_when_the_clock_is_set_back()
    {
        Open(NavigationUtil.Need("Store/prop_room"));
        var bar = ChromeManager.Instance.Chrome.NavigationBar;
        Assert.Single(bar.RightContainer.Children);
        var source = Game.Server.Clock.Source;
        Game.SetClock(() => source().AddHours(-1));
        Driver.Pass(1);
        Settle();
        Assert.Same(bar, ChromeManager.Instance.Chrome.NavigationBar);
        Assert.Single(bar.RightContainer.Children);
    }

    /// <summary>Returns the days and hours of all countdowns on the screen.</summary>
    private static string Countdowns() => string.Join(" | ", SceneManager.Instance.SceneController!.SceneObject.GetAllBelow<Label>()
        .Where(static label => label.Object.ActiveInTree).Select(static label => Hours().Match(label.Text).Value).Where(static text => text != ""));

    [GeneratedRegex(@"(\d+d )?\d+h\b")]
    private static partial Regex Hours();
}
