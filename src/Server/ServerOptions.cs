using System.Net;

namespace QV.Server;

public sealed record ServerOptions
{
    /// <summary>Where the content compiler has put its release; every build puts one beside the program.</summary>
    public string Content { get; init; } = Path.Combine(AppContext.BaseDirectory, "release");

    /// <summary>The file of all players; null forgets them when the server ends.</summary>
    public string? Players { get; init; }

    /// <summary>Only this machine gets in, unless somebody opens the door.</summary>
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>0 takes a free one.</summary>
    public int Port { get; init; }

    /// <summary>Lets requests go wrong, time travel, and players change or begin anew on demand.</summary>
    public bool IsDeveloper { get; init; }

    /// <summary>Asks all players to come back later.</summary>
    public bool IsInMaintenance { get; init; }

    /// <summary>Bytes, unpacked.</summary>
    public int LargestRequest { get; init; } = 4 << 20;

    public Action<string> Log { get; init; } = Console.Error.WriteLine;
}
