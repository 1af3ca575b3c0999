using System.Net;
using System.Text;
using System.Text.RegularExpressions;
using QV.Config;
using QV.Server;

namespace QV.Tests;

/// <summary>Events on their way from the game to the page for developers.</summary>
public sealed class EventTests : IDisposable
{
    private readonly TestGame _game = new();
    private readonly HttpClient _client = new();

    public void Dispose()
    {
        _client.Dispose();
        _game.Dispose();
    }

    [Fact]
    public void A_first_sign_in_arrives_in_its_order()
    {
        SignIn();
        Report("first");
        _game.Pass(12);
        UntilShown("first");
        Assert.Equal(
            ["AppLaunch", "AppAuthSetup", "AppFreshInstall", "AppAuthRequest", "AppAuthSuccess", "PlayerGamerID", "PlayerDeviceInfo", "PlayerInboxBreakdown",
                "PlayerHeroBreakdown", "PlayerCatalystBreakdown", "PlayerTestBuckets", "AppLaunchId", "TutorialStep"],
            Regex.Matches(Page(), "<summary>(\\w+)").Select(static found => found.Groups[1].Value).Reverse());
        Assert.DoesNotContain("class=wrong", Page(), StringComparison.Ordinal);
    }

    /// <summary>Each fault hits the first attempt only.</summary>
    [Theory]
    [InlineData(FaultKind.Answer, "OK", 200, true)]
    [InlineData(FaultKind.Answer, "400", 200, false)]
    [InlineData(FaultKind.Answer, "Could not process payload", 200, false)]
    [InlineData(FaultKind.Answer, "", 413, false)]
    [InlineData(FaultKind.Answer, "200", 503, true)]
    [InlineData(FaultKind.Unavailable, "", 0, true)]
    [InlineData(FaultKind.Break, "", 0, true)]
    [InlineData(FaultKind.TruncateResponse, "", 0, true)]
    [InlineData(FaultKind.LoseResponse, "", 0, true)]
    public void Events_arrive_once_unless_the_collector_refuses_them(FaultKind kind, string answer, int status, bool arrives)
    {
        SignIn();
        var fault = kind == FaultKind.Answer ? _game.Server.Faults.InjectAnswer(answer, status, "collect") : _game.Server.Faults.Inject(kind, "collect");
        Report("during");
        _game.Pass(12);
        _game.Until(() => fault.Hits == 1, "the fault");
        Report("after");
        UntilShown("after");
        Assert.Equal(arrives ? 1 : 0, Count("during"));
    }

    [Fact]
    public void Nothing_of_the_next_player_is_reported_before_the_terms_are_accepted()
    {
        SignIn();
        using (_game.World.Enter())
        {
            Analytics.Instance.ChangePlayer("another");
            Analytics.Instance.TutorialStep("secret");
        }
        _game.Pass(30);
        using (_game.World.Enter())
        {
            Analytics.Instance.Add(new TallixAnalytics());
            Analytics.Instance.Setup();
            Analytics.Instance.SetGamerId(_game.Transport.ActiveSession!.GamerId);
            Analytics.Instance.TutorialStep("accepted");
        }
        UntilShown("accepted");
        // It waited in the queue, and had no player when it was delivered.
        Assert.Equal(0, Count("secret"));
    }

    /// <summary>Screen tests raise all others.</summary>
    [Fact]
    public void Events_that_no_screen_test_raises_fit_their_records()
    {
        SignIn();
        _game.Change(static player => player.Game.FindShared<Guild>("house_btns")!.Add(player, GuildMemberType.Member1));
        using (_game.World.Enter())
        {
            var (analytics, me) = (Analytics.Instance, ProfileManager.Player);
            var (guild, friend) = (me.GuildInfo!, _game.Server.Query(game => game.FindCard(me.BasicInfo!.GamerId)!));
            analytics.GuildAutoReject(guild);
            analytics.GuildEdit(guild, guild);
            analytics.GuildInviteAccept(guild, joinSuccessful: true, "GuildInvites");
            analytics.GuildInviteReject(guild, "GuildInvites");
            analytics.GuildReject(guild, friend.GamerId, "GuildInvites");
            analytics.GuildMissionSend(guild, friend.GamerId, Analytics.MissionType.BattleMission, ConfigManager.Data.Missions.Keys.First());
            analytics.GuildLeave(guild);
            analytics.FriendThank(friend, "MissionResults");
            analytics.FortuneRespin("fusion", me.Heroes!.Values.First(), fortuneResult: 1, "gems", currencyCost: 5);
        }
        Report("last");
        UntilShown("last");
        var page = Page();
        Assert.DoesNotContain("class=wrong", page, StringComparison.Ordinal);
        foreach (var name in new[] { "GuildAutoReject", "GuildEdit", "GuildInviteAccept", "GuildInviteReject", "GuildReject", "GuildBattleMissionSend",
            "GuildLeave", "FriendThank", "HeroFortuneRespin" })
            Assert.Contains($"<summary>{name}<", page, StringComparison.Ordinal);
    }

