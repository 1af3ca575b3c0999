using System.Text.RegularExpressions;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Reports that developers can switch on with stored settings.</summary>
public sealed class OptionalReportTests : StartTest
{
    private static readonly HttpClient Client = new();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task The_sdk_opens_the_link_of_the_installation_and_takes_only_a_fatal_error_for_a_crash(bool hasFailed)
    {
        using var device = new Device();
        using var link = await Client.PostAsync(new Uri(Server.Address, "developer/link?to=vantorial://scene/HeroBook"), null);
        using (var game = Start(device, OstrimAnalytics.Setting))
        {
            game.Driver.Until(static () => SceneManager.Instance.CurrentScene == Scene.HeroBook, "the screen of the link");
            using var entered = game.World.Enter();
            StartupManager.Instance.QuitApp(hasFailed);
            Assert.True(game.World.Service<Features>().Closing()());
        }
        Assert.Contains(AppInfo.BundleId, Page("?view=sdk"), StringComparison.Ordinal);
        Assert.Equal(hasFailed, Directory.EnumerateFiles(device.DataFolder, "crash_detector_file", SearchOption.AllDirectories).Any());
    }

    [Fact]
    public void Without_the_setting_the_sdk_leaves_no_trace()
    {
        using var device = new Device();
        using (var game = Start(device, setting: null)) ReachMainMenu(game);
        Assert.False(Directory.Exists(Path.Combine(device.DataFolder, "com.quorvik.ostrim")));
        Assert.DoesNotContain("<details>", Page("?view=sdk"), StringComparison.Ordinal);
        Assert.DoesNotContain("<details>", Page("?view=outside"), StringComparison.Ordinal);
    }

    [Fact]
    public void Other_companies_are_told_of_players_who_share_their_data()
    {
        using var device = new Device();
        using var game = Start(device, AnalyticsPreferences.DebugShareSetting);
        game.Until(() => Regex.Count(Page("?view=outside"), "<summary>") >= 3, "the reports");
        Assert.Equal(["AppLaunch", "registration", "user_properties"],
            Regex.Matches(Page("?view=outside"), "<summary>(\\w+)").Select(static found => found.Groups[1].Value).Order(StringComparer.Ordinal));

        using (game.World.Enter())
        {
            game.World.Service<StoredSettings>().Set(DebugOptions.Setting, 1);
            Analytics.Instance.IAPTransaction("store", "transaction", "A hat of gems", "gems_110", "gems", 4.99f, 4_990_000, "EUR", "");
        }
        Assert.Contains(game.Log, static line => Regex.IsMatch(line, @"__iap__ \{""ps"": 5e0a\w+, .*, ""r"": 4\.99\}$"));
        game.Until(() => Page("?view=outside").Contains("__iap__", StringComparison.Ordinal), "the purchase");
        Assert.Matches(@"(?s)__iap__.*?\bps\b.*?5e0a7d28f3b19c64a8e2d07f1c5b93ea.*?\bpk\b.*?gems_110", Page("?view=outside"));
    }

    private TestGame Start(Device device, string? setting)
    {
        var game = StartGame(token: "newcomer", device: new SameFolder(device.DataFolder));
        using (game.World.Enter())
        {
            var settings = game.World.Service<StoredSettings>();
            settings.Set("OSTRIM_TOKEN", Options.SdkToken);
            if (setting is not null) settings.Set(setting, 1);
            // Other tests don't wait for the consent.
            Analytics.Instance.Destroy();
        }
        game.Driver.Press("New");
        game.Driver.Press("TAKE MY SEAT");
        return game;
    }

    private string Page(string view) => Client.GetStringAsync(new Uri(Server.Address, $"events/{view}")).GetAwaiter().GetResult();
}
