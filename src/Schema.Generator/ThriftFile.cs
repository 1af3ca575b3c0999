namespace Vantorial.Schema.Generator;

/// <summary>A parsed schema file. Files with the same text are equal, so that unchanged ones are not generated again.</summary>
internal sealed class ThriftFile(string path, string text)
{
    public string Path { get; } = path;
    public string Text { get; } = text;
    public string Namespace { get; set; } = "";

    /// <summary>The full path of each included file, by the prefix used for its types.</summary>
    public Dictionary<string, string> Includes { get; } = [];

    public List<EnumDefinition> Enums { get; } = [];
    public List<StructDefinition> Structs { get; } = [];
    public List<ConstDefinition> Constants { get; } = [];
    public Dictionary<string, ThriftType> Typedefs { get; } = [];
    public List<Problem> Problems { get; } = [];

    /// <summary>Comments by line number. A comment after code describes that line, all others the next one.</summary>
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
