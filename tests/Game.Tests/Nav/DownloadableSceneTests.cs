using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class DownloadableSceneTests : ScreenTest
{
    [Theory]
    [InlineData("", "", "", NavigationBarLayout.None)]
    [InlineData("Title", "", "", NavigationBarLayout.TitleOnly)]
    [InlineData("Title", "and more", "", NavigationBarLayout.TitleAndSubtitle)]
    [InlineData("Title", "and more", "gems", NavigationBarLayout.TitleAndCurrencies)]
    public void The_navigation_bar_follows_from_title_and_currency(string title, string subtitle, string currency, NavigationBarLayout layout)
    {
        Screen("room", title, subtitle, currency);
        var model = new DownloadableSceneModel("room");
        Assert.Equal((layout, ChromeLayout.NavigationBar | ChromeLayout.TabButtonsBar), (model.NavigationBarLayout, model.ChromeLayout));
    }

    [Fact]
    public void A_long_screen_is_found_again_where_it_was_left()
    {
        World.Screen.Height = World.Screen.Width;
        Screen("programme", "Programme");
        var model = new DownloadableSceneModel("programme");
        Open(model);
        var list = SceneManager.Instance.SceneController!.SceneObject.NeedBelow<QKScrollRect>();
        Assert.True(list.Content.Height > list.Rect.Height);
        list.VerticalNormalizedPosition = 0.25f;
        Open(new ActivityMapModel());
        SceneManager.Instance.PopScene();
        Settle();
        Driver.Pass(0.2);
        Assert.Equal(0.25f, SceneManager.Instance.SceneController!.SceneObject.NeedBelow<QKScrollRect>().VerticalNormalizedPosition, 0.01f);
    }

    [Fact]
    public void A_screen_that_a_new_configuration_has_dropped_stays_until_it_is_left_and_is_not_found_again()
    {
        Open(new MainMenuSceneModel());
        Screen("fair", "The fair");
        Open(new DownloadableSceneModel("fair"));
        Data.DownloadableScenes.Remove("fair");
        Data.Version++;
        SceneManager.Instance.RefreshCurrentScene();
        Settle();
        Assert.Contains("Lantern Meadow", Texts());
        Open(new ActivityMapModel());
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void An_open_screen_follows_a_new_release()
    {
        Screen("room", "A room");
        Open(new DownloadableSceneModel("room"));
        Screen("room", "A larger room");
        ConfigManager.Instance.Use(Data);
        Settle();
        Assert.True(Shows("A larger room"));
    }

    /// <summary>The answer to a claim may bring the release, and refreshes the screen at once.</summary>
    [Fact]
    public void An_open_screen_follows_a_new_release_although_it_is_refreshed_while_that_loads()
    {
        Screen("room", "A room");
        Open(new DownloadableSceneModel("room"));
        Assert.Contains("Lantern Meadow", Texts());
        Data.DownloadableScenes["room"].AssetId = "templates/home/notice";
        ConfigManager.Instance.Use(Data);
        SceneManager.Instance.RefreshCurrentScene();
        Settle();
        Assert.DoesNotContain("Lantern Meadow", Texts());
    }

    [Fact]
    public void A_button_names_its_screen_by_a_word_of_its_view_and_leads_nowhere_when_that_is_gone()
    {
        Screen("room", "A room");
        var button = new SceneObject("button", World.AddScene("page").Root,
            layout: true).Add(new DownloadableSceneNavigationButton { DownloadableSceneId = "{target}" });
        foreach (var target in new[] { "elsewhere", "room" })
        {
            button.Setup(null, new Words(target), button);
            button.OnButtonPressed(null);
        }
        Settle();
        Assert.Equal("room", SceneManager.Instance.CurrentSceneModel.AnalyticsDetails);
        Assert.Single(Game.Log, line => line.Contains("leads to elsewhere"));
    }

    private sealed class Words(string target) : ITemplateSource
    {
        public string GetReplacement(string symbol, bool isString) => symbol == "{target}" ? target : symbol;
    }

    private static void Screen(string id, string title, string subtitle = "", string currency = "") => Data.DownloadableScenes[id] = new()
    {
        DownloadableSceneID = id, AssetId = "templates/home/story", TemplateIds = [], Scrollable = true, ShowTab = true, ShowNav = true,
        Title = LocalizedString.CreateString(title), Subtitle = LocalizedString.CreateString(subtitle), CurrencyIds = currency == "" ? [] : [currency],
    };
}
