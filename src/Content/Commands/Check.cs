using Vantorial.Engine;

namespace QV.Content.Commands;

/// <summary>Loads everything in content/ like the game, and lists all errors.</summary>
public sealed class Check : ICommand
{
    public string Name => "check";
    public string Help => "reads all scenes, templates, figures, stages, effects and the game's own records, tries every skill in a battle, and lists what is wrong. \"check words\" lists words that are translated once but used in several places, or differently in upper case";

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
        var problems = ContentCheck.Run(world, settings.FindMistakes);
        foreach (var problem in problems) Console.WriteLine($"content/{problem}");
        var bundles = Downloads.Open(world.Service<Assets>());
        foreach (var (id, bundle) in bundles)
            problems.AddRange(ContentCheck.RunBundle(bundle, settings.FindMistakes).Select(problem => problem with { File = $"../downloads/{id}/{problem.File}" }));
        var broken = book.Check().Select(problem => $"src/Content: {problem}").Concat(Languages.Check(book.Data))
            .Concat(bundles.Values.Prepend(world.Service<Assets>()).SelectMany(SoundCheck.Run).Select(static problem => $"{problem}")).ToList();
        foreach (var problem in broken) Console.WriteLine(problem);
        var count = problems.Count + broken.Count;
        Console.WriteLine(count == 0 ? "content is in order" : $"{count} problems");
        return count == 0 ? 0 : 1;
    }
}
