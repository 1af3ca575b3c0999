using QV.Server;
using Vantorial.Engine;

namespace Vantorial.Desktop;

/// <summary>
/// The game's server inside this program, on a free port that only this machine reaches. It starts when the game first
/// talks to it; scenes that need none go without.
/// </summary>
internal sealed class LocalServer : IDisposable
{
    private readonly Lazy<GameServer> _server;

    public LocalServer()
    {
        var players = Path.Combine(World.Current.Service<Device>().DataFolder, "players.db");
        _server = new(() => GameServer.Start(new() { Players = players }));
    }

    public Uri Start() => _server.Value.Address;

    public void Dispose()
    {
        if (_server.IsValueCreated) _server.Value.Dispose();
    }
}
