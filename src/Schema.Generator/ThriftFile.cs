using System.Collections.Generic;

namespace Vantorial.Schema.Generator;

/// <summary>One schema file, read. Two readings of the same text are equal, so that unchanged files cost nothing.</summary>
internal sealed class ThriftFile(string path, string text)
{
    public string Path { get; } = path;
    public string Text { get; } = text;
    public string Namespace { get; set; } = "";

    /// <summary>Full paths by the name that types of that file are reached with.</summary>
    public Dictionary<string, string> Includes { get; } = [];

    public List<EnumDefinition> Enums { get; } = [];
    public List<StructDefinition> Structs { get; } = [];
    public List<ConstDefinition> Constants { get; } = [];
    public Dictionary<string, ThriftType> Typedefs { get; } = [];
    public List<Problem> Problems { get; } = [];

    /// <summary>Texts of comments by their lines. Those behind code speak of it, the others of what comes next.</summary>
    public Dictionary<int, (string Text, bool IsBehindCode)> Comments { get; } = [];

    public string CommentOn(int line)
    {
        if (Comments.TryGetValue(line, out var behind)) return behind.Text;
        var text = "";
        while (Comments.TryGetValue(--line, out var above) && !above.IsBehindCode) text = $"{above.Text} {text}";
        return text.Trim();
    }

    public override bool Equals(object? other) => other is ThriftFile file && file.Path == Path && file.Text == Text;

    public override int GetHashCode() => Text.GetHashCode();
}
