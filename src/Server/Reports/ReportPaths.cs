using System.Text;
using System.Text.Json;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;

namespace QV.Server;

/// <summary>
/// Takes what games report. The client only reads the text of the answer: "200" and "400" settle a file, after any other it is
/// sent again.
/// </summary>
internal static class ReportPaths
{
    public const string Collect = "/collect", Outside = "/outside/";

    private const string Accepted = "200", Refused = "400", Unavailable = "503";
    private const int LargestReport = 1 << 20;

    private static readonly string[] Companies = ["attribution", "push"];

    public static bool Has(string path) =>
        path == Collect || (path.StartsWith(Outside, StringComparison.Ordinal) && Companies.Contains(path[Outside.Length..]));

    /// <returns>The text of the answer.</returns>
    public static async Task<string> Serve(GameServer server, ReportStore store, HttpContext context, string path)
    {
        if (await Read(context) is not { } body) return Refused;
        try { return path == Collect ? Store(server, store, body) : StoreOutside(store, path[Outside.Length..], body); }
        // Not the error itself, which can name the folder.
        catch (Exception error) when (error is SqliteException or StorageException) { return Unavailable; }
    }

    private static string Store(GameServer server, ReportStore store, byte[] body)
    {
        if (ReportedEvent.ReadAll(body) is not { } events) return Refused;
        store.Add(body, events, id => server.Query(game => game.Exists(id)));
        return Accepted;
    }

    private static string StoreOutside(ReportStore store, string company, byte[] body)
    {
        try
        {
            using var document = JsonDocument.Parse(body);
            if (document.RootElement.ValueKind != JsonValueKind.Object) return Refused;
        }
        catch (JsonException) { return Refused; }
        store.AddOutside(company, Encoding.UTF8.GetString(body));
        return Accepted;
    }

    /// <summary>Null if the body is too large.</summary>
    public static async Task<byte[]?> Read(HttpContext context)
    {
        using var body = new MemoryStream();
        var piece = new byte[16 << 10];
        for (int count; (count = await context.Request.Body.ReadAsync(piece, context.RequestAborted)) > 0;)
        {
            body.Write(piece, 0, count);
            if (body.Length > LargestReport) return null;
        }
        return body.ToArray();
    }
}
