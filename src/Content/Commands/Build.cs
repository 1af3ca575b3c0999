namespace QV.Content.Commands;

/// <summary>Packs the content as the server publishes it. A running server notices, and running games follow.</summary>
public sealed class Build : ICommand
{
    private const string DefaultFolder = "out/content";

    public string Name => "build";
    public string Help => $"[FOLDER]  checks the content and packs it for the server ({DefaultFolder})";

    public int Run(string[] arguments)
    {
        var folder = arguments is [var given, ..] ? given : DefaultFolder;
        var book = Book.Write();
        var problems = book.Check().ToList();
        foreach (var problem in problems) Console.Error.WriteLine(problem);
        if (problems.Count > 0)
        {
            Console.Error.WriteLine($"{problems.Count} problems; nothing was written");
            return 1;
        }
        var version = new ReleaseWriter(folder).Write(book);
        Console.WriteLine($"version {version} is in {folder}");
        return 0;
    }
}
