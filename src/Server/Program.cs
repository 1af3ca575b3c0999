using System.Net;
using QV.Server;

const string Help = """
    dotnet run --project src/Server -- [options]
      --content FOLDER    the release to serve (out/content)
      --players FILE      where players are kept (out/players.db)
      --port N            the port (8080)
      --address IP        who gets in: 0.0.0.0 for everybody (127.0.0.1)
      --developer         switches for developers, below /developer/
    """;

var options = new ServerOptions { Content = "out/content", Players = "out/players.db", Port = 8080 };
for (var i = 0; i < args.Length; i++)
{
    var value = i + 1 < args.Length ? args[i + 1] : "";
    switch (args[i])
    {
        case "--developer": options = options with { IsDeveloper = true }; continue;
        case "--content" when value != "": options = options with { Content = value }; break;
        case "--players" when value != "": options = options with { Players = value }; break;
        case "--port" when ushort.TryParse(value, out var port): options = options with { Port = port }; break;
        case "--address" when IPAddress.TryParse(value, out var address): options = options with { Address = address }; break;
        default:
            Console.Error.WriteLine($"{args[i]} {value} is not understood\n{Help}");
            return 2;
    }
    i++;
}

try
{
    using var server = GameServer.Start(options);
    Console.WriteLine($"serving at {server.Address}; Ctrl+C ends it");
    using var ended = new ManualResetEventSlim();
    Console.CancelKeyPress += (_, pressed) =>
    {
        pressed.Cancel = true;
        ended.Set();
    };
    AppDomain.CurrentDomain.ProcessExit += (_, _) => ended.Set();
    ended.Wait();
    return 0;
}
catch (IOException error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
