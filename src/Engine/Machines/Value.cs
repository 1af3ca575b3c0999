/*
 * Lets an action's setting be either a constant, parsed once, or a variable, looked up by name on
 * each call of Of.
 */
namespace Vantorial.Engine;

/// <summary>A constant or a variable: "3", "$damage".</summary>
public readonly record struct Value<T>(T? Fixed, string? Variable) : IParsable<Value<T>>
{
    public T? Of(Machine machine) => Variable is null ? Fixed : machine.Get<T>(Variable).Value;

    /// <summary>
    /// Makes a constant even from a string such as "$damage"; only Parse treats the dollar sign as
    /// a variable.
    /// </summary>
    public static implicit operator Value<T>(T? value) => new(value, null);

    public static Value<T> Parse(string text, IFormatProvider? provider) =>
        text.StartsWith('$') ? new(default, text[1..]) : new((T?)MachineVariable.Read(typeof(T), text), null);

    /// <summary>
    /// Only null gives false. Invalid text lets the FormatException from Parse through, with its
    /// message.
    /// </summary>
    public static bool TryParse(string? text, IFormatProvider? provider, out Value<T> value)
    {
        value = default;
        if (text is null) return false;
        value = Parse(text, provider);
        return true;
    }
}
