using System.Xml;

namespace Vantorial.Engine;

/// <summary>Loads everything below content/ as the game would, and returns all errors.</summary>
public static class ContentCheck
{
    /// <param name="findMistakes">Returns further errors in the settings of a component, which is not activated.</param>
    public static List<FileProblem> Run(World world, Func<Component, IEnumerable<string>>? findMistakes = null)
    {
        // Distinct, since files that a scene refers to are also loaded on their own.
        var problems = world.Service<SceneFiles>().Check(findMistakes).Concat(ReadAssets(world.Service<Assets>())).Distinct();
        return [.. problems.OrderBy(problem => problem.File, StringComparer.Ordinal).ThenBy(problem => problem.Line)];
    }

    /// <summary>Checks the folder of a bundle before it is packed. The bundle may refer to everything in content/.</summary>
    public static List<FileProblem> RunBundle(Assets bundle, Func<Component, IEnumerable<string>>? findMistakes = null) =>
        [.. new SceneFiles(bundle).Check(findMistakes), .. ReadAssets(bundle)];

    internal static IEnumerable<FileProblem> ReadAssets(Assets assets)
    {
        var files = Directory.EnumerateFiles(assets.Folder, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(assets.Folder, file).Replace('\\', '/')).Order(StringComparer.Ordinal).ToList();
        return files.SelectMany(file => Read(assets, file)).Concat(CheckStretchTables(assets, files));
    }

    private static IReadOnlyList<FileProblem> Read(Assets assets, string file)
    {
        var path = Path.ChangeExtension(file, null);
        try
        {
            switch (path.Split('/'))
            {
                case ["colors"]: assets.Get<Palette>(path); break;
                case ["clips", ..]: assets.Get<AnimationClip>(path); break;
                case ["animators", ..]: assets.Get<AnimatorGraph>(path); break;
                case ["machines", ..]: assets.Get<MachineGraph>(path); break;
                case ["effects", ..]: assets.Get<Effect>(path); break;
                case ["sounds", ..] when !file.EndsWith(".json", StringComparison.Ordinal): assets.Get<SoundClip>(path); break;
                case ["figures", .., "figure"] when file.EndsWith(".json", StringComparison.Ordinal): assets.Get<FigureData>(path); break;
                case ["stages", .., "stage"] when file.EndsWith(".json", StringComparison.Ordinal): assets.Get<StageData>(path[..^"/stage".Length]); break;
            }
            // SVG files are rendered on first use; checking the XML is enough here.
            if (file.EndsWith(".svg", StringComparison.Ordinal)) ReadToEnd(Path.Combine(assets.Folder, file));
            return [];
        }
        catch (BrokenFileException error) { return error.Problems; }
        catch (Exception error) { return [FileProblem.From(file, error)]; }
    }

    private static void ReadToEnd(string drawing)
    {
        using var reader = XmlReader.Create(drawing, new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore });
        while (reader.Read()) { }
    }

    /// <summary>Checks that the pictures listed in each folder's stretch table exist.</summary>
    private static IEnumerable<FileProblem> CheckStretchTables(Assets assets, List<string> files) =>
        files.Where(static file => file.StartsWith("pictures/", StringComparison.Ordinal)).Select(static file => file[..file.LastIndexOf('/')]).Distinct()
            .SelectMany(folder => CheckStretchTable(assets, folder, files));

    private static IEnumerable<FileProblem> CheckStretchTable(Assets assets, string folder, List<string> files)
    {
        try
        {
            return from picture in assets.Get<StretchTable>(folder).Borders.Keys
                   where !assets.Exists($"{folder}/{picture}")
                   select new FileProblem(StretchTable.FileOf(folder), 1,
                       $"there is no picture {picture}{Guess.For(picture, files.Select(file => Path.GetFileNameWithoutExtension(file)))}");
        }
        catch (BrokenFileException error) { return error.Problems; }
    }
}
