using System.Collections;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Vantorial.Engine;

namespace Vantorial.Engine.Tests.Services;

public sealed class ServiceTests : IDisposable
{
    private readonly World _world = new(new ManualTime());
    private readonly string _folder = Directory.CreateTempSubdirectory("services").FullName;

    public void Dispose()
    {
        _world.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Settings_outlive_the_game_and_a_damaged_file_counts_as_none()
    {
        var file = Path.Combine(_folder, "settings.json");
        using (var settings = new StoredSettings(file))
        {
            settings.Set("name", "Tansy");
            settings.Set("level", 7);
            settings.Set("volume", 0.1f);
            settings.Set("gone", 1);
            settings.Delete("gone");
        }
        var again = new StoredSettings(file);
        Assert.Equal(("Tansy", 7, 0.1f, false, 5), (again.GetText("name"), again.GetInt("level"), again.GetFloat("volume"), again.Has("gone"), again.GetInt("gone", 5)));
        if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));

        File.WriteAllText(file, "{\"name\":");
        Assert.False(new StoredSettings(file).Has("name"));
    }

    private sealed class Waiter : Component;

    [Fact]
    public void Routines_wait_for_work_that_knows_its_world()
    {
        World? seen = null;
        IEnumerator Steps()
        {
            var work = _world.Service<Workers>().Run(() => seen = World.Current);
            yield return work;
            Assert.Same(_world, work.Result);
        }
        var routine = new SceneObject("waiter").Add<Waiter>().StartRoutine(Steps());
        for (var i = 0; i < 20_000 && !routine.Ended; i++, Thread.Sleep(1)) _world.Run();
        Assert.True(routine.Succeeded);
        Assert.Same(_world, seen);
    }

    private sealed class Browser : Device
    {
        public string? Opened;

        protected override bool Open(Uri address)
        {
            Opened = address.AbsoluteUri;
            return true;
        }
    }

    [Theory]
    [InlineData("https://example.com/a?b=1", true)]
    [InlineData("HTTP://example.com/", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("httpx://example.com", false)]
    [InlineData("calc.exe", false)]
    [InlineData(null, false)]
    public void Only_web_addresses_are_opened(string? address, bool opens)
    {
        var browser = new Browser();
        Assert.Equal(opens, browser.OpenAddress(address));
        Assert.Equal(opens, browser.Opened is not null);
    }

    /// <summary>Answers one connection with these bytes, or never.</summary>
    private static (Uri Address, Task<string> Asked) Serve(string? answer)
    {
        var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var asked = Task.Run(async () =>
        {
            using var client = await listener.AcceptTcpClientAsync();
            listener.Stop();
            var stream = client.GetStream();
            var buffer = new byte[65536];
            var text = "";
            while (!text.Contains("\r\n\r\n") || (text.Contains("Content-Length: 5") && !text.EndsWith("hello", StringComparison.Ordinal)))
                text += Encoding.ASCII.GetString(buffer, 0, await stream.ReadAsync(buffer));
            if (answer is not null) await stream.WriteAsync(Encoding.ASCII.GetBytes(answer));
            else await Task.Delay(5000);
            return text;
        });
        return (new Uri($"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/api"), asked);
    }

    private static void Wait(WebRequest request) => Assert.True(SpinWait.SpinUntil(() => request.Done, 20_000));

    [Fact]
    public async Task A_request_carries_just_what_it_was_given()
    {
        var (address, asked) = Serve("HTTP/1.1 200 OK\r\nX-Success: \r\nContent-Type: application/x-thrift-tiny\r\nContent-Length: 3\r\n\r\nyes");
        using var request = WebRequest.Post(address, Encoding.ASCII.GetBytes("hello")).With("Content-Type", "application/x-thrift-tiny").With("Cookie", "a=b").Send();
        Wait(request);
        Assert.Equal((200, null, "yes", "", 5L, 3L), (request.Status, request.Error, Encoding.ASCII.GetString(request.Answer), request.GetAnswerHeader("x-success"), request.BytesSent, request.BytesReceived));
        var text = await asked;
        Assert.Contains("Content-Type: application/x-thrift-tiny\r\n", text);
        Assert.Contains("Cookie: a=b\r\n", text);
        Assert.DoesNotContain("Accept-Encoding", text);
    }

    [Fact]
    public void A_bad_answer_or_none_is_an_error()
    {
        var (address, _) = Serve("HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone");
        using var missing = WebRequest.Get(address).Send();
        Wait(missing);
        Assert.Equal((404, "gone"), (missing.Status, Encoding.ASCII.GetString(missing.Answer)));
        Assert.NotNull(missing.Error);

        using var nobody = WebRequest.Get(new Uri("http://127.0.0.1:1/")).Send();
        Wait(nobody);
        Assert.Equal(0, nobody.Status);
        Assert.NotNull(nobody.Error);

        var stalled = WebRequest.Get(Serve(null).Address).Send();
        stalled.Dispose();
        Wait(stalled);
        Assert.Equal("Request aborted", stalled.Error);
    }
}
