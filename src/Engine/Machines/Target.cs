namespace Vantorial.Engine;

/// <summary>An object that an action works on: "self", one below the machine's object by its name, or a variable.</summary>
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
