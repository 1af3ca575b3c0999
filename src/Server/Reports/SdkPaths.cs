using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;

namespace QV.Server;

/// <summary>Takes what the maker's SDK reports, and answers its questions. The answers are JSON.</summary>
internal static class SdkPaths
{
    /// <summary>The most letters that are stored of a device or purchase.</summary>
    private const int LargestEntry = 10_000;

    private const string Events = "/events/v1/", TestBuckets = "/gamerbuckets/", Nothing = "{}";

    public static bool Has(string path) => path.StartsWith(Events, StringComparison.Ordinal) || path.StartsWith(TestBuckets, StringComparison.Ordinal);

    /// <param name="token">The token that the Authorization header must contain.</param>
    public static async Task<(int Status, string Answer)> Serve(GameServer server, ReportStore store, string token, HttpContext context, string path)
    {
        if (!IsAllowed(context, token)) return (StatusCodes.Status401Unauthorized, Nothing);
        try
        {
            if (HttpMethods.IsPost(context.Request.Method))
            {
                if (await ReportPaths.Read(context) is not { } body) return (StatusCodes.Status413PayloadTooLarge, Nothing);
                using var document = JsonDocument.Parse(body);
                return (Take(server, store, path, document.RootElement), Nothing);
            }
            if (path.StartsWith(TestBuckets, StringComparison.Ordinal))
                return Answer(new { success = true, payload = TestBucketsOf(server, path.Split('/')[^1]) });
            return path == $"{Events}deferred_deeplink"
                ? Answer(new { payload = store.TakeLink(context.Request.Query["did"].ToString()) })
                : (StatusCodes.Status404NotFound, Nothing);
        }
        // Half of a surrogate pair is valid JSON, but no text.
        catch (Exception error) when (error is JsonException or InvalidOperationException or KeyNotFoundException)
        {
            return (StatusCodes.Status400BadRequest, Nothing);
        }
        // The disk may be full: the SDK repeats the request.
        catch (Exception error) when (error is SqliteException or StorageException) { return (StatusCodes.Status503ServiceUnavailable, Nothing); }
    }

    private static bool IsAllowed(HttpContext context, string token) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes($"{context.Request.Headers.Authorization}"),
            Encoding.UTF8.GetBytes($"Bearer {token}"));

    private static (int, string) Answer(object answer) => (StatusCodes.Status200OK, JsonSerializer.Serialize(answer));

    /// <returns>The status of the answer.</returns>
    private static int Take(GameServer server, ReportStore store, string path, JsonElement report)
    {
        switch (path[Events.Length..])
        {
            case "launch" or "heartbeat" when Text(report, "did") is { Length: > 0 } device && report.GetRawText().Length <= LargestEntry:
                if (Text(report, "uid") is var user && !IsGone(user))
                    store.AddDevice(device, user, report.GetRawText(), isLaunch: path.EndsWith("launch", StringComparison.Ordinal));
                return StatusCodes.Status200OK;
            case "custom-event" when ReportedEvent.ReadAllOfSdk(report.GetProperty("events")) is { } events:
                store.AddEach(events, id => server.Query(game => game.Exists(id)));
                return StatusCodes.Status200OK;
            case "revenue":
                var purchase = report.GetProperty("purchaseDetails");
                var (transaction, player, product) = (Text(purchase, "transactionId"), Text(report, "uid"), Text(purchase, "productId"));
                if (transaction == "" || product == "" || Text(purchase, "purchaseReceipt") == "") return StatusCodes.Status400BadRequest;
                if (transaction.Length + player.Length + product.Length > LargestEntry) return StatusCodes.Status400BadRequest;
                if (!IsGone(player)) store.AddPurchase(transaction, player, product);
                return StatusCodes.Status200OK;
            case "launch" or "heartbeat" or "custom-event": return StatusCodes.Status400BadRequest;
            default: return StatusCodes.Status404NotFound;
        }

        // The account may have been deleted while the report waited.
        bool IsGone(string id) => id != "" && !server.Query(game => game.Exists(id));
    }

    private static string[] TestBucketsOf(GameServer server, string player) =>
        server.Query(game => game.Exists(player) ? game.Find(player)?.Profile.TestBuckets?.ToArray() : null) ?? [];

    private static string Text(JsonElement report, string name) =>
        report.TryGetProperty(name, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString()! : "";
}
