using System.Diagnostics.CodeAnalysis;

namespace Vantorial.Engine;

/// <summary>
/// An easing function: maps the elapsed part of the time to the part of the change. Linear by default; any function
/// works: <c>new Ease(part => part * part)</c>.
/// </summary>
public readonly record struct Ease(Func<float, float>? Way) : ISpanParsable<Ease>
{
    public static readonly Ease Linear = default;

    /// <summary>Jumps to the end value when the time is over.</summary>
    public static readonly Ease Step = new(static part => part < 1 ? 0 : 1);

    public static readonly Ease In = new(static part => part * part * part);
    public static readonly Ease Out = new(static part => 1 - Cube(1 - part));
    public static readonly Ease InOut = new(static part => part * part * (3 - 2 * part));

    /// <summary>Moves back a little first.</summary>
    public static readonly Ease BackIn = new(static part => part * part * ((Overshoot + 1) * part - Overshoot));

    /// <summary>Overshoots and returns.</summary>
    public static readonly Ease BackOut = new(static part => 1 + (Overshoot + 1) * Cube(part - 1) + Overshoot * (part - 1) * (part - 1));

    public static readonly Ease Bounce = new(static part => part switch
    {
        < 4 / 11f => 7.5625f * part * part,
        < 8 / 11f => 7.5625f * (part - 6 / 11f) * (part - 6 / 11f) + 0.75f,
        < 10 / 11f => 7.5625f * (part - 9 / 11f) * (part - 9 / 11f) + 0.9375f,
        _ => 7.5625f * (part - 10.5f / 11f) * (part - 10.5f / 11f) + 0.984375f,
    });

    /// <summary>Oscillates around the end value.</summary>
    public static readonly Ease Elastic = new(static part =>
        1 + MathF.Pow(2, -10 * part) * MathF.Sin((part - 0.075f) * MathF.Tau / 0.3f));

    /// <summary>An overshoot of 10 %.</summary>
    internal const float Overshoot = 1.70158f;

    private static readonly Dictionary<string, Ease> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["linear"] = Linear, ["step"] = Step, ["in"] = In, ["out"] = Out, ["inOut"] = InOut,
        ["backIn"] = BackIn, ["backOut"] = BackOut, ["bounce"] = Bounce, ["elastic"] = Elastic,
    };

    public float At(float part) => Way is null ? part : Way(part);

    public static bool TryParse(ReadOnlySpan<char> text, IFormatProvider? culture, out Ease ease) =>
        Names.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(text, out ease);

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? culture, out Ease ease) =>
        TryParse(text.AsSpan(), culture, out ease);

    public static Ease Parse(ReadOnlySpan<char> text, IFormatProvider? culture) => TryParse(text, culture, out var ease)
        ? ease
        : throw new FormatException($"there is no ease \"{text}\"; there are {string.Join(", ", Names.Keys)}");

    public static Ease Parse(string text, IFormatProvider? culture = null) => Parse(text.AsSpan(), culture);

    private static float Cube(float x) => x * x * x;
}
