using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Starts the game several times on one machine, each time connected to some server.</summary>
public sealed class ServerFolderTests : IDisposable
{
    private const string Home = "http://127.0.0.1:8080/", Friend = "https://friend.example/", Stranger = "https://stranger.example/";

    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-servers-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private T Play<T>(string server, Func<T> play)
    {
        using var world = new World(new ManualTime());
        world.Provide<Device>(new Machine(_folder));
        world.Provide(new ServerAddress(new Uri(server)));
        return play();
    }

    private string KeyFor(string server) => Play(server, static () =>
    {
        AuthManager.Instance.InitializeDAT();
        return AuthManager.Instance.DeviceAuthToken.CachedDAT!;
    });

    private string EventsOf(string server) => Directory.CreateDirectory(Path.Combine(_folder, "events", server)).FullName;

    [Theory]
    [InlineData(Home, "")]
    [InlineData("https://localhost/", "")]
    [InlineData("http://[::1]:8080/", "")]
    [InlineData(Friend, "servers/friend.example-443")]
    [InlineData("https://FRIEND.example:443/game", "servers/friend.example-443")]
    [InlineData("https://friend.example:444/", "servers/friend.example-444")]
    [InlineData("https://[2001:DB8:0::1]/", "servers/[2001-db8--1]-443")]
    public void Servers_on_other_machines_have_a_folder_of_their_own(string server, string folder)
    {
        var path = Play(server, static () => ServerAddress.Current.PathOf("till.json"));
        Assert.Equal(Path.Combine([_folder, .. folder.Split('/'), "till.json"]), path);
        Assert.True(Directory.Exists(Path.GetDirectoryName(path)));
    }

    [Fact]
    public void No_server_gets_the_key_or_the_session_of_another_one()
    {
        var keys = new[] { Home, Friend, Stranger }.Select(KeyFor).ToList();
        Assert.Distinct(keys);
        Assert.Equal(keys, new[] { Home, Friend, Stranger }.Select(KeyFor));

        Play(Friend, static () =>
        {
            ThriftServer.SetCachedSessionToken("secret");
            return true;
        });
        Assert.Equal(["", "", "secret"], new[] { Home, Stranger, Friend }.Select(server => Play(server, ThriftServer.GetCachedSessionToken)));
    }

    /// <summary>Earlier versions kept one session, with the name of its server.</summary>
    [Theory]
    [InlineData(Home, "127.0.0.1-8080", "secret")]
    [InlineData(Friend, "friend.example-443", "secret")]
    [InlineData(Home, "friend.example-443", "")]
    [InlineData(Stranger, "friend.example-443", "")]
    public void Only_its_server_gets_the_session_of_an_earlier_version(string server, string issuer, string sent)
    {
        Play(Home, () =>
        {
            var settings = World.Current.Service<StoredSettings>();
            settings.Set(ThriftServer.SESSION_TOKEN_KEY, "secret");
            settings.Set("SESSION_SERVER", issuer);
            return true;
        });
        Assert.Equal([sent, sent], new[] { server, server }.Select(address => Play(address, ThriftServer.GetCachedSessionToken)));
        Assert.Equal(server == Home ? sent : "", Play(Home, ThriftServer.GetCachedSessionToken));
    }

    /// <summary>The price of a lost battle is a text of the server's, and the game shows it at the next start.</summary>
    [Fact]
    public void What_the_game_remembers_about_players_of_one_server_is_not_used_on_others()
    {
        Assert.Equal("4 Stamina", Play(Stranger, static () =>
        {
            ServerAddress.Current.Settings.Set("openBattlePrice_", "4 Stamina");
            return InterruptedBattle.LostPrice;
        }));
        Assert.Equal(["", "", "4 Stamina"], new[] { Home, Friend, Stranger }.Select(server => Play(server, static () => InterruptedBattle.LostPrice)));
    }

    /// <summary>In earlier versions, all servers got the same key.</summary>
    [Fact]
    public void Who_has_played_on_a_server_with_an_earlier_version_keeps_the_account_there()
    {
        var key = KeyFor(Home);
        EventsOf("friend.example-443");
        Assert.Equal(key, KeyFor(Friend));
        var other = KeyFor(Stranger);
        Assert.NotEqual(key, other);
        // Playing there creates this folder too.
        EventsOf("stranger.example-443");
        Assert.Equal(other, KeyFor(Stranger));
    }

    [Fact]
    public void An_account_that_can_not_be_copied_now_is_copied_at_the_next_start()
    {
        var key = KeyFor(Home);
        EventsOf("friend.example-443");
        // Nobody can read a folder like a file.
        var obstacle = Directory.CreateDirectory(Path.Combine(_folder, "victory.json"));
        var error = Assert.Throws<InaccessibleFileException>(() => Play(Friend, static () => ServerAddress.Current.PathOf("till.json")));
        Assert.Equal(obstacle.FullName, error.Path);
        Assert.Empty(Directory.EnumerateFileSystemEntries(Path.Combine(_folder, "servers")));
        obstacle.Delete();
        Assert.Equal(key, KeyFor(Friend));
    }

    private sealed class Machine(string folder) : Device
    {
        public override string DataFolder => folder;
    }
}
