using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Microsoft.Data.Sqlite;
using QV.Server;

#if DEBUG
const string Command = "dotnet run --project src/Server --";
#else
const string Command = "Vantorial.Server";
#endif
const string Help = $"""
    {Command} [options]
      --content FOLDER    the release to serve (the one that was built with the program)
      --players FILE      where players are kept (out/players.db)
      --port N            the port (8080)
      --address IP        the address to listen on (127.0.0.1); 0.0.0.0 accepts other machines
      --host NAME         a name under which browsers may open the pages for developers
      --sdk-token TEXT    the key that games need for the maker's SDK, as their stored setting OSTRIM_TOKEN
      --maintenance       refuses all players with a message
      --developer         enables developer functions below /developer/, and lists players at /customerservice/ and events at /events/.
                          Never use this where strangers play: it lets everybody take everything
    """;

var options = new ServerOptions { Players = "out/players.db", Port = 8080 };
for (var i = 0; i < args.Length; i++)
{
    var value = i + 1 < args.Length ? args[i + 1] : "";
    switch (args[i])
    {
        case "--help" or "-h":
            Console.WriteLine(Help);
            return 0;
        case "--maintenance": options = options with { IsInMaintenance = true }; continue;
        case "--developer": options = options with { IsDeveloper = true }; continue;
        case "--content" when value != "": options = options with { Content = value }; break;
        case "--players" when value != "": options = options with { Players = value }; break;
        case "--host" when value != "": options = options with { HostNames = [.. options.HostNames, value] }; break;
        case "--sdk-token" when value != "": options = options with { SdkToken = value }; break;
        case "--port" when ushort.TryParse(value, out var port): options = options with { Port = port }; break;
        case "--address" when IPAddress.TryParse(value, out var address): options = options with { Address = address }; break;
        default:
            Console.Error.WriteLine($"{args[i]} {value} is not a valid option\n{Help}");
            return 2;
    }
    i++;
}

try
{
    using var ended = new ManualResetEventSlim();
    void End(PosixSignalContext signal)
    {
        signal.Cancel = true;
        ended.Set();
    }
    // The shell and the system both report a closed terminal. The second signal comes while the server closes.
    using var closedTerminal = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
    using var server = GameServer.Start(options);
    Console.WriteLine($"serving at {server.Address}; Ctrl+C ends it");
    Console.WriteLine($"players in {Path.GetFullPath(options.Players)}: {server.Query(static game => game.CountPlayers())}");
#if DEBUG
    // Published servers get new content with a new version.
    Console.WriteLine($"changed content is published by: dotnet run --project src/Content -- build {options.Content}");
#endif
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
    using var termination = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
    ended.Wait();
    return 0;
}
catch (SocketException error)
{
    Console.Error.WriteLine(error.SocketErrorCode switch
    {
        SocketError.AddressNotAvailable => $"{options.Address} is no address of this machine. Choose another one with --address.",
        SocketError.AccessDenied => $"This user may not listen on port {options.Port}. Choose one from 1024 up with --port.",
        _ => error.Message,
    });
    return 1;
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException or SqliteException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
