using Vantorial.Engine;

namespace QV.Content.Commands;

/// <summary>Loads everything in content/ like the game, and lists all errors.</summary>
public sealed class Check : ICommand
{
    public string Name => "check";
    public string Help => "reads all scenes, templates, figures, stages, effects and the game's own records, tries every skill in a battle, "
        + "and lists what is wrong. \"check words\" lists words that are translated once but used in several places, or differently in upper case";

    public int Run(string[] arguments)
    {
        if (arguments is ["words"])
        {
            foreach (var word in Languages.FindSharedWords(Book.Write().Data)) Console.WriteLine(word);
            return 0;
        }
        using var world = new World(new ManualTime());
        GameParts.AddTo(world);
        GalleryParts.AddTo(world);
        var book = Book.Write();
        var settings = new SettingCheck(book.Data, book.Rules);
        var assets = world.Service<Assets>();
        List<FileProblem> shipped = [.. ContentCheck.Run(world, settings.FindMistakes), .. SoundCheck.Run(assets)];
        var problems = shipped.Select(static problem => $"content/{problem}").ToList();
        // Bundles use shipped files too.
        foreach (var (id, bundle) in Downloads.Open(assets))
            problems.AddRange(ContentCheck.RunBundle(bundle, settings.FindMistakes).Concat(SoundCheck.Run(bundle)).Except(shipped)
                .Select(problem => $"downloads/{id}/{problem}"));
        // Records that use a broken template repeat its errors.
        List<string> records = [.. CheckRecords(book).Where(problem => !problems.Exists(known => known.EndsWith(problem, StringComparison.Ordinal)))];
        problems.AddRange(records.Select(static problem => $"src/Content: {problem}"));
        problems.AddRange(Languages.Check(book.Data));
        foreach (var problem in problems) Console.WriteLine(problem);
        Console.WriteLine(problems.Count == 0 ? "content is in order" : $"{problems.Count} problem{(problems.Count == 1 ? "" : "s")}");
        return problems.Count == 0 ? 0 : 1;
    }

    /// <summary>The trial battles need some files, such as the order of phases. If one is broken, they are left out.</summary>
    private static List<string> CheckRecords(Book book)
    {
        var problems = new List<string>();
        try { foreach (var problem in book.Check()) problems.Add(problem); }
        catch (BrokenFileException error) { problems.AddRange(error.Problems.Select(static problem => $"{problem}")); }
        return problems;
    }
}
