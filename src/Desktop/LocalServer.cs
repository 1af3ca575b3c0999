using QV.Server;
using Vantorial.Engine;

namespace Vantorial.Desktop;

/// <summary>
/// The game's server inside this program, on a free port that only this machine reaches. It starts when the game first
/// talks to it; scenes that need none go without.
/// </summary>
internal sealed class LocalServer : IDisposable
{
    private readonly string _players = Path.Combine(World.Current.Service<Device>().DataFolder, "players.db");
    /// <summary>The tools of a game that won't start need a server that lets them work: time travel, a new account.</summary>
    private readonly bool _hasTools = QV.StartupManager.Instance.StartsInSafeMode || World.Current.Service<StoredSettings>().Has(QV.StartupManager.SAFE_MODE_KEY);

    private readonly Lock _lock = new();
    private GameServer? _server;

    /// <summary>One that could not start is started again the next time.</summary>
    public Uri Start()
    {
        lock (_lock) return (_server ??= GameServer.Start(new() { Players = _players, IsDeveloper = _hasTools })).Address;
    }

    public void Dispose()
    {
        lock (_lock) _server?.Dispose();
    }
}
