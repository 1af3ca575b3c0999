using System.Globalization;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>Red, green, blue and alpha. Values may lie outside of 0 to 1 during calculations; drawing clamps them.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);
    public static Color operator *(Color a, float factor) => new(a.R * factor, a.G * factor, a.B * factor, a.A * factor);
    public static Color operator +(Color a, Color b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A);

    public static Color Lerp(Color from, Color to, float part) => from * (1 - part) + to * part;

    public SKColorF ToSkia() => new(Math.Clamp(R, 0, 1), Math.Clamp(G, 0, 1), Math.Clamp(B, 0, 1), Math.Clamp(A, 0, 1));

    /// <summary>Parses "#rgb", "#rrggbb" or "#rrggbbaa".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = default;
        if (text is not ['#', .. var digits] || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
            return false;
        (bool fits, color) = digits.Length switch
        {
            3 => (true, FromBytes((value >> 8 & 15) * 17, (value >> 4 & 15) * 17, (value & 15) * 17, 255)),
            6 => (true, FromBytes(value >> 16, value >> 8 & 255, value & 255, 255)),
            8 => (true, FromBytes(value >> 24, value >> 16 & 255, value >> 8 & 255, value & 255)),
            _ => (false, default),
        };
        return fits;
    }

    public static Color Parse(ReadOnlySpan<char> text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"\"{text}\" is not a colour; write #rrggbb or #rrggbbaa");

    private static Color FromBytes(uint r, uint g, uint b, uint a) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"#{Byte(R):x2}{Byte(G):x2}{Byte(B):x2}{Byte(A):x2}");

    private static int Byte(float value) => (int)MathF.Round(Math.Clamp(value, 0, 1) * 255);
}
