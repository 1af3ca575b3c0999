namespace Vantorial.Engine;

/// <summary>An error in a text file: "GuildChat.xml:12: TableRect has no field …".</summary>
public sealed record FileProblem(string File, int Line, string Message)
{
    public override string ToString() => $"{File}:{Line}: {Message}";
}
