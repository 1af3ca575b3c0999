using System.Text.RegularExpressions;
using Quorvik.Ostrim;
using QV.Server;

namespace QV.Tests;

/// <summary>The maker's SDK with the server that takes its reports.</summary>
public sealed class SdkTests : IDisposable
{
    private const string Token = "token";

    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-sdk-").FullName;
    private readonly GameServer _server = GameServer.Start(TestContent.Options with { SdkToken = Token, IsDeveloper = true });
    private readonly HttpClient _client = new();
    private readonly string _player;

    public SdkTests()
    {
        using var game = TestGame.Start(_server);
        _player = game.Transport.ActiveSession!.GamerId;
    }

    public void Dispose()
    {
        _client.Dispose();
        _server.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <param name="unreadable">The first answer about the link, if it can't be read.</param>
    [Theory]
    [InlineData(null)]
    [InlineData("<html>")]
    [InlineData("[]")]
    public async Task A_first_launch_brings_the_link_and_the_test_buckets(string? unreadable)
    {
        if (unreadable is not null) _server.Faults.InjectAnswer(unreadable, 200, "deferred_deeplink");
        using var link = await _client.PostAsync(new Uri(_server.Address, "developer/link?to=vantorial://scene/Inbox"), null);
        _server.Change(game => game.Find(_player)!.Profile.TestBuckets = ["a", "b"]);
        using (var first = Start())
        {
            first.Until(() => first is { Links.Count: 1, TestBuckets.Count: 1 });
            Assert.Equal("vantorial://scene/Inbox", first.Links[0]);
            Assert.Equal(["a", "b"], first.TestBuckets[0]);
        }
        using var second = Start();
        second.Until(() => second.Links.Count == 1);
        Assert.Null(second.Links[0]);
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void A_run_without_an_orderly_end_is_reported_as_a_crash(bool endsInOrder, int crashes)
    {
        using (var first = Start())
        {
            first.Until(() => first.Status.IsConnected);
            if (endsInOrder) first.Sdk.SetPaused(true);
        }
        using (var second = Start())
        {
            second.Until(() => second.Status is { IsConnected: true });
            Assert.Equal(!endsInOrder, second.Status.LastRunCrashed);
            second.Sdk.SetPaused(true);
            UntilArrived(second);
        }
        using var third = Start();
        UntilArrived(third);
        Assert.Equal(crashes, Count("\"en\":\"Crash\""));
    }

    /// <param name="minimized">How the window changed before the game was killed.</param>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, true, false)]
    public void A_game_that_is_killed_while_minimized_has_not_crashed(bool isCrash, params bool[] minimized)
    {
        using (var first = Start())
        {
            first.Until(() => first.Status.IsConnected);
            foreach (var isMinimized in minimized) first.Screen.IsMinimized = isMinimized;
        }
        using var second = Start();
        second.Until(() => second.Status.IsConnected);
        Assert.Equal(isCrash, second.Status.LastRunCrashed);
    }

    /// <summary>Each fault hits the first attempt only.</summary>
    [Theory]
    [InlineData(FaultKind.Unavailable, true)]
    [InlineData(FaultKind.Break, true)]
    [InlineData(FaultKind.LoseResponse, true)]
    [InlineData(FaultKind.TruncateResponse, true)]
    [InlineData(FaultKind.Answer, false)]
    public void Events_and_purchases_arrive_once_unless_they_are_refused(FaultKind kind, bool arrive)
    {
        foreach (var path in new[] { "custom-event", "revenue" })
            if (kind == FaultKind.Answer) _server.Faults.InjectAnswer("", 400, path);
            else _server.Faults.Inject(kind, path);
        using var run = Start(withUser: false);
        Record(run, "sample");
        run.Sdk.RecordPurchase(PurchaseDetailsFactory.ForAndroidPurchase("gems", "one", "secret", "signature"));
        run.Sdk.SetUserId(_player);
        UntilArrived(run);
        run.Until(() => Regex.Count(Page("?view=sdk"), "<td>gems") == (arrive ? 1 : 0));
        Assert.Equal(arrive ? 1 : 0, Count("\"sample\""));
        Assert.DoesNotContain("secret", Page("?view=sdk"), StringComparison.Ordinal);
    }

    [Fact]
    public void With_a_wrong_token_everything_waits_for_the_right_one()
    {
        using (var wrong = Start(token: "wrong"))
        {
            Record(wrong, "sample");
            wrong.Sdk.RecordPurchase(PurchaseDetailsFactory.ForAndroidPurchase("gems", "one", "secret", "signature"));
            wrong.Until(() => wrong.Errors.Any(static error => error.Contains("401", StringComparison.Ordinal)) && !wrong.Status.IsSendingEvents);
            Assert.Contains(wrong.Errors, static error => error.Contains("AppId or ApiKey are not valid", StringComparison.Ordinal));
        }
        Assert.Equal(0, Count("\"sample\""));
        using var right = Start();
        right.Until(() => Count("\"sample\"") == 1 && Page("?view=sdk").Contains("<td>gems", StringComparison.Ordinal));
    }

    [Fact]
    public void Offline_the_newest_events_are_kept_and_the_loss_is_reported_once()
    {
        const int recorded = 150, size = 90_000;
        var lost = 0;
        using (var offline = new SdkWorld(_folder, new Uri("http://127.0.0.1:1/"), Token))
        {
            for (var number = 1; number <= recorded; number++) Record(offline, $"{number} {new string('-', size)}");
            offline.Until(() => offline.Status is { CustomEventsInBuffer: var kept } && kept + (lost = offline.Status.DroppedCustomEvents) == recorded);
            Assert.InRange(lost, 30, 60);
        }
        Assert.InRange(new DirectoryInfo(_folder).EnumerateFiles("*_ce", SearchOption.AllDirectories).Sum(static file => file.Length), 9_000_000, 10_000_000);
        using var online = Start();
        UntilArrived(online);
        Assert.Equal(1, Count($"\"details\":\"{lost + online.Status.DroppedCustomEvents}\""));
        Assert.Equal(1, Count("\"en\":\"BufferFull\""));
        Assert.Equal(1, Count($"\"name\":\"{recorded} "));
    }

    [Fact]
    public void What_happens_after_a_player_has_left_belongs_to_the_next_one()
    {
        using var run = Start();
        UntilArrived(run);
        run.Sdk.Stop();
        run.Sdk.ForgetUser();
        Record(run, "sample");
        run.Sdk.Start();
        string next;
        using (var game = TestGame.Start(_server)) next = game.Transport.ActiveSession!.GamerId;
        run.Sdk.SetUserId(next);
        run.Until(() => Count("\"sample\"") == 1);
        Assert.Equal(1, Regex.Count(Page($"?player={next}&text=%22sample%22"), "<details>"));
    }

    [Fact]
    public void Events_for_the_attribution_service_arrive_in_their_own_category_without_reserved_dimensions()
    {
        using var run = Start();
        var install = new AttributionServiceTallixEvent("Marketing", "Install");
        install.SetCustomDimension("campaign", "autumn");
        install.SetCustomDimension(TallixDimension.EventCategory, "Spoofed");
        run.Sdk.RecordCustomEvent(install);
        UntilArrived(run);
        Assert.Equal((1, 1, 0), (Count("\"Marketing\""), Count("\"autumn\""), Count("\"Spoofed\"")));
    }

    private SdkWorld Start(string token = Token, bool withUser = true)
    {
        var run = new SdkWorld(_folder, _server.Address, token);
        if (withUser) run.Sdk.SetUserId(_player);
        run.Sdk.Start();
        return run;
    }

    private static void Record(SdkWorld run, string name)
    {
        var sample = new CustomEvent("Test", "Sample");
        sample.SetDimension("name", name);
        run.Sdk.RecordCustomEvent(sample);
    }

    private static void UntilArrived(SdkWorld run)
    {
        run.Until(() => run.Status.IsConnected);
        run.Until(() => run.Status.CustomEventsInBuffer == 0);
    }

    /// <summary>Returns the number of events whose JSON contains a text.</summary>
    private int Count(string text) => Regex.Count(Page($"?text={Uri.EscapeDataString(text)}"), "<details>");

    private string Page(string view) => _client.GetStringAsync(new Uri(_server.Address, $"events/{view}")).GetAwaiter().GetResult();
}
