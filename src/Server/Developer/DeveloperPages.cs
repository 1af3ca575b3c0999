using System.Globalization;
using Microsoft.AspNetCore.Http;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Wire;

namespace QV.Server;

/// <summary>
/// Developer functions over HTTP: curl -X POST "ADDRESS/developer/fault?kind=stall&amp;path=inbox". They exist
/// only where the server was started for developers.
/// </summary>
internal static class DeveloperPages
{
    private const string Help = """
        POST fault?kind=Unavailable|Stall|StallHalfway|Break|LoseResponse|TruncateResponse|CorruptResponse&path=PART&times=N
        POST fault?reason=REASON&path=PART&times=N      responds with that error
        POST fault?text=TEXT&status=N&path=PART&times=N answers reports, such as those to /collect
        POST release                                    ends all faults, and lets stalled requests go on
        POST clock?hours=H                              shifts the server's clock against the real one
        POST grant?player=NAME&type=Currency&id=gold&amount=N
        POST link?to=LINK                               new installations open it, if the maker's SDK is on
        POST profile?player=NAME                        replaces the members that the body holds: {"181":{"rec":…}}
        """;

    public static async Task Serve(GameServer server, HttpContext context, string page)
    {
        var query = context.Request.Query;
        string Value(string name, string otherwise = "") => query.TryGetValue(name, out var value) ? value.ToString() : otherwise;
        int Number(string name, int otherwise) => int.Parse(Value(name, otherwise.ToString(CultureInfo.InvariantCulture)), CultureInfo.InvariantCulture);
        Player PlayerIn(GameState game) => game.FindByName(Value("player")) ?? throw new FormatException($"nobody is called \"{Value("player")}\"");
        var text = "done\n";
        try
        {
            switch (HttpMethods.IsPost(context.Request.Method) ? page : "")
            {
                case "fault" when Value("reason") is { Length: > 0 } reason:
                    server.Faults.Inject(Enum.Parse<ErrorReason>(reason, ignoreCase: true), Value("path"), Number("times", 1));
                    break;
                case "fault" when query.ContainsKey("text"):
                    server.Faults.InjectAnswer(Value("text"), Number("status", 200), Value("path"), Number("times", 1));
                    break;
                case "fault":
                    server.Faults.Inject(Enum.Parse<FaultKind>(Value("kind"), ignoreCase: true), Value("path"), Number("times", 1));
                    break;
                case "release":
                    server.Faults.Clear();
                    break;
                case "link":
                    server.InstallationLink = Value("to");
                    break;
                case "clock":
                    server.Clock.Shift = TimeSpan.FromHours(double.Parse(Value("hours"), CultureInfo.InvariantCulture));
                    break;
                case "grant":
                    server.Change(game =>
                        PlayerIn(game).Grant(new Reward(Value("id"), Enum.Parse<LootItemType>(Value("type"), ignoreCase: true), Number("amount", 1))));
                    break;
                case "profile":
                    using (var body = new MemoryStream())
                    {
                        await context.Request.Body.CopyToAsync(body, context.RequestAborted);
                        server.Change(game =>
                        {
                            var player = PlayerIn(game);
                            player.Profile.Read(new TJSONProtocol(body.ToArray()));
                            player.Link();
                        });
                    }
                    break;
                default:
                    text = Help;
                    break;
            }
        }
        catch (Exception error) when (error is ArgumentException or FormatException or OverflowException or TProtocolException)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            text = $"{error.Message}\n{Help}";
        }
        await context.Response.WriteAsync(text, context.RequestAborted);
    }
}
