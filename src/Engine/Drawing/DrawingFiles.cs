namespace Vantorial.Engine;

/// <summary>Reads what drawing needs from files, as the game would.</summary>
public static class DrawingFiles
{
    /// <summary>Reads all effects, stages and tables of stretchable pictures, and lists what is wrong with them.</summary>
    public static IEnumerable<FileProblem> Check(Assets assets)
    {
        foreach (var path in assets.All().Select(path => path.Replace('\\', '/')).Distinct().Order(StringComparer.Ordinal))
        {
            var (kind, name) = path.Split('/') switch
            {
                ["effects", ..] => (typeof(Effect), path),
                ["stages", .., "stage"] => (typeof(StageData), path[..^"/stage".Length]),
                _ => default,
            };
            if (kind is null) continue;
            IReadOnlyList<FileProblem> problems = [];
            try { assets.Get(kind, name); }
            catch (BrokenFileException error) { problems = error.Problems; }
            foreach (var problem in problems) yield return problem;
        }
        foreach (var folder in Directory.EnumerateDirectories(Path.Combine(assets.Folder, "pictures")).Select(full => $"pictures/{Path.GetFileName(full)}"))
            foreach (var picture in assets.Get<StretchTable>(folder).Borders.Keys)
                if (!assets.Exists($"{folder}/{picture}"))
                    yield return new($"{folder}/{Path.GetFileName(folder)}.json", 1, $"there is no picture {picture}{Guess.For(picture, assets.All().Select(path => Path.GetFileName(path)))}");
    }
}
