namespace Vantorial.Engine;

/// <summary>A file that can't be used, with all that is wrong with it.</summary>
public sealed class BrokenFileException(IReadOnlyList<FileProblem> problems, Exception? cause = null) : Exception(string.Join('\n', problems), cause)
{
    public IReadOnlyList<FileProblem> Problems { get; } = problems;
}
