using System.Net;
using System.Text.RegularExpressions;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class FirstReportTests : StartTest
{
    [Fact]
    public void Reports_begin_with_the_consent_and_contain_no_secrets()
    {
        using var device = new Device();
        using var client = new HttpClient();
        string Page() => WebUtility.HtmlDecode(client.GetStringAsync(new Uri(Server.Address, "events/")).GetAwaiter().GetResult());

        List<string> secrets;
        using (var game = StartGame(token: "secretOfTheDevice", device: new SameFolder(device.DataFolder)))
        {
            // Other tests don't wait for the consent.
            using (game.World.Enter()) Analytics.Instance.Destroy();
            game.Driver.Press("New");
            game.Pass(30);
            Assert.False(Directory.Exists(Path.Combine(device.DataFolder, "events")));
            Assert.DoesNotContain("<details>", Page(), StringComparison.Ordinal);

            game.Driver.Press("TAKE MY SEAT");
            ReachMainMenu(game);
            game.Pass(15);
            game.Until(() => Page().Contains("<details>", StringComparison.Ordinal), "the events");
            Assert.Equal("AppLaunch", Regex.Matches(Page(), "<summary>(\\w+)")[^1].Groups[1].Value);

            using var entered = game.World.Enter();
            var settings = game.World.Service<StoredSettings>();
            secrets = ["secretOfTheDevice", settings.GetText(ThriftServer.SESSION_TOKEN_KEY), Environment.GetFolderPath(Environment.SpecialFolder.UserProfile)];
            game.World.Log.Info($"They are {string.Join(" and ", secrets)}");
            lock (game.Log) Assert.All(secrets, secret => Assert.DoesNotContain(game.Log, line => line.Contains(secret, StringComparison.Ordinal)));
            Assert.All(secrets, secret => Assert.DoesNotContain(secret, Page(), StringComparison.Ordinal));
            secrets.Add(game.Transport.ActiveSession!.GamerId);
        }
        var log = File.ReadAllText(Path.Combine(device.DataFolder, "diagnostics.log"));
        Assert.Contains("They are ***", log, StringComparison.Ordinal);
        Assert.All(secrets, secret => Assert.DoesNotContain(secret, log, StringComparison.Ordinal));
    }
}
