using System.Reflection;

namespace Vantorial.Engine;

/// <summary>A member that scene files can set.</summary>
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
