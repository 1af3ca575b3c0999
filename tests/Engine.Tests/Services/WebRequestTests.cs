using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;

namespace Vantorial.Engine.Tests.Services;

public sealed class WebRequestTests
{
    private static void Wait(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, 60_000));

    [Fact]
    public async Task A_request_sends_only_the_given_headers_and_body()
    {
        using var server = SingleResponseServer.Text(
            "HTTP/1.1 200 OK\r\nX-Success: \r\nSet-Cookie: a=b\r\nContent-Type: application/x-thrift-tiny\r\nContent-Length: 3\r\n\r\nyes");
        using var request = WebRequest.Post(server.Address, Encoding.ASCII.GetBytes("hello")).With("Content-Type", "application/x-thrift-tiny")
            .With("Cookie", "a=b").Send();
        Wait(() => request.Done);
        Assert.Equal((200, null, "yes", "", 5L, 3L), (request.Status, request.Error, Encoding.ASCII.GetString(request.ResponseBody),
            request.GetResponseHeader("x-success"), request.BytesSent, request.BytesReceived));
        var text = await server.Asked;
        Assert.Contains("Content-Type: application/x-thrift-tiny\r\n", text);
        Assert.Contains("Cookie: a=b\r\n", text);
        Assert.DoesNotContain("Accept-Encoding", text);
    }

    [Fact]
    public async Task A_request_without_a_body_can_name_a_content_type()
    {
        using var server = SingleResponseServer.Text("HTTP/1.1 204 No Content\r\n\r\n");
        using var request = WebRequest.Get(server.Address).With("Content-Type", "application/json").Send();
        Wait(() => request.Done);
        Assert.Contains("Content-Type: application/json\r\n", await server.Asked);
    }

    [Fact]
    public void The_byte_counter_shows_progress_and_stalls()
    {
        using var server = new SingleResponseServer(SingleResponseServer.Head(200, 8), "half"u8.ToArray(), "half"u8.ToArray());
        using var request = WebRequest.Get(server.Address).Send();
        server.GoOn();
        Wait(() => request.BytesReceived == 4);
        Assert.Equal((8L, false), (request.BytesExpected, request.Done));
        server.GoOn();
        Wait(() => request.Done);
        Assert.Equal((8L, null), (request.BytesReceived, request.Error));
    }

    [Theory]
    [InlineData("HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone", 404, "gone")]
    [InlineData("HTTP/1.1 302 Found\r\nLocation: http://127.0.0.1:1/\r\nContent-Length: 0\r\n\r\n", 302, "")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\ncut", 0, "")]
    [InlineData("what?\r\n\r\n", 0, "")]
    public void An_error_status_or_incomplete_response_is_an_error(string answer, int status, string body)
    {
        using var server = SingleResponseServer.Text(answer);
        using var request = WebRequest.Get(server.Address).Send();
        Wait(() => request.Done);
        Assert.Equal((status, body), (request.Status, Encoding.ASCII.GetString(request.ResponseBody)));
        Assert.NotNull(request.Error);
    }

    [Fact]
    public void A_response_that_is_too_large_is_an_error()
    {
        using var announced = SingleResponseServer.Text($"HTTP/1.1 200 OK\r\nContent-Length: {(256 << 20) + 1}\r\n\r\n1");
        using var endless = SingleResponseServer.Text("HTTP/1.1 200 OK\r\n\r\n12345");
        foreach (var request in new[] { WebRequest.Get(announced.Address), new("GET", endless.Address) { MaxResponse = 4 } })
        {
            request.Send();
            Wait(() => request.Done);
            Assert.Contains($"more than {request.MaxResponse} bytes", request.Error);
        }
    }

    [Theory]
    [InlineData("http://127.0.0.1:1/")]
    [InlineData("ftp://127.0.0.1/")]
    public void A_failed_connection_is_an_error(string address)
    {
        using var request = WebRequest.Get(new(address)).Send();
        Wait(() => request.Done);
        Assert.Equal(0, request.Status);
        Assert.NotNull(request.Error);
    }

    [Fact]
    public async Task The_error_tells_what_is_wrong_with_a_certificate()
    {
        using var key = RSA.Create();
        using var certificate = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1)
            .CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var request = WebRequest.Get(new($"https://{IPAddress.Loopback}:{((IPEndPoint)listener.LocalEndpoint).Port}/")).Send();
        using var client = await listener.AcceptTcpClientAsync();
        await using var secure = new SslStream(client.GetStream());
        await Record.ExceptionAsync(() => secure.AuthenticateAsServerAsync(certificate));
        Wait(() => request.Done);
        Assert.Contains("certificate is invalid", request.Error);
    }

    [Fact]
    public void A_server_on_this_machine_is_reached_without_the_proxy()
    {
        var originalProxy = HttpClient.DefaultProxy;
        HttpClient.DefaultProxy = new WebProxy("http://127.0.0.1:1");
        try
        {
            using var server = SingleResponseServer.Text("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
            using var request = WebRequest.Get(server.Address).Send();
            Wait(() => request.Done);
            Assert.Equal((200, null), (request.Status, request.Error));
        }
        finally { HttpClient.DefaultProxy = originalProxy; }
    }

    [Fact]
    public void A_cancelled_request_ends()
    {
        using var server = new SingleResponseServer();
        var request = WebRequest.Get(server.Address).Send();
        request.Dispose();
        Wait(() => request.Done);
        Assert.Equal("Request aborted", request.Error);
    }

    private sealed class SlowNetwork : Network
    {
        public override double DelayOf(WebRequest request) => 2;
    }

    [Fact]
    public void Simulated_delays_use_the_clock_of_the_world()
    {
        var time = new ManualTime();
        using var world = new World(time);
        world.Provide<Network>(new SlowNetwork());
        world.Provide(new Workers { RunsSynchronously = true });
        using var server = SingleResponseServer.Text("HTTP/1.1 200 OK\r\nContent-Length: 3\r\n\r\nyes");
        using var request = WebRequest.Get(server.Address).Send();
        time.Advance(1.9);
        Assert.False(request.Done);
        time.Advance(0.1);
        Assert.Equal((true, 200), (request.Done, request.Status));
    }
}
