using System.Diagnostics;
using System.Net.Sockets;
using System.Text;
using QV.Protocol;
using QV.Protocol.Auth;
using QV.Server;
using QV.Wire;
using Record = QV.Wire.Record;

namespace QV.Tests;

public sealed class RequestTests
{
    private static async Task<(byte[] Body, HttpResponseMessage Response)> Post(GameServer server, string path, Record record, string? token = null,
        params (string Name, string Value)[] headers)
    {
        using var client = new HttpClient { BaseAddress = server.Address };
        using var body = new TTinyProtocol();
        record.Write(body);
        using var request = new HttpRequestMessage(HttpMethod.Post, $"api/{path}") { Content = new ByteArrayContent(TZlibTransport.Deflate(body.Written)) };
        if (token is not null) request.Headers.Authorization = new("Bearer", token);
        foreach (var (name, value) in headers) request.Headers.Add(name, value);
        var response = await client.SendAsync(request);
        return (TZlibTransport.Inflate(await response.Content.ReadAsByteArrayAsync()), response);
    }

    private static Error ErrorIn(byte[] body) => new TTinyProtocol(body).Read<Error>();

    [Fact]
    public async Task A_request_without_a_session_is_refused_before_its_body_is_read()
    {
        using var server = GameServer.Start(TestContent.Options);
        using var client = new TcpClient();
        await client.ConnectAsync(server.Address.Host, server.Address.Port);
        var stream = client.GetStream();
        await stream.WriteAsync(
            Encoding.ASCII.GetBytes($"POST /api/{ProtocolConstants.NewItemSeenUrl} HTTP/1.1\r\nHost: x\r\nContent-Length: 1000000\r\n\r\n"));
        var answer = new byte[1000];
        var count = await stream.ReadAsync(answer).AsTask().WaitAsync(TimeSpan.FromSeconds(60));
        Assert.StartsWith("HTTP/1.1 200", Encoding.ASCII.GetString(answer, 0, count));
    }

    [Fact]
    public async Task A_stored_response_is_never_returned_to_another_player()
    {
        using var server = GameServer.Start(TestContent.Options);
        async Task<string> SignIn(string device) =>
            new TTinyProtocol((await Post(server, Protocol_AuthConstants.AuthUrl, new AuthRequest(device, "", "", new("", "", "", 0)), null,
                ("RequestID", "same"))).Body).Read<AuthResponse>().SessionToken;
        var (first, second) = (await SignIn("mine"), await SignIn("theirs"));
        Assert.NotEqual(first, second);
        async Task<string?> Suggest(string token)
        {
            // The request changes the profile, so its response is stored.
            var body = (await Post(server, ProtocolConstants.ProfileEditUrl, new ProfileEditRequest(new("", token, Profile.InvitationType.Allow)), token,
                ("RequestID", "edit"))).Body;
            var protocol = new TTinyProtocol(body);
            protocol.Read<ProfileEditResponse>();
            return protocol.Read<Profile.Player>().BasicInfo?.GamerId;
        }
        Assert.NotEqual(await Suggest(first), await Suggest(second));
        Assert.Equal(ErrorReason.RenewSessionToken,
            ErrorIn((await Post(server, ProtocolConstants.ProfileEditUrl, new ProfileEditRequest(new("", "", Profile.InvitationType.Allow)), "invented",
                ("RequestID", "edit"))).Body).ErrorReason);
    }

    /// <summary>Responses are stored with their ids, so endless ids would fill the file.</summary>
    [Theory]
    [InlineData(64, true)]
    [InlineData(65, false)]
    public async Task Responses_to_requests_with_long_ids_are_not_stored(int length, bool isStored)
    {
        using var server = GameServer.Start(TestContent.Options);
        var session = new TTinyProtocol((await Post(server, Protocol_AuthConstants.AuthUrl, new AuthRequest("device", "", "", new("", "", "", 0)))).Body)
            .Read<AuthResponse>();
        // A stored response is returned whatever the request contains.
        foreach (var text in new[] { "first", "second" })
            await Post(server, ProtocolConstants.ProfileEditUrl, new ProfileEditRequest(new("", text, Profile.InvitationType.Allow)), session.SessionToken,
                ("RequestID", new('x', length)));
        Assert.Equal(isStored ? "first" : "second", server.Query(game => game.Find(session.GamerId)!.Profile.Bio!.DescriptionDisplay));
    }

