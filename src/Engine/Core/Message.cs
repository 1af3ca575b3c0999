using System.Reflection;

namespace Vantorial.Engine;

/// <summary>A public method of a component that can be called by name.</summary>
internal sealed class Message
{
    private readonly MethodInvoker _invoker;

    /// <summary>The default values of the parameters after the first one.</summary>
    private readonly object?[] _rest;

    public MethodInfo Method { get; }
    public Type? Argument { get; }

    /// <summary>Whether the method has further parameters. It is called only if no component beside it has another method of that name.</summary>
    public bool HasMore => _rest.Length > 0;

    private Message(MethodInfo method)
    {
        Method = method;
        _invoker = MethodInvoker.Create(method);
        var parameters = method.GetParameters();
        Argument = parameters.FirstOrDefault()?.ParameterType;
        _rest = [.. parameters.Skip(1).Select(static parameter => parameter.DefaultValue)];
    }

    public static Message? Find(Type type, string name)
    {
        // The runtime keeps a description of each method that it lists, so ask for this name only.
        var fitting = type.GetMember(name, MemberTypes.Method, BindingFlags.Instance | BindingFlags.Public).Cast<MethodInfo>()
            .Where(static m => !m.IsGenericMethodDefinition && m.GetParameters().Skip(1).All(static parameter => parameter.HasDefaultValue))
            .OrderByDescending(static m => m.GetParameters().Length == 1).ThenBy(static m => m.GetParameters().Length)
            .FirstOrDefault();
        return fitting is null ? null : new Message(fitting);
    }

    /// <summary>Returns why a call from a file would fail, or null if it is valid.</summary>
    /// <param name="components">The component types of the target object.</param>
    public static string? FindMistake(string owner, IEnumerable<Type> components, string name, string? value)
    {
        var operations = components.Select(type => TypeTable.Of(type).FindMessage(name)).OfType<Message>().ToList();
        if (operations.Count == 0) return $"no component on \"{owner}\" has a method {name}";
        if (operations.Exists(static operation => !operation.HasMore)) operations.RemoveAll(static operation => operation.HasMore);
        return value is not null && operations.Find(operation => !operation.Takes(value)) is { } refusing
            ? $"{name} takes {(refusing.Argument is { } wanted ? $"a value of the type {wanted.Name}" : "no value")}"
            : null;
    }

    public object? Call(object target, object? argument) => Argument is null ? _invoker.Invoke(target)
        : _rest.Length == 0 ? _invoker.Invoke(target, Fit(argument))
        : _invoker.Invoke(target, new Span<object?>([Fit(argument), .. _rest]));

    /// <summary>Whether the text from a file can be converted to the method's parameter.</summary>
    public bool Takes(string text)
    {
        try { return Argument is not null && Fit(text) is not null; }
        catch (Exception error) when (error is FormatException or OverflowException or ArgumentException or InvalidCastException) { return false; }
    }

    private object? Fit(object? value)
    {
        if (value is null || Argument!.IsInstanceOfType(value)) return value;
        if (value is string path && World.Current.Service<Assets>() is var assets && assets.CanRead(Argument))
            return assets.Exists(path) ? assets.Get(Argument, path) : throw new FormatException($"there is no {Argument.Name} \"{path}\"");
        return Argument.IsEnum && value is string name
            ? Enum.Parse(Argument, name)
            : Convert.ChangeType(value, Argument, System.Globalization.CultureInfo.InvariantCulture);
    }
}
