using QV.Profile;
using QV.Protocol;
using QV.Protocol.Auth;
using QV.Server;
using QV.Wire;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class SignInTests
{
    [Fact]
    public void A_new_player_has_name_heroes_and_configuration_after_the_first_sign_in()
    {
        using var game = TestGame.Start();
        Assert.True(game.Transport.IsAuthenticated);
        Assert.Equal(game.Transport.ActiveSession!.GamerId, ProfileManager.Player.BasicInfo!.GamerId);
        Assert.NotEmpty(ProfileManager.Player.BasicInfo.Display);
        Assert.Equal(5, ProfileManager.Player.Heroes!.Count);
        Assert.Equal("Cinder Poll", ConfigManager.Data.Heroes["r1_fire_seer"].Display!);
    }

    [Fact]
    public void A_response_only_contains_changed_members()
    {
        using var game = TestGame.Start();
        var heroes = ProfileManager.Player.Heroes;
        var refreshes = game.Screens.Refreshes;

        game.Send(new ProfileEditRequest(new Bio("", "To be or not to be", InvitationType.Allow)));
        Assert.Equal("To be or not to be", ProfileManager.Player.Bio!.DescriptionDisplay);
        Assert.Same(heroes, ProfileManager.Player.Heroes);
        Assert.Equal(refreshes + 1, game.Screens.Refreshes);

        game.Poll();
        Assert.Equal(refreshes + 1, game.Screens.Refreshes);
    }

    /// <summary>The file with the settings may be damaged.</summary>
    [Theory]
    [InlineData(ThriftServer.SESSION_TOKEN_KEY, "two\nlines")]
    [InlineData(ThriftServer.SESSION_TOKEN_KEY, "é€")]
    [InlineData(ThriftServer.SESSION_TOKEN_KEY, null)]
    [InlineData("userLanguageSetting", "two\nlines")]
    [InlineData("userLanguageSetting", null)]
    public void Settings_that_can_not_be_sent_as_a_header_are_ignored(string key, string? value)
    {
        using var game = new TestGame();
        using (game.World.Enter())
        {
            ThriftServer.SetCachedSessionToken("from this server");
            game.World.Service<StoredSettings>().Set(key, value ?? new('x', 40_000));
        }
        game.SignIn();
        Assert.True(game.Transport.IsAuthenticated);
    }

    [Fact]
    public void A_late_sign_in_of_a_closed_game_leaves_the_next_one_signed_in()
    {
        var options = TestContent.Options;
        using var database = new Database(options.Players, options.Log, options.Stopping);
        var api = new Api(database, new(options.Content, options.Clock, options.Log), options.Clock, options);
        var body = new TTinyProtocol();
        new AuthRequest("dat", "", "", new("", "", "", 0)).Write(body);
        Reply SignIn(string id, bool isClosed) => api.Serve(new(Protocol_AuthConstants.AuthUrl, name => name == "RequestID" ? id : null, IsLocal: true)
        {
            Aborted = new(isClosed),
        }, TZlibTransport.Deflate(body.Written));

        var session = new TTinyProtocol(TZlibTransport.Inflate(SignIn("second", isClosed: false).Body)).Read<AuthResponse>().SessionToken;
        SignIn("first", isClosed: true);
        Assert.Null(api.Check(new(ProtocolConstants.PollSocialDataUrl, name => name == "Authorization" ? $"Bearer {session}" : null, IsLocal: true), out _));
    }

    [Fact]
    public async Task A_sign_in_that_is_tried_again_opens_one_session_and_does_so_days_later()
    {
        using var server = GameServer.Start(TestContent.Options);
        using var client = new HttpClient { BaseAddress = server.Address };
        var body = new TTinyProtocol();
        new AuthRequest("dat", "", "", new("", "", "", 0)).Write(body);
        async Task<string> SignIn()
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, $"api/{Protocol_AuthConstants.AuthUrl}")
            {
                Content = new ByteArrayContent(TZlibTransport.Deflate(body.Written))
            };
            request.Headers.Add("RequestID", "again");
            using var answer = await client.SendAsync(request);
            return new TTinyProtocol(TZlibTransport.Inflate(await answer.Content.ReadAsByteArrayAsync())).Read<AuthResponse>().SessionToken;
        }

        var session = await SignIn();
        Assert.Equal(session, await SignIn());
        server.Clock.Shift = TimeSpan.FromDays(3);
        using var poll = new HttpRequestMessage(HttpMethod.Post, $"api/{ProtocolConstants.PollSocialDataUrl}")
        {
            Content = new ByteArrayContent(TZlibTransport.Deflate([0, 0]))
        };
        poll.Headers.Authorization = new("Bearer", await SignIn());
        using var answer = await client.SendAsync(poll);
        Assert.True(answer.Headers.Contains("X-VNT-SUCCESS"));
    }
}