    /// <summary>Each hour of play would leave some hundred kilobytes otherwise, far more than the player's profile.</summary>
    [Fact]
    public async Task Only_the_latest_responses_of_a_session_stay()
    {
        using var server = GameServer.Start(TestContent.Options);
        var session = new TTinyProtocol((await Post(server, Protocol_AuthConstants.AuthUrl, new AuthRequest("device", "", "", new("", "", "", 0)))).Body)
            .Read<AuthResponse>();
        Task Edit(string id, string text) => Post(server, ProtocolConstants.ProfileEditUrl, new ProfileEditRequest(new("", text, Profile.InvitationType.Allow)),
            session.SessionToken, ("RequestID", id));
        for (var i = 0; i < 10; i++)
        {
            server.Clock.Shift = TimeSpan.FromMinutes(2 * i);
            await Edit($"{i}", $"{i}");
        }
        Assert.Equal(3, server.Query(static game => game.Database.Get<long>("SELECT count(*) FROM responses")));
        // An attempt that the client has given up arrives after the next request.
        await Edit("8", "late");
        server.Clock.Shift = TimeSpan.FromHours(23);
        await Edit("9", "repeated");
        Assert.Equal("9", Bio());
        // So does an attempt of the repetition.
        await Edit("10", "10");
        await Edit("9", "late");
        Assert.Equal("10", Bio());

        string Bio() => server.Query(game => game.Find(session.GamerId)!.Profile.Bio!.DescriptionDisplay);
    }

    [Fact]
    public void Requests_take_no_longer_if_the_player_has_thousands_of_stored_responses()
    {
        using var game = TestGame.Start();
        var head = new RequestHead("", static _ => "Bearer mine", IsLocal: true);
        // The machine is shared with others, so only the shortest times are compared.
        var before = Measure();
        game.Change(static player => player.Game.Database.Run("""
            WITH RECURSIVE numbers (number) AS (SELECT 1 UNION ALL SELECT number + 1 FROM numbers WHERE number < 20000)
            INSERT INTO responses (request, player, path, session, time, payload) SELECT number, ?1, '', number / 100, ?2, x'' FROM numbers
            """, player.Id, player.Game.UnixSeconds));
        Assert.InRange(Measure(), 0, 20 * before);

        double Measure() => Enumerable.Range(0, 50).Min(_ =>
        {
            var watch = new Stopwatch();
            game.Change(player =>
            {
                watch.Start();
                ResponseCache.Add(head, player, []);
                watch.Stop();
            });
            return watch.Elapsed.TotalMilliseconds;
        });
    }

    /// <param name="isElsewhere">Whether the new sign-in fails too, and the player goes on at another computer before the next retry.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_request_that_is_retried_after_its_session_is_over_is_carried_out_once(bool isElsewhere)
    {
        using var game = new TestGame(device: "mine");
        game.SignIn();
        game.Change(player =>
        {
            player.Gifts["bouquet"] = 5;
            player.Profile.GuildMembers = [player.Game.Bots.First().Card];
        });
        var mate = ProfileManager.Player.GuildMembers![0].GamerId;
        // The server's clock was ahead, and is set back.
        game.Server.Clock.Shift = TimeSpan.FromHours(5);
        game.Send(new ProfileEditRequest(new("", "", Profile.InvitationType.Allow)));
        game.Server.Clock.Shift = TimeSpan.Zero;
        game.Server.Faults.Inject(FaultKind.LoseResponse, ProtocolConstants.SendGiftsUrl, times: 3);
        var gifts = game.Queue(new SendGiftsRequest("bouquet", new() { [mate] = 2 }));
        game.UntilPopup("Network");
        // An earlier request that the game has given up arrives late.
        game.Server.Clock.Shift = TimeSpan.FromMinutes(1);
        var late = Post(game.Server, ProtocolConstants.PollSocialDataUrl, new PollSocialDataRequest(), game.Transport.ActiveSession!.SessionToken,
            ("RequestID", "late"));
        game.Until(() => late.IsCompletedSuccessfully, "the late request");
        game.Server.Clock.Shift = TimeSpan.FromHours(25);
        // New responses replace old ones.
        using (var other = TestGame.Start(game.Server)) other.Send(new ShownHintRequest("NotificationHint"));
        if (isElsewhere)
        {
            game.Server.Faults.Inject(FaultKind.Break, Protocol_AuthConstants.AuthUrl, times: 3);
            using (game.World.Enter()) game.Screens.Press("RETRY");
            game.UntilPopup("Network");
            using var second = new TestGame(game.Server, device: "mine");
            second.SignIn();
            second.Send(new ShownHintRequest("NotificationHint"));
        }
        using var entered = game.World.Enter();
        game.Screens.Press("RETRY");
        game.UntilAfterRetries(() => gifts.Done, "the gifts");
        Assert.Equal(3, ProfileManager.Player.Gifts!["bouquet"]);
    }

