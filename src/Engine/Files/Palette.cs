namespace Vantorial.Engine;

/// <summary>The colours that scenes and templates refer to by name. They are in <c>content/colors.xml</c>.</summary>
internal sealed record Palette(Dictionary<string, Color> Colors)
{
    public static Palette Read(Assets assets, string path)
    {
        var palette = new Palette([]);
        if (assets.FindFile($"{path}.xml") is not { } file) return palette;
        var problems = new List<FileProblem>();
        foreach (var entry in Element.Load(file, $"{path}.xml").Children)
        {
            if (entry["name"] is not { } name || !Color.TryParse(entry["value"], out var color))
                problems.Add(entry.Problem("write a colour like <Color name=\"cream\" value=\"#fff0d0\"/>"));
            else if (!palette.Colors.TryAdd(name, color)) problems.Add(entry.Problem($"there are two colours with the name {name}"));
        }
        return problems.Count == 0 ? palette : throw new BrokenFileException(problems);
    }
}
