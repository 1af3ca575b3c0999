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

internal sealed record Problem(int Line, string Message);

internal sealed record EnumDefinition(string Name, int Line, List<(string Name, int Value)> Values);

internal sealed record ConstDefinition(string Name, int Line, ThriftType Type, ThriftValue Value);

internal enum StructKind { Struct, Union, Exception }

internal sealed class StructDefinition(string name, StructKind kind, int line)
{
    public string Name { get; } = name;
    public StructKind Kind { get; } = kind;
    public int Line { get; } = line;
    public List<FieldDefinition> Fields { get; } = [];
    public Dictionary<string, string> Annotations { get; set; } = [];
}

internal sealed class FieldDefinition(int id, string name, ThriftType type, bool required, int line)
{
    public int Id { get; } = id;
    public string Name { get; } = name;
    public ThriftType Type { get; } = type;
    public bool Required { get; } = required;
    public int Line { get; } = line;
    public ThriftValue? Default { get; set; }
    public Dictionary<string, string> Annotations { get; set; } = [];

    public string Member => Annotations.TryGetValue("member", out var name) ? name : char.ToUpperInvariant(Name[0]) + Name.Substring(1);
}

/// <summary>A base type, a container with its parts, or the name of a record or enumeration.</summary>
internal sealed class ThriftType(string name, params ThriftType[] parts)
{
    public string Name { get; } = name;
    public ThriftType[] Parts { get; } = parts;

    public static bool IsBase(string name) => name is "bool" or "byte" or "i8" or "i16" or "i32" or "i64" or "double" or "string" or "binary";
}

/// <summary>A literal as written (text with its quotes removed), or the items of a list or map.</summary>
internal sealed class ThriftValue(string text, bool quoted = false)
{
    public string Text { get; } = text;
    public bool Quoted { get; } = quoted;
    public List<ThriftValue>? Items { get; set; }
    public List<(ThriftValue Key, ThriftValue Value)>? Entries { get; set; }
}
