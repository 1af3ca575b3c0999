using System.Text.Json;

namespace Vantorial.Engine;

/// <summary>The borders of the stretchable pictures in a folder. The file has the name of the folder: ui/ui.json.</summary>
internal sealed record StretchTable(Dictionary<string, Insets> Borders)
{
    public static string FileOf(string folder) => $"{folder}/{folder[(folder.LastIndexOf('/') + 1)..]}.json";

    public static StretchTable Read(Assets assets, string folder)
    {
        if (assets.FindFile(FileOf(folder)) is not { } file) return new([]);
        try { return new(ReadBorders(File.ReadAllText(file))); }
        catch (Exception error) when (error is JsonException or InvalidOperationException or FormatException)
        {
            throw new BrokenFileException([FileProblem.From(FileOf(folder), error)]);
        }
    }

    private static Dictionary<string, Insets> ReadBorders(string json)
    {
        var borders = new Dictionary<string, Insets>();
        using var table = JsonDocument.Parse(json);
        // Files of other types can have the same name, so entries without borders are ignored.
        foreach (var entry in table.RootElement.EnumerateObject())
            if (entry.Value.ValueKind == JsonValueKind.Object && entry.Value.TryGetProperty("left", out _))
                borders[entry.Name] = new(Left: Side(entry.Value, "left"), Top: Side(entry.Value, "top"), Right: Side(entry.Value, "right"),
                    Bottom: Side(entry.Value, "bottom"));
        return borders;

        static float Side(JsonElement border, string name) => border.TryGetProperty(name, out var side) ? side.GetSingle() : 0;
    }
}
