using System.Text.Json;
using System.Xml;

namespace Vantorial.Engine;

/// <summary>An error in a text file: "GuildChat.xml:12: TableRect has no field …".</summary>
public sealed record FileProblem(string File, int Line, string Message)
{
    /// <summary>What parsers of JSON append to their messages.</summary>
    private static readonly string[] Appendices = [" Path: ", " LineNumber: "];

    /// <summary>Describes why a file can't be read. Takes the line from errors of JSON and XML.</summary>
    public static FileProblem From(string file, Exception error) => error switch
    {
        JsonException json => new(file, (int)(json.LineNumber ?? 0) + 1, json.Message.Split(Appendices, StringSplitOptions.None)[0]),
        XmlException xml => new(file, Math.Max(xml.LineNumber, 1),
            xml.Message.Replace($" Line {xml.LineNumber}, position {xml.LinePosition}.", "", StringComparison.Ordinal).ReplaceLineEndings("\\n")),
        _ => new(file, 1, error.GetBaseException().Message),
    };

    public override string ToString() => $"{File}:{Line}: {Message}";
}
