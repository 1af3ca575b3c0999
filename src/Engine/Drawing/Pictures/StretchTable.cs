using System.Text.Json;

namespace Vantorial.Engine;

/// <summary>The borders of the stretchable pictures in a folder. The file has the name of the folder: ui/ui.json.</summary>
internal sealed record StretchTable(Dictionary<string, Insets> Borders)
{
    public static StretchTable Read(Assets assets, string folder)
    {
        var borders = new Dictionary<string, Insets>();
        if (assets.FindFile($"{folder}/{folder[(folder.LastIndexOf('/') + 1)..]}.json") is not { } file) return new(borders);
        using var table = JsonDocument.Parse(File.ReadAllText(file));
        // Files of other types can have the same name, so entries without borders are ignored.
        foreach (var entry in table.RootElement.EnumerateObject())
            if (entry.Value.ValueKind == JsonValueKind.Object && entry.Value.TryGetProperty("left", out _))
                borders[entry.Name] = new(Left: Side(entry.Value, "left"), Top: Side(entry.Value, "top"), Right: Side(entry.Value, "right"),
                    Bottom: Side(entry.Value, "bottom"));
        return new(borders);

        static float Side(JsonElement border, string name) => border.TryGetProperty(name, out var side) ? side.GetSingle() : 0;
    }
}
