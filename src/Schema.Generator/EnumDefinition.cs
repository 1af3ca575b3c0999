namespace Vantorial.Schema.Generator;

internal sealed record EnumDefinition(string Name, int Line, List<(string Name, int Value)> Values);
