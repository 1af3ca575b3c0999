/*
 * Holds a named value that is typed for code and also reachable as an object where the type isn't
 * known. Make turns a kind and an optional start text into the matching generic variable: it looks
 * up the type, creates the instance by reflection, and hands the parsed text to Start. Reset later
 * brings that value back. Parsing needs a current world, because Read asks its assets first.
 */
using System.Numerics;

namespace Vantorial.Engine;

/// <summary>A variable that machines and code share by reference.</summary>
public abstract class MachineVariable(string name, VariableKind kind)
{
    /// <summary>
    /// Read in both directions: KindOf looks up the exact type, so derived types and concrete enums
    /// are refused, and Make searches by kind. A kind without an entry would make First throw
    /// there.
    /// </summary>
    private static readonly Dictionary<Type, VariableKind> Kinds = new()
    {
        [typeof(float)] = VariableKind.Float, [typeof(int)] = VariableKind.Int, [typeof(bool)] = VariableKind.Bool,
        [typeof(SceneObject)] = VariableKind.Object, [typeof(string)] = VariableKind.Text, [typeof(Vector2)] = VariableKind.Vector2,
        [typeof(Vector3)] = VariableKind.Vector3, [typeof(Color)] = VariableKind.Color, [typeof(Box)] = VariableKind.Rectangle,
        [typeof(Material)] = VariableKind.Material, [typeof(Picture)] = VariableKind.Picture, [typeof(Quaternion)] = VariableKind.Rotation,
        [typeof(object)] = VariableKind.Any, [typeof(Array)] = VariableKind.Array, [typeof(Enum)] = VariableKind.Enumeration,
    };

    public string Name { get; } = name;
    public VariableKind Kind { get; } = kind;
    public abstract object? Boxed { get; set; }

    internal abstract void Reset();

    public static VariableKind KindOf(Type type) =>
        Kinds.TryGetValue(type, out var kind) ? kind : throw new NotSupportedException($"machine variables can't have the type {type.Name}");

    internal static MachineVariable Make(string name, VariableKind kind, string? start)
    {
        var type = Kinds.First(entry => entry.Value == kind).Key;
        var created = (MachineVariable)Activator.CreateInstance(typeof(MachineVariable<>).MakeGenericType(type), name)!;
        if (start is not null) created.Start(Read(type, start));
        return created;
    }

    /// <summary>Parses a value as written in files. Assets are given by their path.</summary>
    /// <exception cref="FormatException">The text is invalid. The message describes the expected format.</exception>
    internal static object? Read(Type type, string text)
    {
        var assets = World.Current.Service<Assets>();
        // Asset types are decided first, so their text is taken as a path and never reaches
        // ValueReader.
        if (!assets.CanRead(type))
            return ValueReader.Reads(type)
                ? ValueReader.Read(type, text)
                : throw new FormatException($"files can't write a {type.Name}; code or a variable gives it");
        return assets.Exists(text) ? assets.Get(type, text) : throw new FormatException($"there is no {type.Name} \"{text}\"{Guess.For(text, assets.All())}");
    }

    private protected abstract void Start(object? value);
}

public sealed class MachineVariable<T>(string name) : MachineVariable(name, KindOf(typeof(T)))
{
    /// <summary>
    /// Stays at the default of T when no start was given. Setting Value leaves it alone, so Reset
    /// can undo later changes.
    /// </summary>
    private T? _start;

    public T? Value { get; set; }

    public override object? Boxed
    {
        get => Value;
        // The cast unboxes without converting: a boxed int can't be set on a float variable, and
        // null fails for value types.
        set => Value = (T?)value;
    }

    internal override void Reset() => Value = _start;

    private protected override void Start(object? value) => Value = _start = (T?)value;
}
