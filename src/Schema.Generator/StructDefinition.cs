namespace Vantorial.Schema.Generator;

internal sealed class StructDefinition(string name, StructKind kind, int line)
{
    public string Name { get; } = name;
    public StructKind Kind { get; } = kind;
    public int Line { get; } = line;
    public List<FieldDefinition> Fields { get; } = [];
    public Dictionary<string, string> Annotations { get; set; } = [];
}
