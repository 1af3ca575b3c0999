using System.Net;
using QV.Profile;
using QV.Protocol.Debug;
using QV.Server;
using QV.Wire;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class DeveloperTests
{
    private static async Task<HttpStatusCode> Post(GameServer server, string page, byte[]? body = null, bool fromWebPage = false)
    {
        using var client = new HttpClient();
        using var content = new ByteArrayContent(body ?? []);
        if (fromWebPage) client.DefaultRequestHeaders.Add("Origin", "https://example.org");
        using var answer = await client.PostAsync(new Uri(server.Address, $"developer/{page}"), content);
        return answer.StatusCode;
    }

    [Fact]
    public async Task Developer_functions_work_over_HTTP()
    {
        using var server = GameServer.Start(TestContent.Options);
        Assert.Equal(HttpStatusCode.OK, await Post(server, "clock?hours=48"));
        Assert.Equal(TimeSpan.FromDays(2), server.Clock.Shift);

        var bio = new TJSONProtocol();
        new QV.Profile.Player { Bio = new("", "changed", InvitationType.Block) }.Write(bio);
        Assert.Equal(HttpStatusCode.OK, await Post(server, "profile?player=osric%20quill", bio.Written.ToArray()));
        Assert.Equal(HttpStatusCode.OK, await Post(server, "grant?player=osric%20quill&type=gift&id=ticket&amount=3"));
        Assert.Equal(("changed", 3),
            server.Query(state => (state.Find("bot_osric")!.Profile.Bio!.DescriptionDisplay, (int)state.Find("bot_osric")!.Gifts["ticket"])));

        Assert.Equal(HttpStatusCode.OK, await Post(server, "fault?kind=unavailable&path=ping"));
        using var client = new HttpClient();
        foreach (var status in new[] { HttpStatusCode.ServiceUnavailable, HttpStatusCode.OK })
        {
            using var ping = await client.GetAsync(new Uri(server.Address, "ping.html"));
            Assert.Equal(status, ping.StatusCode);
        }
    }

    [Theory]
    [InlineData(true, 40)]
    [InlineData(false, 0)]
    public void Developer_servers_can_shift_the_time_of_a_single_game(bool isDeveloper, int days)
    {
        using var server = GameServer.Start(TestContent.Options with { IsDeveloper = isDeveloper });
        using var game = TestGame.Start(server);
        using var other = TestGame.Start(server);

        static double DaysAhead(TestGame game)
        {
            using var entered = game.World.Enter();
            ServerTimeManager.Instance.ResetSamples();
            game.Poll();
            return (ServerTimeManager.Instance.GetUTC() - game.World.Clock.UtcNow).TotalDays;
        }

        using (game.World.Enter()) DebugTimeTravelManager.Instance.StartTimeTravelUtc(game.World.Clock.UtcNow.AddDays(40));
        Assert.Equal(days, DaysAhead(game), 0.01);
        Assert.Equal(0, DaysAhead(other), 0.01);
        using (game.World.Enter()) DebugTimeTravelManager.Instance.StopTimeTravel();
        Assert.Equal(0, DaysAhead(game), 0.01);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void Only_developers_start_at_the_time_of_their_last_journey(int setting)
    {
        using var game = new TestGame();
        var stored = game.World.Service<StoredSettings>();
        stored.Set(DebugOptions.Setting, setting);
        stored.Set("TIMETRAVEL_ENABLED", 1);
        stored.Set("TIMETRAVEL_TARGETUTC_STRING", "2031:05:01:12:00:00");
        game.SignIn();
        using var entered = game.World.Enter();
        Assert.Equal(setting == 1, ServerTimeManager.Instance.GetUTC().Year == 2031);
    }

    [Fact]
    public void A_new_time_for_all_players_is_known_to_the_game_at_once()
    {
        using var game = TestGame.Start();
        using var entered = game.World.Enter();
        double DaysAhead() => (ServerTimeManager.Instance.GetUTC() - game.World.Clock.UtcNow).TotalDays;
        void Travel(long time)
        {
            var travel = DebugTimeTravelManager.Instance.StartRoutine(DebugTimeTravelManager.Instance.SetGlobalTimeTravel(time));
            game.Until(() => travel.Ended, "the journey");
        }
        Travel(new DateTimeOffset(game.World.Clock.UtcNow.AddDays(40)).ToUnixTimeMilliseconds());
        Assert.Equal(40, DaysAhead(), 0.01);
        Travel(0);
        Assert.Equal(0, DaysAhead(), 0.01);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Support_finds_a_player_by_the_code_of_the_device(bool isDeveloper)
    {
        using var server = GameServer.Start(TestContent.Options with { IsDeveloper = isDeveloper });
        using var game = TestGame.Start(server);
        string line;
        using (game.World.Enter()) line = $"id=\"/users/{AuthManager.Instance.DeviceAuthToken.GetSHA1()}\"";
        using var client = new HttpClient();
        Assert.Equal(isDeveloper, (await client.GetStringAsync(new Uri(server.Address, "customerservice/"))).Contains(line, StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("fault?kind=explode")]
    [InlineData("fault?reason=because")]
    [InlineData("grant?player=nobody&type=gift&id=ticket")]
    [InlineData("profile?player=osric%20quill")]
    [InlineData("clock?hours=1000000")]
    [InlineData("clock?hours=-1e300")]
    [InlineData("clock?hours=NaN")]
    public async Task Invalid_requests_are_refused(string page)
    {
        using var server = GameServer.Start(TestContent.Options);
        Assert.Equal(HttpStatusCode.BadRequest, await Post(server, page));
    }

    [Fact]
    public async Task Developer_functions_are_closed_to_players_and_web_pages()
    {
        using var server = GameServer.Start(TestContent.Options with { IsDeveloper = false });
        Assert.Equal(HttpStatusCode.NotFound, await Post(server, "clock?hours=48"));
        using (var game = TestGame.Start(server))
        {
            game.Queue(new EvalGatesRequest([]));
            game.UntilPopup("This server wasn't started for developers.");
        }
        using var forDevelopers = GameServer.Start(TestContent.Options);
        Assert.Equal(HttpStatusCode.NotFound, await Post(forDevelopers, "clock?hours=48", fromWebPage: true));
        Assert.Equal(TimeSpan.Zero, forDevelopers.Clock.Shift);
    }
}
