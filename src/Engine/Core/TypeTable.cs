using System.Collections.Concurrent;
using System.Reflection;

namespace Vantorial.Engine;

/// <summary>Cached reflection data of a component type: its settable members, callable methods and update methods.</summary>
public sealed class TypeTable
{
    private const BindingFlags Instance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
    private static readonly ConcurrentDictionary<Type, TypeTable> Tables = new();

    private readonly ConcurrentDictionary<string, Message?> _messages = new();

    public Type Type { get; }

    /// <summary>The members marked with <see cref="SetAttribute"/>, base classes first.</summary>
    public IReadOnlyList<SetMember> Members { get; }

    internal bool Updates { get; }
    internal bool UpdatesLate { get; }
    internal bool HasFirstFrame { get; }

    private TypeTable(Type type)
    {
        Type = type;
        Members = [.. FindMembers(type)];
        Updates = typeof(IUpdate).IsAssignableFrom(type);
        UpdatesLate = typeof(ILateUpdate).IsAssignableFrom(type);
        HasFirstFrame = type.GetMethod("OnFirstFrame", Instance)?.DeclaringType != typeof(Component);
    }

    public static TypeTable Of(Type type) => Tables.GetOrAdd(type, static type => new TypeTable(type));

    public SetMember? Find(string name) => Members.FirstOrDefault(member => member.Name == name);

    /// <summary>Returns the public method of that name that can be called with one argument or none, or null. Its other parameters are optional.</summary>
    internal Message? FindMessage(string name) => _messages.GetOrAdd(name, static (name, type) => Message.Find(type, name), Type);

    /// <summary>
    /// Returns the properties and fields that the type itself declares. Listing all members would take several megabytes, since the runtime
    /// keeps a description of each method that it has listed.
    /// </summary>
    internal static IEnumerable<MemberInfo> DeclaredValues(Type type) =>
        [.. type.GetProperties(Instance | BindingFlags.DeclaredOnly), .. type.GetFields(Instance | BindingFlags.DeclaredOnly)];

    private static IEnumerable<SetMember> FindMembers(Type type)
    {
        var line = new Stack<Type>();
        for (var t = type; t is not null && t != typeof(object); t = t.BaseType) line.Push(t);
        var seen = new HashSet<string>();
        foreach (var t in line)
            foreach (var info in DeclaredValues(t))
                if (info.GetCustomAttribute<SetAttribute>() is { } set && seen.Add(info.Name))
                    yield return new SetMember(info, set);
    }
}
