using System.Reflection;

namespace Vantorial.Engine;

/// <summary>
/// One thing that happens in a state. It is entered, updated in every frame until it says that it is done, and left in
/// any case. Its members are set in the file; those of type <see cref="Value{T}"/> may name a variable: "$damage".
/// </summary>
[Owned]
public abstract class MachineAction
{
    public Machine Machine { get; internal set; } = null!;

    /// <returns>Whether it is done already.</returns>
    protected internal abstract bool Enter();

    protected internal virtual bool Update() => true;

    /// <summary>Done, or cut short by an event.</summary>
    protected internal virtual void Leave() { }

    /// <summary>The state is left, however long ago the action was done.</summary>
    protected internal virtual void LeaveState() { }

    /// <summary>What is wrong with its settings, for the content check, or null.</summary>
    protected internal virtual string? ErrorCheck() => null;

    /// <summary>What it won't find on the objects that it works on, for the content check, or null.</summary>
    /// <param name="own">The machine's object, with everything below it, before it lives.</param>
    protected internal virtual string? TargetCheck(SceneObject own) => null;

    /// <summary>
    /// Seconds since the last frame. Actions add these up in place of looking at a clock: a machine that stands still must
    /// not find its time over when it goes on.
    /// </summary>
    /// <param name="realTime">Whether a slow or paused game counts in full.</param>
    protected float Delta(bool realTime) => realTime ? Machine.World.Clock.UnscaledDelta : Machine.World.Clock.Delta;
}

/// <summary>A value written in the file, or the variable of that name: "3", "$damage".</summary>
public readonly record struct Value<T>(T? Fixed, string? Variable) : IParsable<Value<T>>
{
    public T? Of(Machine machine) => Variable is null ? Fixed : machine.Get<T>(Variable).Value;

    public static implicit operator Value<T>(T? value) => new(value, null);

    public static Value<T> Parse(string text, IFormatProvider? provider) =>
        text.StartsWith('$') ? new(default, text[1..]) : new((T?)MachineVariable.Read(typeof(T), text), null);

    public static bool TryParse(string? text, IFormatProvider? provider, out Value<T> value)
    {
        value = default;
        if (text is null) return false;
        value = Parse(text, provider);
        return true;
    }
}

/// <summary>An object that an action works on: "self", one below the machine's object by its name, or a variable.</summary>
public readonly record struct Target(string Name) : IParsable<Target>
{
    public SceneObject Of(Machine machine) => Find(machine)
        ?? throw new InvalidOperationException($"the machine on \"{machine.Object.Path}\" finds no object {Name}");

    private SceneObject? Find(Machine machine) => Name switch
    {
        null or "self" => machine.Object,
        ['$', .. var variable] => machine.Get<SceneObject>(variable).Value.Live(),
        _ => machine.Object.Find(Name),
    };

    /// <summary>Whether it names an object that is not there.</summary>
    internal bool IsMissing(SceneObject from) => Name is not ['$', ..] && !FindBeforehand(from).IsAlive();

    /// <summary>Before the machine lives. What a variable will hold nobody knows by then: null.</summary>
    internal SceneObject? FindBeforehand(SceneObject from) => Name switch
    {
        null or "self" => from,
        ['$', ..] => null,
        _ => from.Find(Name),
    };

    public override string ToString() => Name ?? "self";

    public static Target Parse(string text, IFormatProvider? provider) => new(text);

    public static bool TryParse(string? text, IFormatProvider? provider, out Target target)
    {
        target = new(text ?? "self");
        return text is not null;
    }
}

/// <summary>A field of a component, as clips name them too: "Image.color", "Transform.position", "Object.active".</summary>
public readonly record struct FieldName(string Owner, string Name) : IParsable<FieldName>
{
    internal (EngineObject, MemberInfo) Of(SceneObject target) =>
        BoundClip.FindOwner(target, Owner) is { } owner && NumberPort.FindMember(owner.GetType(), Name) is { } member
            ? (owner, member)
            : throw new InvalidOperationException($"\"{target.Path}\" has no field {this}");

    internal static void Write(EngineObject owner, MemberInfo member, object? value)
    {
        if (member is PropertyInfo property) property.SetValue(owner, value);
        else ((FieldInfo)member).SetValue(owner, value);
    }

    /// <returns>What the object lacks, if it lacks this field, or null.</returns>
    internal string? TargetCheck(SceneObject? target) =>
        target.IsAlive() && !BoundClip.FindOwner(target, Owner).IsAlive() ? $"finds no {Owner} on \"{target.Name}\"" : null;

    /// <returns>Why that value can't be written there, or null.</returns>
    internal string? ErrorCheck(string value, bool numbersOnly = false)
    {
        try
        {
            var type = NumberPort.TypeOf(World.Current.Service<TypeRegistry>().NeedField(Owner, Name));
            if (numbersOnly && !NumberPort.Holds(type)) return $"{this} is made of no numbers";
            if (!value.StartsWith('$')) MachineVariable.Read(type, value);
            return null;
        }
        catch (FormatException error) { return error.Message; }
    }

    public static FieldName Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var field) ? field : throw new FormatException("write Component.field, such as LayoutRect.anchoredPosition");

    public static bool TryParse(string? text, IFormatProvider? provider, out FieldName field)
    {
        field = text?.Split('.') is [var owner, var name] ? new(owner, name) : default;
        return field != default;
    }

    public override string ToString() => $"{Owner}.{Name}";
}
