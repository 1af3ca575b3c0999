using System.Collections.Concurrent;
using System.Reflection;

namespace Vantorial.Engine;

/// <summary>What the engine needs to know of a component type, found out once: its settable members, its messages, its steps.</summary>
public sealed class TypeTable
{
    private const BindingFlags Instance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
    private static readonly ConcurrentDictionary<Type, TypeTable> Tables = new();

    private readonly ConcurrentDictionary<string, Message?> _messages = new();

    public Type Type { get; }

    /// <summary>The members marked with <see cref="SetAttribute"/>, those of base classes first.</summary>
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

    /// <summary>The public operation of that name with at most one argument, or null.</summary>
    internal Message? FindMessage(string name) => _messages.GetOrAdd(name, static (name, type) => Message.Find(type, name), Type);

    private static IEnumerable<SetMember> FindMembers(Type type)
    {
        var line = new Stack<Type>();
        for (var t = type; t is not null && t != typeof(object); t = t.BaseType) line.Push(t);
        var seen = new HashSet<string>();
        foreach (var t in line)
            foreach (var info in t.GetMembers(Instance | BindingFlags.DeclaredOnly))
                if (info.GetCustomAttribute<SetAttribute>() is { } set && seen.Add(info.Name))
                    yield return new SetMember(info, set);
    }
}

/// <summary>One member that scene files can set.</summary>
public sealed class SetMember
{
    private readonly PropertyInfo? _property;
    private readonly FieldInfo? _field;

    public string Name { get; }
    public Type Type { get; }
    public bool Required { get; }

    internal SetMember(MemberInfo info, SetAttribute set)
    {
        Name = set.Name ?? char.ToLowerInvariant(info.Name[0]) + info.Name[1..];
        _property = info as PropertyInfo;
        _field = info as FieldInfo;
        Type = _property?.PropertyType ?? _field!.FieldType;
        Required = info.GetCustomAttribute<System.Runtime.CompilerServices.RequiredMemberAttribute>() is not null;
    }

    public object? Get(object owner) => _property is null ? _field!.GetValue(owner) : _property.GetValue(owner);

    public void Set(object owner, object? value)
    {
        if (_property is null) _field!.SetValue(owner, value);
        else _property.SetValue(owner, value);
    }
}

/// <summary>An operation of a component that is called by name.</summary>
internal sealed class Message
{
    private readonly MethodInvoker _invoker;

    public MethodInfo Method { get; }
    public Type? Argument { get; }

    private Message(MethodInfo method)
    {
        Method = method;
        _invoker = MethodInvoker.Create(method);
        Argument = method.GetParameters() is [var only] ? only.ParameterType : null;
    }

    public static Message? Find(Type type, string name)
    {
        var fitting = type.GetMethods(BindingFlags.Instance | BindingFlags.Public)
            .Where(m => m.Name == name && !m.IsGenericMethodDefinition && m.GetParameters().Length <= 1)
            .OrderByDescending(m => m.GetParameters().Length)
            .FirstOrDefault();
        return fitting is null ? null : new Message(fitting);
    }

    /// <summary>Why a call that stands in a file would be in vain, or null.</summary>
    /// <param name="components">What the object that is called has.</param>
    public static string? FindMistake(string owner, IEnumerable<Type> components, string name, string? value)
    {
        var operations = components.Select(type => TypeTable.Of(type).FindMessage(name)).OfType<Message>().ToList();
        if (operations.Count == 0) return $"nobody on \"{owner}\" has an operation {name}";
        return value is not null && operations.Find(operation => !operation.Takes(value)) is { } refusing
            ? $"{name} takes {(refusing.Argument is { } wanted ? $"a value of the type {wanted.Name}" : "no value")}"
            : null;
    }

    public object? Call(object target, object? argument) =>
        Argument is null ? _invoker.Invoke(target) : _invoker.Invoke(target, Fit(argument));

    /// <summary>Whether it can be called with a value that a file gives as text.</summary>
    public bool Takes(string text)
    {
        try { return Argument is not null && Fit(text) is not null; }
        catch (Exception error) when (error is FormatException or OverflowException or ArgumentException or InvalidCastException) { return false; }
    }

    private object? Fit(object? value)
    {
        if (value is null || Argument!.IsInstanceOfType(value)) return value;
        if (value is string path && World.Current.Service<Assets>() is var assets && assets.Knows(Argument))
            return assets.Exists(path) ? assets.Get(Argument, path) : throw new FormatException($"there is no {Argument.Name} \"{path}\"");
        return Argument.IsEnum && value is string name
            ? Enum.Parse(Argument, name)
            : Convert.ChangeType(value, Argument, System.Globalization.CultureInfo.InvariantCulture);
    }
}
