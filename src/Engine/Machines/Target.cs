namespace Vantorial.Engine;

/// <summary>The target object of an action: "self", the name of a descendant of the machine's object, or a variable.</summary>
public readonly record struct Target(string Name) : IParsable<Target>
{
    public SceneObject Of(Machine machine) => Find(machine)
        ?? throw new InvalidOperationException($"the machine on \"{machine.Object.Path}\" finds no object {Name}");

    public bool IsThere(Machine machine) => Find(machine).IsAlive();

    private SceneObject? Find(Machine machine) => Name switch
    {
        null or "self" => machine.Object,
        ['$', .. var variable] => machine.Get<SceneObject>(variable).Value.Live(),
        _ => machine.Object.Find(Name),
    };

    /// <summary>Whether the named object doesn't exist.</summary>
    internal bool IsMissing(SceneObject from) => Name is not ['$', ..] && !FindWithoutMachine(from).IsAlive();

    /// <summary>Finds the target without a running machine. Returns null for variables, since they have no value yet.</summary>
    internal SceneObject? FindWithoutMachine(SceneObject from) => Name switch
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
