using Vantorial.Engine;

namespace QV;

/// <summary>
/// Where the game server is: a setting of the launch. Over the network it has to be https; only this machine may be
/// talked to in clear.
/// </summary>
public sealed class ServerAddress
{
    private const string ApiPath = "api/", PingPage = "ping.html";

    private readonly Lazy<Work<Uri>>? _search;
    private readonly Uri? _root;

    /// <summary>Where the server listens that is started by itself.</summary>
    public ServerAddress() : this(new Uri("http://127.0.0.1:8080/")) { }

    public ServerAddress(Uri root) => _root = Check(root);

    /// <param name="find">Finds or starts the server, on a worker, when somebody first wants to talk to it.</param>
    public ServerAddress(Func<Uri> find) => _search = new(() => World.Current.Service<Workers>().Run(() => Check(find())));

    public static ServerAddress Current => World.Current.Service<ServerAddress>();

    /// <summary>Before that, asking for an address waits.</summary>
    public bool IsKnown => _root is not null || _search!.Value.Done;

    /// <summary>A small page that is there when the network is.</summary>
    public Uri Ping => new(Root, PingPage);

    private Uri Root => _root ?? _search!.Value.Result;

    public Uri ForApi(string path) => new(Root, ApiPath + path);

    public static bool IsAllowed(Uri address) => address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback);

    private static Uri Check(Uri root)
    {
        if (!IsAllowed(root)) throw new ArgumentException($"{root} must begin with https://; only this machine may be reached by http://");
        return root.AbsoluteUri.EndsWith('/') ? root : new(root.AbsoluteUri + "/");
    }
}
