using Vantorial.Engine;

namespace QV;

/// <summary>
/// Where the game server is: a setting of the launch. The world's default is the local server that the program starts.
/// Over the network it has to be https; only this machine may be talked to in clear.
/// </summary>
public sealed class ServerAddress
{
    private const string ApiPath = "api/", PingPage = "ping.html";

    private readonly Uri _root;

    public ServerAddress() : this(new("http://127.0.0.1:8080/")) { }

    public ServerAddress(Uri root)
    {
        if (!IsAllowed(root)) throw new ArgumentException($"{root} must begin with https://; only this machine may be reached by http://");
        _root = root.AbsoluteUri.EndsWith('/') ? root : new(root.AbsoluteUri + "/");
    }

    public static ServerAddress Current => World.Current.Service<ServerAddress>();

    /// <summary>A small page that is there when the network is.</summary>
    public Uri Ping => new(_root, PingPage);

    public Uri ForApi(string path) => new(_root, ApiPath + path);

    public static bool IsAllowed(Uri address) => address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback);
}
