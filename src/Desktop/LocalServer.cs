using System.Security.Cryptography;
using QV.Server;
using Vantorial.Engine;

namespace Vantorial.Desktop;

/// <summary>
/// Runs the game's server in this process, on a free port of the loopback interface. It starts with the game's first
/// request, so scenes without requests don't need it.
/// </summary>
internal sealed class LocalServer : IDisposable
{
    private readonly string _players = Path.Combine(World.Current.Service<Device>().DataFolder, "players.db");

    /// <summary>
    /// Whether to start a developer server. The debug options, the tools of the safe mode and some pages of the gallery need
    /// one, for example to change the time or to spawn a raid boss.
    /// </summary>
    public bool HasTools { get; set; } =
        QV.DebugOptions.ShowDebugOptions || QV.StartupManager.Instance.StartsInSafeMode
            || World.Current.Service<StoredSettings>().Has(QV.StartupManager.SAFE_MODE_KEY);

    /// <summary>Proves to the server that the requests of the maker's SDK come from the game.</summary>
    public string SdkToken { get; } = Convert.ToHexString(RandomNumberGenerator.GetBytes(16));

    private readonly PictureCache _pictures = World.Current.Service<PictureCache>();
    private readonly Lock _lock = new();
    private readonly CancellationTokenSource _stopping = new();
    private GameServer? _server;
    private bool _isDisposed;

    /// <summary>Starts the server if it isn't running. After a failure, the next call tries again.</summary>
    public Uri Start()
    {
        lock (_lock)
        {
            // The background start can come after the window has closed.
            ObjectDisposedException.ThrowIf(_isDisposed, this);
            _pictures.MakeRoom();
            _server ??= GameServer.Start(new() { Players = _players, IsDeveloper = HasTools, SdkToken = SdkToken, Stopping = _stopping.Token });
            return _server.Address;
        }
    }

    public void Dispose()
    {
        _stopping.Cancel();
        lock (_lock)
        {
            _isDisposed = true;
            _server?.Dispose();
        }
    }
}
