namespace Vantorial.Schema.Generator;

internal sealed record ConstDefinition(string Name, int Line, ThriftType Type, ThriftValue Value);
