using System.Globalization;
using System.Text.Json;

namespace QV.Server;

/// <param name="Key">The player, launch or match that it belongs to.</param>
/// <param name="Time">When it happened, in seconds since 1970.</param>
/// <param name="Problem">How it differs from its record, or an empty text.</param>
internal sealed record ReportedEvent(EventKind Kind, string Key, double Time, string Json, string Problem)
{
    private const int MostInOneFile = 500, LongestName = 100;

    /// <summary>Identifies an event that may arrive in several reports.</summary>
    public string Id { get; private init; } = "";

    /// <summary>The player who has reported it. Null for events from before the sign-in.</summary>
    public string? Player { get; private init; }

    /// <summary>Reads the body of a report: an array of flat objects with short names. Null if it is anything else.</summary>
    public static List<ReportedEvent>? ReadAll(ReadOnlyMemory<byte> body)
    {
        try
        {
            using var document = JsonDocument.Parse(body);
            return ReadAll(document.RootElement, static schema => schema, secondsPerUnit: 1);
        }
        catch (JsonException) { return null; }
    }

    /// <summary>Reads the events of the SDK, which have a schema of their own and count in milliseconds.</summary>
    public static List<ReportedEvent>? ReadAllOfSdk(JsonElement all) => ReadAll(all, static _ => EventCatalogue.SdkSchema, secondsPerUnit: 0.001);

    private static List<ReportedEvent>? ReadAll(JsonElement all, Func<string, string> schemaOf, double secondsPerUnit)
    {
        try
        {
            if (all.ValueKind != JsonValueKind.Array || all.GetArrayLength() > MostInOneFile) return null;
            var events = new List<ReportedEvent>();
            string? player = null;
            foreach (var reported in all.EnumerateArray())
            {
                if (reported.ValueKind != JsonValueKind.Object) return null;
                if (reported.EnumerateObject().Any(static member => member.Value.ValueKind is JsonValueKind.Object or JsonValueKind.Array)) return null;
                var kind = new EventKind(schemaOf(Text("aid")), Text("ec"), Text("en"));
                if (new[] { kind.Schema, kind.Category, kind.Name }.Any(static name => name.Length > LongestName)) return null;
                _ = double.TryParse(Text("cts"), NumberStyles.Float, CultureInfo.InvariantCulture, out var time);
                events.Add(new(kind, Text("uid"), time * secondsPerUnit, reported.GetRawText(), EventCatalogue.Check(kind, reported))
                {
                    Id = $"{Text("did")}|{Text("cts")}|{(reported.TryGetProperty("seq", out var number) ? number.GetRawText() : "")}",
                    Player = player = EventCatalogue.IsOfPlayer(kind.Schema) ? Text("uid")
                        : kind.Schema != EventCatalogue.GuildWarSchema ? null
                        // Rewards name no player, but follow other events of the same client.
                        : Text("gamerid") is { Length: > 0 } id ? id : player,
                });

                string Text(string name) => reported.TryGetProperty(name, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString()! : "";
            }
            return events;
        }
        // Half of a surrogate pair is valid JSON, but no text.
        catch (InvalidOperationException) { return null; }
    }
}
