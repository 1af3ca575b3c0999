/*
 * Parses the text of a transition's condition and tests it against a parameter's current value,
 * which Animator stores as a float for switches and triggers too.
 */
using System.Globalization;

namespace Vantorial.Engine;

/// <summary>A condition of a transition. Written as "open", "!open", "speed &gt; 2" or "speed &lt; 2".</summary>
public readonly record struct AnimatorCondition(string Parameter, AnimatorTest Test, float Value = 0)
{
    /// <summary>
    /// Both comparisons are strict: at exactly 2, neither "speed &gt; 2" nor "speed &lt; 2" holds.
    /// </summary>
    public bool Holds(float value) => Test switch
    {
        AnimatorTest.On => value != 0,
        AnimatorTest.Off => value == 0,
        AnimatorTest.Above => value > Value,
        _ => value < Value,
    };

    /// <summary>
    /// The spaces are required: "speed&gt;2" is a single word and becomes an On test of a parameter
    /// with that whole name. The arm for "!" must stay before the plain name, which would match it
    /// too.
    /// </summary>
    public static AnimatorCondition Parse(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries) switch
    {
        [['!', .. var name]] => new(name, AnimatorTest.Off),
        [var name] => new(name, AnimatorTest.On),
        [var name, ">", var value] when float.TryParse(value, CultureInfo.InvariantCulture, out var number) => new(name, AnimatorTest.Above, number),
        [var name, "<", var value] when float.TryParse(value, CultureInfo.InvariantCulture, out var number) => new(name, AnimatorTest.Below, number),
        _ => throw new FormatException($"\"{text}\" is not a condition; write open, !open, speed > 2 or speed < 2"),
    };
}
