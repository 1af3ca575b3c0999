using QV.Content;
using QV.Profile;
using QV.Protocol.Auth;
using QV.Wire;
using Vantorial.Engine;
using static QV.Tests.CannedServer;

namespace QV.Tests;

/// <summary>Tests responses with unusual headers, formats and contents.</summary>
public sealed class AnswerTests : IDisposable
{
    private const string Success = "X-VNT-SUCCESS: ", TinyType = "Content-Type: application/x-thrift-tiny";

    private readonly ManualTime _time = new();
    private readonly CannedServer _server = new();
    private readonly World _world;
    private readonly string _settings = Path.Combine(Path.GetTempPath(), $"vantorial-{Guid.NewGuid():N}.json");

    public AnswerTests()
    {
        _world = new World(_time);
        _world.Provide(new StoredSettings(_settings));
        _world.Provide(new ServerAddress(_server.Address));
    }

    public void Dispose()
    {
        _world.Dispose();
        _server.Dispose();
        File.Delete(_settings);
    }

    private void Until(Func<bool> condition)
    {
        for (var end = DateTime.UtcNow.AddSeconds(60); !condition(); Thread.Sleep(1))
        {
            Assert.True(DateTime.UtcNow < end, "waited in vain");
            Step(0.001);
        }
    }

    private void Step(double seconds)
    {
        _time.Advance(seconds);
        _world.Step();
        _world.EndFrame();
    }

    private ThriftServer.Response<WhoAmiResponse> Send(bool authing = false, int? attempts = 1)
    {
        var response = ThriftServer.Instance.QueueRequest(ThriftServer.Request.For(new WhoAmiRequest()) with
        {
            MuteError = true,
            CustomAttempts = attempts,
            SkipBearerVersionHeaders = !authing,
            Authing = authing,
        });
        Until(() => response.Done);
        return response;
    }

    private static byte[] SignedIn => Tiny(new AuthResponse("token", "gamer", 0), new Player());

    private void AcceptSignIn()
    {
        _server.Next(SignedIn, Success, TinyType, $"X-VNT-CURRENT-CONFIG-URL: {_server.Address}config", "X-VNT-CURRENT-CONFIG-VERSION: 2");
        _server.Next(Tiny(Book.Write().Data));
    }

    [Fact]
    public void Only_the_success_header_decides_success_and_cookies_return_without_attributes()
    {
        _server.Next(Tiny(new WhoAmiResponse(), new Player()), Success, TinyType, "Set-Cookie: place=3; Path=/; HttpOnly");
        _server.Next(Tiny(new WhoAmiResponse(), new Player()), Success, TinyType, "Set-Cookie: ignored");
        _server.Next(Tiny(new WhoAmiResponse(), new Player()), Success, TinyType, "Set-Cookie: place=3; MAX-AGE=0");
        _server.Next(Tiny(new WhoAmiResponse(), new Player()), Success, TinyType);
        for (var i = 0; i < 4; i++) Assert.False(Send().Failed);
        Assert.Equal([false, true, true, false], _server.Requests.Select(request => request.Contains("Cookie: place=3\r\n")));
        Assert.DoesNotContain("Authorization", _server.Requests[0]);
        Assert.Contains("X-VNT-RETRY: 1", _server.Requests[0]);
    }

    [Theory]
    [InlineData("X-VNT-CURRENT-TIME: soon")]
    [InlineData("X-VNT-CURRENT-CONFIG-URL: https://example.org/new\r\nX-VNT-CURRENT-CONFIG-VERSION: latest")]
    [InlineData("X-VNT-CURRENT-CONFIG-URL: http://example.org/unsafe\r\nX-VNT-CURRENT-CONFIG-VERSION: 2")]
    [InlineData("X-VNT-CURRENT-CONFIG-URL: file:///etc/passwd\r\nX-VNT-CURRENT-CONFIG-VERSION: 2")]
    public void An_invalid_header_is_ignored(string header)
    {
        _server.Next(Tiny(new WhoAmiResponse(), new Player { Bio = new("", "there", InvitationType.Allow) }), Success, TinyType, header);
        Assert.False(Send().Failed);
        Assert.Equal("there", ProfileManager.Player.Bio!.DescriptionDisplay);
    }

    /// <summary>A proxy that doesn't send X-Forwarded-Proto lets the server name an address that isn't safe. Another one may drop the header.</summary>
    [Fact]
    public void A_sign_in_without_a_usable_configuration_asks_for_a_retry_and_opens_no_session()
    {
        var screens = new PlayerScreens();
        _world.Provide<TransportScreens>(screens);
        _server.Next(SignedIn, Success, TinyType, "X-VNT-CURRENT-CONFIG-URL: http://example.org/unsafe", "X-VNT-CURRENT-CONFIG-VERSION: 2");
        _server.Next(SignedIn, Success, TinyType);
        AcceptSignIn();
        var auth = ThriftServer.Instance.QueueRequest(AuthManager.CreateDATAuthRequest("device"));
        for (var i = 0; i < 2; i++)
        {
            Until(() => screens.Popup == "Sign-in failed");
            Assert.False(ThriftServer.Instance.IsAuthenticated);
            screens.Press("RETRY");
        }
        Until(() => auth.Done);
        Assert.True(ThriftServer.Instance.IsAuthenticated);
    }

    [Theory]
    [InlineData("Content-Type: text/html")]
    [InlineData("Content-Type: application/x-thrift-tiny; charset=utf-8")]
    [InlineData("X-No-Type: 1")]
    public void A_response_of_unknown_type_fails_the_request_but_not_the_queue(string type)
    {
        _server.Next("<html>"u8.ToArray(), Success, type);
        _server.Next(Tiny(new WhoAmiResponse(), new Player()), Success, TinyType);
        Assert.True(Send().Failed);
        Assert.False(Send().Failed);
    }

    [Fact]
    public void Responses_in_all_formats_are_read()
    {
        var compact = new TCompactProtocol();
        var json = new TJSONProtocol();
        foreach (var protocol in new TProtocol[] { compact, json })
        {
            new WhoAmiResponse().Write(protocol);
            new Player { LeaderHeroId = protocol.GetType().Name }.Write(protocol);
        }
        _server.Next(compact.Written.ToArray(), Success, "Content-Type: application/x-thrift");
        Assert.False(Send().Failed);
        Assert.Equal("TCompactProtocol", ProfileManager.Player.LeaderHeroId);
        _server.Next(json.Written.ToArray(), Success, "Content-Type: application/json");
        Assert.False(Send().Failed);
        Assert.Equal("TJSONProtocol", ProfileManager.Player.LeaderHeroId);
    }

    [Fact]
    public void Before_the_sign_in_only_requests_without_a_session_start()
    {
        var waiting = ThriftServer.Instance.Send(new WhoAmiRequest());
        AcceptSignIn();
        _server.Next(Tiny(new WhoAmiResponse(), new Player()), Success, TinyType);
        var auth = ThriftServer.Instance.QueueRequest(AuthManager.CreateDATAuthRequest("device"));
        Until(() => auth.Done);
        Assert.False(waiting.Done);
        Until(() => waiting.Done);
        Assert.Contains(Protocol_AuthConstants.WhoAmiUrl, _server.Requests[^1]);
        Assert.Contains("Authorization: Bearer token", _server.Requests[^1]);
        Assert.Equal("token", ThriftServer.GetCachedSessionToken());
    }
}