    [Theory]
    [InlineData("https", "https://")]
    [InlineData("http", "http://")]
    [InlineData(null, "http://")]
    public async Task The_configuration_is_named_as_the_game_reaches_the_server(string? forwarded, string scheme)
    {
        using var server = GameServer.Start(TestContent.Options);
        (string, string)[] headers = forwarded is null ? [] : [("X-Forwarded-Proto", forwarded)];
        var (_, response) = await Post(server, Protocol_AuthConstants.AuthUrl, new AuthRequest("device", "", "", new("", "", "", 0)), null, headers);
        Assert.StartsWith(scheme, response.Headers.GetValues("X-VNT-CURRENT-CONFIG-URL").Single());
    }

    [Fact]
    public async Task Remote_clients_can_not_sign_in_with_only_an_account_name()
    {
        using var server = GameServer.Start(TestContent.Options);
        async Task<(byte[] Body, HttpResponseMessage Response)> Link(string device, bool force, params (string, string)[] headers) =>
            await Post(server, Protocol_AuthConstants.GoogleSignInLinkUrl,
                new GoogleSignInLinkRequest("juliet@example.org", force, new(device, "", "", new("", "", "", 0))), null, headers);
        static string PlayerIn(byte[] body) => new TTinyProtocol(body).Read<AuthResponse>().GamerId;

        var juliet = PlayerIn((await Link("juliet's", force: true)).Body);
        Assert.Equal(juliet, PlayerIn((await Link("juliet's second", force: true)).Body));
        Assert.NotEqual(juliet, PlayerIn((await Link("a stranger's", force: true, ("X-Forwarded-For", "203.0.113.7"))).Body));
        Assert.Equal(ErrorReason.LinkAccount_Unauthorized,
            ErrorIn((await Link("a stranger's", force: false, ("X-Forwarded-For", "203.0.113.7"))).Body).ErrorReason);
    }

    /// <summary>The game sends a request again if the response takes long, such as during a repair, or is lost.</summary>
    [Fact]
    public async Task Each_attempt_that_was_sent_before_the_news_of_a_repair_gets_them()
    {
        using var server = GameServer.Start(TestContent.Options);
        server.Change(static game => Repairs.AddAll(game.Database, null));
        async Task<bool> IsTold()
        {
            var (body, response) = await Post(server, Protocol_AuthConstants.AuthUrl, new AuthRequest("device", "", "", new("", "", "", 0)));
            return !response.Headers.Contains("X-VNT-SUCCESS") && ErrorIn(body).ErrorPopup is not null;
        }

        server.Faults.Inject(FaultKind.LoseResponse);
        await Assert.ThrowsAsync<HttpRequestException>(IsTold);
        var waiting = server.Faults.Inject(FaultKind.Stall, times: 2);
        Task<bool>[] attempts = [IsTold(), IsTold()];
        while (server.Faults.Stalled < 2) await Task.Delay(1);
        waiting.Release();
        Assert.All(await Task.WhenAll(attempts), Assert.True);
        Assert.False(await IsTold());
    }

    [Fact]
    public void The_last_release_stays_available_while_the_next_one_is_built()
    {
        var folder = TestContent.Pack(Content.Book.Write());
        using var server = GameServer.Start(TestContent.Options with { Content = folder });
        using var game = TestGame.Start(server);
        File.Delete(Path.Combine(folder, "release.bin"));
        game.Poll();
    }

    [Fact]
    public void Names_that_differ_in_case_only_are_the_same_in_all_scripts()
    {
        using var game = TestGame.Start();
        game.Server.Change(state => state.Find("bot_osric")!.Name = "Élan");
        Assert.Equal(ErrorReason.PlayerDisplay_AlreadyTaken, game.Refusal(new PlayerDisplayChangeRequest("élan")));
    }

    [Fact]
    public void Maintenance_is_announced_in_the_players_language()
    {
        using var server = GameServer.Start(TestContent.Options with { IsInMaintenance = true });
        using var game = new TestGame(server);
        using (game.World.Enter()) LocalizationManager.ActiveLanguage = "German";
        game.StartSignIn();
        game.UntilPopup("Wartung");
    }

    [Fact]
    public void An_old_game_is_asked_to_update()
    {
        using var server = GameServer.Start(TestContent.Options);
        server.Change(state => state.Rules.OldestClient = "999.0");
        using var game = new TestGame(server);
        game.StartSignIn();
        game.UntilPopup("New version");
    }
}
