namespace Vantorial.Engine;

/// <summary>Thrown for a file with errors. Lists all of them.</summary>
public sealed class BrokenFileException(IReadOnlyList<FileProblem> problems, Exception? cause = null) : Exception(string.Join('\n', problems), cause)
{
    public IReadOnlyList<FileProblem> Problems { get; } = problems;
}
