using System.Collections.Immutable;

namespace Vantorial.Schema.Generator;

/// <summary>The types that each file defines. Equal as long as only fields change, so that other files are not generated again.</summary>
internal sealed class TypeIndex : IEquatable<TypeIndex>
{
    private readonly Dictionary<string, (string FullName, TypeKind Kind, ThriftType? Alias)> _types = [];
    private readonly HashSet<string> _values = [];
    private readonly string _signature;

    /// <summary>The full names, in the order of the files.</summary>
    public List<string> Records { get; } = [];
    public List<string> Enums { get; } = [];

    public TypeIndex(ImmutableArray<ThriftFile> files)
    {
        foreach (var file in files.OrderBy(file => file.Path, StringComparer.Ordinal))
        {
            foreach (var type in file.Enums)
            {
                _types[$"{file.Path}:{type.Name}"] = ($"{file.Namespace}.{type.Name}", TypeKind.Enum, null);
                Enums.Add($"{file.Namespace}.{type.Name}");
                foreach (var (name, _) in type.Values) _values.Add($"{file.Namespace}.{type.Name}.{name}");
            }
            foreach (var type in file.Structs)
            {
                var kind = type.Annotations.ContainsKey("value") ? TypeKind.ValueRecord : TypeKind.Record;
                _types[$"{file.Path}:{type.Name}"] = ($"{file.Namespace}.{type.Name}", kind, null);
                Records.Add($"{file.Namespace}.{type.Name}");
            }
            foreach (var alias in file.Typedefs)
                _types[$"{file.Path}:{alias.Key}"] = (Describe(alias.Value), TypeKind.Typedef, SeenFrom(file, alias.Value));
        }
        _signature = string.Join(";", _types.Select(type => $"{type.Key}={type.Value.FullName}:{type.Value.Kind}").Concat(_values));
    }

    public (string FullName, TypeKind Kind, ThriftType? Alias)? Find(ThriftFile from, string name)
    {
        return _types.TryGetValue(KeyOf(from, name), out var found) ? found : null;
    }

    /// <summary>Returns the file that defines the type, and its name there. Aliases are stored with such keys.</summary>
    private static string KeyOf(ThriftFile from, string name)
    {
        if (name.Contains(":")) return name;
        var dot = name.IndexOf('.');
        if (dot < 0) return $"{from.Path}:{name}";
        return from.Includes.TryGetValue(name.Substring(0, dot), out var path) ? $"{path}:{name.Substring(dot + 1)}" : name;
    }

    /// <summary>Qualifies the type behind an alias, since files can use an alias without including the file of its target type.</summary>
    private static ThriftType SeenFrom(ThriftFile file, ThriftType type) =>
        type.Parts.Length > 0 ? new(type.Name, [.. type.Parts.Select(part => SeenFrom(file, part))])
        : ThriftType.IsBase(type.Name) ? type : new(KeyOf(file, type.Name));

    /// <param name="type">The full name of an enum.</param>
    public bool HasValue(string type, string name) => _values.Contains($"{type}.{name}");

    public bool Equals(TypeIndex? other) => other is not null && other._signature == _signature;

    public override bool Equals(object? other) => Equals(other as TypeIndex);

    public override int GetHashCode() => _signature.GetHashCode();

    private static string Describe(ThriftType type) =>
        type.Parts.Length == 0 ? type.Name : $"{type.Name}<{string.Join(",", type.Parts.Select(Describe))}>";
}
