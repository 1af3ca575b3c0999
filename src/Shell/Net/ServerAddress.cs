using Vantorial.Engine;

namespace QV;

/// <summary>
/// Where the game server is: a setting of the launch. Over the network it has to be https; only this machine may be
/// talked to in clear.
/// </summary>
public sealed class ServerAddress
{
    private const string ApiPath = "api/", PingPage = "ping.html", SupportPage = "customerservice/", Setting = "ServerEnvironment";

    private readonly Func<Uri>? _find;
    private readonly Uri? _root;
    private Work<Uri>? _search;

    /// <summary>Where the server listens that is started by itself.</summary>
    public ServerAddress() : this(new Uri("http://127.0.0.1:8080/")) { }

    public ServerAddress(Uri root) => _root = Check(root);

    /// <param name="find">Finds or starts the server, on a worker, when somebody first wants to talk to it. One that fails is called again.</param>
    public ServerAddress(Func<Uri> find) => _find = find;

    public static ServerAddress Current => World.Current.Service<ServerAddress>();

    /// <summary>Another server that this device plays at from its next start on; null for its own one.</summary>
    public static Uri? Chosen
    {
        get => Read(World.Current.Service<StoredSettings>().GetText(Setting));
        set
        {
            var settings = World.Current.Service<StoredSettings>();
            if (value is null) settings.Delete(Setting);
            else settings.Set(Setting, value.AbsoluteUri);
            settings.Save();
        }
    }

    public static string ChosenName => Chosen?.AbsoluteUri ?? "Production";

    /// <summary>Until then there are no addresses: <see cref="Search"/>.</summary>
    public bool IsKnown => _root is not null || _search is { Done: true, Error: null };

    /// <summary>A small page that is there when the network is.</summary>
    public Uri Ping => new(Root, PingPage);

    /// <summary>Where support looks after players, at the one who plays on that device.</summary>
    public Uri ForSupport(string? deviceCode) => new(Root, string.IsNullOrEmpty(deviceCode) ? SupportPage : $"{SupportPage}#/users/{Uri.EscapeDataString(deviceCode)}");

    private Uri Root => _root ?? _search?.Result ?? throw new InvalidOperationException("nobody has looked for the server yet");

    public Work<Uri> Search() => _search = World.Current.Service<Workers>().Run(() => Check(_find!()));

    public Uri ForApi(string path) => new(Root, ApiPath + path);

    /// <returns>Null for what is no address, or none that is allowed.</returns>
    public static Uri? Read(string text) => Uri.TryCreate(text, UriKind.Absolute, out var address) && IsAllowed(address) ? address : null;

    public static bool IsAllowed(Uri address) => address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback);

    private static Uri Check(Uri root)
    {
        if (!IsAllowed(root)) throw new ArgumentException($"{root} must begin with https://; only this machine may be reached by http://");
        return root.AbsoluteUri.EndsWith('/') ? root : new(root.AbsoluteUri + "/");
    }
}
