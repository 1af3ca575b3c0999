/*
 * Names a component member as text and resolves it by reflection for the Set and Tween actions.
 * Parsing yields the pair, the checks return a message for bad content, and at run time Of finds
 * the owner and member that Write then assigns.
 */
using System.Reflection;

namespace Vantorial.Engine;

/// <summary>A member of a component, in the same notation as in clips: "Image.color", "Transform.position", "Object.active".</summary>
public readonly record struct FieldName(string Owner, string Name) : IParsable<FieldName>
{
    internal (EngineObject, MemberInfo) Of(SceneObject target) =>
        BoundClip.FindOwner(target, Owner) is { } owner && NumberPort.FindMember(owner.GetType(), Name) is { } member
            ? (owner, member)
            : throw new InvalidOperationException($"\"{target.Path}\" has no field {this}");

    /// <summary>
    /// Member must be a property or a field; any other kind fails the cast.
    /// </summary>
    internal static void Write(EngineObject owner, MemberInfo member, object? value)
    {
        if (member is PropertyInfo property) property.SetValue(owner, value);
        else ((FieldInfo)member).SetValue(owner, value);
    }

    /// <returns>Describes the missing component, or null if the object has it.</returns>
    internal string? TargetCheck(SceneObject? target) =>
        target.IsAlive() && !BoundClip.FindOwner(target, Owner).IsAlive() ? $"finds no {Owner} on \"{target.Name}\"" : null;

    /// <returns>Why the value can't be assigned, or null.</returns>
    internal string? ErrorCheck(string value, bool numbersOnly = false)
    {
        try
        {
            var type = NumberPort.TypeOf(World.Current.Service<TypeRegistry>().NeedField(Owner, Name));
            if (numbersOnly && !NumberPort.Holds(type)) return $"{this} is made of no numbers";
            // The result is discarded, since only a FormatException matters here. A "$damage"
            // value names a variable, which is looked up only when the action runs.
            if (!value.StartsWith('$')) MachineVariable.Read(type, value);
            return null;
        }
        catch (FormatException error) { return error.Message; }
    }

    public static FieldName Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var field) ? field : throw new FormatException("write Component.field, such as LayoutRect.anchoredPosition");

    public static bool TryParse(string? text, IFormatProvider? provider, out FieldName field)
    {
        // Exactly two parts match: "Image.color" gives Image and color, while "Image", "a.b.c" and
        // null give default.
        field = text?.Split('.') is [var owner, var name] ? new(owner, name) : default;
        // Split never yields null strings, so a parsed field can't equal default, whose strings
        // are null.
        return field != default;
    }

    public override string ToString() => $"{Owner}.{Name}";
}
