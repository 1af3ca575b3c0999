using System.Net;
using System.Security.Cryptography;

namespace QV.Server;

public sealed record ServerOptions
{
    /// <summary>The folder with the compiled content. Every build writes one beside the program.</summary>
    public string Content { get; init; } = Path.Combine(AppContext.BaseDirectory, "release");

    /// <summary>The database file. If null, players are kept in memory only.</summary>
    public string? Players { get; init; }

    /// <summary>The address to listen on. By default only this machine can connect.</summary>
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>0 chooses a free port.</summary>
    public int Port { get; init; }

    /// <summary>Enables the developer functions: fault injection, a shifted clock, and changing or resetting players.</summary>
    public bool IsDeveloper { get; init; }

    /// <summary>
    /// The names under which browsers may open the pages for developers, besides "localhost" and plain addresses. Other names
    /// could be those of a web page that resolves its own name to this server.
    /// </summary>
    public IReadOnlyList<string> HostNames { get; init; } = [];

    /// <summary>Refuses all players with a maintenance message.</summary>
    public bool IsInMaintenance { get; init; }

    /// <summary>The largest request body in bytes, after decompression.</summary>
    public int LargestRequest { get; init; } = 4 << 20;

    public ServerClock Clock { get; init; } = new();

    /// <summary>The source of all draws. Requests are served one after another, so they can share it.</summary>
    public Random Random { get; init; } = new();

    /// <summary>Reads the receipts of purchases with money. By default, those of the server's own billing service.</summary>
    public IReceiptReader Receipts { get; init; } = new SignedReceipts();

    /// <summary>
    /// The key with which the maker's SDK identifies the game. A program that starts the server for itself hands it to the game.
    /// </summary>
    public string SdkToken { get; init; } = Convert.ToHexString(RandomNumberGenerator.GetBytes(16));

    /// <summary>Ends a start that waits until it is clear whether the file of the players can be read.</summary>
    public CancellationToken Stopping { get; init; }

    /// <summary>The delays and errors that developers simulate.</summary>
    internal Simulation Simulation { get; init; } = new();

    public Action<string> Log { get; init; } = Console.Error.WriteLine;
}
