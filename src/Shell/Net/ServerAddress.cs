using Vantorial.Engine;

namespace QV;

/// <summary>
/// The address of the game server, from the launch options. Remote servers need https; only this machine may use
/// http.
/// </summary>
public sealed class ServerAddress : IDisposable
{
    private const string ApiPath = "api/", PingPage = "ping.html", CollectorPath = "collect", SupportPage = "customerservice/", Pages = "pages/";
    private const string Setting = "ServerEnvironment";

    private const string SdkTokenSetting = "OSTRIM_TOKEN";

    private readonly Func<Uri>? _find;
    private readonly Uri? _root;
    private Work<Uri>? _search;
    private StoredSettings? _settings;

    /// <summary>The default address of a server on this machine.</summary>
    public ServerAddress() : this(new Uri("http://127.0.0.1:8080/")) { }

    public ServerAddress(Uri root) => _root = Check(root);

    /// <param name="find">Finds or starts the server on a worker thread, on first use. Called again after a
    /// failure.</param>
    public ServerAddress(Func<Uri> find) => _find = find;

    public static ServerAddress Current => World.Current.Service<ServerAddress>();

    /// <summary>The address of another server, used from the next start on. Null for the built-in one.</summary>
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

    /// <summary>
    /// Whether the search has succeeded. The addresses are not available before: see <see cref="Search"/>.
    /// </summary>
    public bool IsKnown => _root is not null || _search is { Done: true, Error: null };

    /// <summary>A small page for testing the connection.</summary>
    public Uri Ping => new(Root, PingPage);

    /// <summary>Receives the events of the analytics.</summary>
    public Uri Collector => new(Root, CollectorPath);

    /// <summary>The page that shows developers what games report.</summary>
    public Uri Events => new(Root, "events/");

    /// <summary>Receives what another company would have been told.</summary>
    public Uri ForOutside(string company) => new(Root, $"outside/{company}");

    /// <summary>The service of the maker's SDK.</summary>
    public Uri Sdk => Root;

    /// <summary>Proves to this service that its requests come from the game. For other servers than the built-in one, it is a stored setting.</summary>
    public string SdkToken { get => field ?? World.Current.Service<StoredSettings>().GetText(SdkTokenSetting); init; }

    /// <summary>A name for files that only this server may get. The built-in server has one name, although its port changes.</summary>
    public string FolderName => _root is null ? "local" : $"{_root.Host.Replace(':', '-')}-{_root.Port}";

    /// <summary>
    /// Returns the path of a file that servers of others may not get, such as the key to the player's account. Servers on this
    /// machine share theirs.
    /// </summary>
    /// <exception cref="InaccessibleFileException">The server's folder can't be created.</exception>
    public string PathOf(string file)
    {
        var data = World.Current.Service<Device>().DataFolder;
        return Path.Combine(IsOwn ? data : ServerFolder.Open(data, FolderName), file);
    }

    /// <summary>
    /// Stores what the device remembers about the players of this server. Servers of others have a file of their own, since the values
    /// contain ids and texts from the server.
    /// </summary>
    public StoredSettings Settings => _settings ??= IsOwn ? World.Current.Service<StoredSettings>() : new(PathOf("settings.json"));

    private bool IsOwn => _root is null or { IsLoopback: true };

    /// <summary>Returns a page for players, such as "help", in the active language.</summary>
    public Uri ForPage(string page) => new(Root, $"{Pages}{LocalizationManager.ActiveLanguage}/{page}");

    /// <summary>Returns the support page, for the player of the given device if there is a code.</summary>
    public Uri ForSupport(string? deviceCode) =>
        new(Root, string.IsNullOrEmpty(deviceCode) ? SupportPage : $"{SupportPage}#/users/{Uri.EscapeDataString(deviceCode)}");

    private Uri Root => _root ?? _search?.Result ?? throw new InvalidOperationException("nobody has looked for the server yet");

    void IDisposable.Dispose() => _settings?.Save();

    public Work<Uri> Search() => _search = World.Current.Service<Workers>().Run(() => Check(_find!()));

    public Uri ForApi(string path) => new(Root, ApiPath + path);

    /// <returns>Null for texts that are not a valid or allowed address.</returns>
    public static Uri? Read(string text) => Uri.TryCreate(text, UriKind.Absolute, out var address) && IsAllowed(address) ? address : null;

    public static bool IsAllowed(Uri address) => address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback);

    private static Uri Check(Uri root)
    {
        if (!IsAllowed(root)) throw new ArgumentException($"{root} must begin with https://; only this machine may be reached by http://");
        return root.AbsoluteUri.EndsWith('/') ? root : new(root.AbsoluteUri + "/");
    }
}
