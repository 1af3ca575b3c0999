using System.Collections.Concurrent;
using System.Reflection;

namespace Vantorial.Engine;

/// <summary>Finds types by the names that files use. Whoever brings components adds its assembly once.</summary>
public sealed class TypeRegistry
{
    private readonly List<(Assembly Assembly, string[] Namespaces)> _sources = [(typeof(TypeRegistry).Assembly, ["Vantorial.Engine"])];
    private readonly ConcurrentDictionary<string, Type?> _found = new();

    public void Add(Assembly assembly, params string[] namespaces)
    {
        _sources.Insert(0, (assembly, namespaces));
        _found.Clear();
    }

    /// <summary>By its bare name, in the namespaces that were added; the latest come first.</summary>
    public Type? Find(string name) => _found.GetOrAdd(name, Search);

    public Type? FindComponent(string name) => Find(name) is { IsAbstract: false } type && type.IsSubclassOf(typeof(Component)) ? type : null;

    public IEnumerable<Type> AllOf(Type basis) => _sources.SelectMany(source => source.Assembly.GetTypes()).Where(type => !type.IsAbstract && type.IsAssignableTo(basis));

    private Type? Search(string name)
    {
        foreach (var (assembly, namespaces) in _sources)
            foreach (var space in namespaces)
                if (assembly.GetType($"{space}.{name}") is { } type) return type;
        return null;
    }
}
