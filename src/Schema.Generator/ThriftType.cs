namespace Vantorial.Schema.Generator;

/// <summary>A base type, a container with its item types, or the name of a record or enum.</summary>
internal sealed class ThriftType(string name, params ThriftType[] parts)
{
    public string Name { get; } = name;
    public ThriftType[] Parts { get; } = parts;

    public static bool IsBase(string name) => name is "bool" or "byte" or "i8" or "i16" or "i32" or "i64" or "double" or "string" or "binary";
}
