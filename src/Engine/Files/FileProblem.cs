namespace Vantorial.Engine;

/// <summary>Something in a text file that can't be right: "GuildChat.xml:12: TableRect has no field …".</summary>
public sealed record FileProblem(string File, int Line, string Message)
{
    public override string ToString() => $"{File}:{Line}: {Message}";
}
