using System.Collections.Concurrent;
using System.Reflection;

namespace Vantorial.Engine;

/// <summary>Finds types by the names that files use. Call <see cref="Add"/> for each assembly with components.</summary>
public sealed class TypeRegistry
{
    private readonly List<(Assembly Assembly, string[] Namespaces)> _sources = [(typeof(TypeRegistry).Assembly, ["Vantorial.Engine"])];
    private readonly ConcurrentDictionary<string, Type?> _found = new();

    public void Add(Assembly assembly, params string[] namespaces)
    {
        _sources.Insert(0, (assembly, namespaces));
        _found.Clear();
    }

    /// <summary>Searches the added namespaces for the type name, the latest first.</summary>
    public Type? Find(string name) => _found.GetOrAdd(name, Search);

    public Type? FindComponent(string name) => Find(name) is { IsAbstract: false } type && type.IsSubclassOf(typeof(Component)) ? type : null;

    public IEnumerable<Type> AllOf(Type basis) =>
        _sources.SelectMany(source => source.Assembly.GetTypes()).Where(type => !type.IsAbstract && type.IsAssignableTo(basis));

    /// <summary>Finds the member for a text such as "Image.color". "Object" means the scene object itself.</summary>
    /// <exception cref="FormatException">There is no such member. The message suggests a similar name.</exception>
    internal MemberInfo NeedField(string owner, string name)
    {
        var type = owner == "Object" ? typeof(SceneObject) : Find(owner);
        if (type?.IsSubclassOf(typeof(EngineObject)) != true)
            throw new FormatException($"there is no component {owner}{Guess.For(owner, AllOf(typeof(Component)).Select(known => known.Name))}");
        return NumberPort.FindMember(type, name)
            ?? throw new FormatException($"{owner} has no field \"{name}\"{Guess.For(name, TypeTable.Of(type).Members.Select(member => member.Name))}");
    }

    private Type? Search(string name)
    {
        foreach (var (assembly, namespaces) in _sources)
            foreach (var space in namespaces)
                if (assembly.GetType($"{space}.{name}") is { } type) return type;
        return null;
    }
}
