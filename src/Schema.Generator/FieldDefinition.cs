namespace Vantorial.Schema.Generator;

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
