using Vantorial.Engine;

namespace QV;

/// <summary>
/// Where the game server is: a setting of the launch. Over the network it has to be https; only this machine may be
/// talked to in clear.
/// </summary>
public sealed class ServerAddress
{
    private const string ApiPath = "api/", PingPage = "ping.html";

    private readonly Func<Uri>? _find;
    private readonly Uri? _root;
    private Work<Uri>? _search;

    /// <summary>Where the server listens that is started by itself.</summary>
    public ServerAddress() : this(new Uri("http://127.0.0.1:8080/")) { }

    public ServerAddress(Uri root) => _root = Check(root);

    /// <param name="find">Finds or starts the server, on a worker, when somebody first wants to talk to it. One that fails is called again.</param>
    public ServerAddress(Func<Uri> find) => _find = find;

    public static ServerAddress Current => World.Current.Service<ServerAddress>();

    /// <summary>Until then there are no addresses: <see cref="Search"/>.</summary>
    public bool IsKnown => _root is not null || _search is { Done: true, Error: null };

    /// <summary>A small page that is there when the network is.</summary>
    public Uri Ping => new(Root, PingPage);

    private Uri Root => _root ?? _search?.Result ?? throw new InvalidOperationException("nobody has looked for the server yet");

    public Work<Uri> Search() => _search = World.Current.Service<Workers>().Run(() => Check(_find!()));

    public Uri ForApi(string path) => new(Root, ApiPath + path);

    public static bool IsAllowed(Uri address) => address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback);

    private static Uri Check(Uri root)
    {
        if (!IsAllowed(root)) throw new ArgumentException($"{root} must begin with https://; only this machine may be reached by http://");
        return root.AbsoluteUri.EndsWith('/') ? root : new(root.AbsoluteUri + "/");
    }
}
