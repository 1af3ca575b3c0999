namespace QV.Content.Commands;

/// <summary>A command of this program.</summary>
public interface ICommand
{
    string Name { get; }
    string Help { get; }

    /// <returns>The program's exit code.</returns>
    int Run(string[] arguments);
}
