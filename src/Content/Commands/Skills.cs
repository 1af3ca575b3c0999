namespace QV.Content.Commands;

/// <summary>Prints the descriptions of skills as players will read them.</summary>
public sealed class Skills : ICommand
{
    public string Name => "skills";
    public string Help => "tells what all skills say about themselves at the first, the tenth and the last level";

    public int Run(string[] arguments)
    {
        foreach (var line in Book.Write().SkillTexts()) Console.WriteLine(line);
        return 0;
    }
}
