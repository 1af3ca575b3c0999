namespace QV.Content.Commands;

/// <summary>Packs the content into a folder for the server. A running server publishes it automatically, and running games update.</summary>
public sealed class Build : ICommand
{
    public string Name => "build";
    public string Help => "FOLDER  checks heroes, missions and all the rest, and packs them for the server";

    public int Run(string[] arguments)
    {
        if (arguments is not [var folder])
        {
            Console.Error.WriteLine("into which folder?");
            return 2;
        }
        var book = Book.Write();
        var problems = book.Check().ToList();
        foreach (var problem in problems) Console.Error.WriteLine($"src/Content: error: {problem}");
        if (problems.Count > 0)
        {
            Console.Error.WriteLine($"{problems.Count} problem{(problems.Count == 1 ? "" : "s")}; nothing was written");
            return 1;
        }
        var version = new ReleaseWriter(folder).Write(book);
        Console.WriteLine($"version {version} is in {folder}");
        return 0;
    }
}