    [Fact]
    public void A_deleted_account_takes_its_events_along()
    {
        SignIn();
        Report("mine");
        UntilShown("mine");
        _game.Server.Change(state => state.Delete(state.Find(_game.Transport.ActiveSession!.GamerId)!));
        Assert.DoesNotContain("<details>", Page(), StringComparison.Ordinal);
    }

    [Fact]
    public void An_error_in_each_frame_is_reported_sixty_times_a_minute()
    {
        SignIn();
        using (_game.World.Enter())
            for (var i = 0; i < 1000; i++) _game.World.Log.Error($"broken in {Environment.GetFolderPath(Environment.SpecialFolder.UserProfile)}/game");
        Report("last");
        UntilShown("last");
        Assert.Equal(60, Count("broken in ***/game"));
    }

    [Theory]
    [InlineData("[]", "200")]
    [InlineData("""[{"aid":"x","ec":"a","en":"<b>"}]""", "200")]
    [InlineData("""[{"other":"\ud800"}]""", "200")]
    [InlineData("""{"ec":"a"}""", "400")]
    [InlineData("""[{"ec":{"a":1}}]""", "400")]
    [InlineData("""[{"ec":"a"},""", "400")]
    [InlineData("""[{"ec":"\ud800"}]""", "400")]
    [InlineData("""[{"en":"LONG"}]""", "400")]
    public async Task The_collector_only_takes_arrays_of_flat_objects_with_short_names(string body, string answer)
    {
        body = body.Replace("LONG", new('x', 101), StringComparison.Ordinal);
        using var content = new ByteArrayContent(Encoding.UTF8.GetBytes(body));
        using var response = await _client.PostAsync(new Uri(_game.Server.Address, "collect"), content);
        Assert.Equal(answer, await response.Content.ReadAsStringAsync());
        Assert.DoesNotContain("<b>", Page(), StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("""{"name":"\ud800"}""")]
    [InlineData("""{"name":{"a":1}}""")]
    [InlineData("{}")]
    public async Task The_page_shows_whatever_other_companies_were_told(string report)
    {
        using var content = new ByteArrayContent(Encoding.UTF8.GetBytes(report));
        using var response = await _client.PostAsync(new Uri(_game.Server.Address, "outside/push"), content);
        Assert.Equal(1, Regex.Count(Page("?view=outside"), "<details>"));
    }

    [Theory]
    [InlineData("events/", "localhost", HttpStatusCode.OK)]
    [InlineData("events/", "127.0.0.1", HttpStatusCode.OK)]
    [InlineData("events/", "evil.example", HttpStatusCode.NotFound)]
    [InlineData("customerservice/", "evil.example", HttpStatusCode.NotFound)]
    [InlineData("developer/", "evil.example", HttpStatusCode.NotFound)]
    [InlineData("ping.html", "evil.example", HttpStatusCode.OK)]
    public async Task Pages_for_developers_only_answer_to_the_names_of_the_server(string page, string host, HttpStatusCode status)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, new Uri(_game.Server.Address, page)) { Headers = { Host = host } };
        using var response = await _client.SendAsync(request);
        Assert.Equal(status, response.StatusCode);
    }

    [Theory]
    [InlineData("kind=tutorialstep", 1)]
    [InlineData("kind=TutorialStep&text=else", 0)]
    [InlineData("text=first&kind=tutorial", 1)]
    [InlineData("kind=GamerID", 1)]
    [InlineData("text=FIRST", 1)]
    [InlineData("text=fir%25", 0)]
    [InlineData("player=nobody", 0)]
    public void Filters_select_events(string query, int count)
    {
        SignIn();
        Report("first");
        UntilShown("first");
        Assert.Equal(count, Regex.Count(Page($"?{query}"), "<details>"));
    }

    [Fact]
    public void The_catalogue_lists_all_records()
    {
        var page = Page("?view=catalogue");
        Assert.Equal(102, Regex.Count(page, "<tr.*?<td>\\w+<td>"));
        Assert.Equal(6, Regex.Count(page, "class=unused"));
    }

    private void SignIn()
    {
        using (_game.World.Enter()) Analytics.Instance.Add(new TallixAnalytics());
        _game.SignIn();
    }

    private void Report(string step)
    {
        using var entered = _game.World.Enter();
        Analytics.Instance.TutorialStep(step);
    }

    private void UntilShown(string text) => _game.Until(() =>
    {
        _game.Pass(1);
        return Count(text) > 0;
    }, text);

    private int Count(string text) => Regex.Count(WebUtility.HtmlDecode(Page()), $"\"{Regex.Escape(text)}\"");

    private string Page(string query = "") => _client.GetStringAsync(new Uri(_game.Server.Address, $"events/{query}")).GetAwaiter().GetResult();
}
