namespace QV.Content.Commands;

/// <summary>Something that can be done with the game's content from the command line.</summary>
public interface ICommand
{
    string Name { get; }
    string Help { get; }

    /// <returns>The program's exit code.</returns>
    int Run(string[] arguments);
}
