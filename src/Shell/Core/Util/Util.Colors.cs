using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Parses colours as the configuration writes them: "#RRGGBB", "#RRGGBBAA", or four of them for the corners of a
/// text.
/// </summary>
public sealed partial class Util
{
    /// <summary>Parses six or eight hexadecimal digits with an optional "#". Invalid characters count as 0.</summary>
    public static Color StringToColor(string hex)
    {
        var digits = hex.StartsWith('#') ? hex.AsSpan(1) : hex;
        var alpha = digits.Length > 6 ? ParseHex(digits.Slice(6, 2)) : (byte)255;
        return new(ParseHex(digits[..2]) / 255f, ParseHex(digits.Slice(2, 2)) / 255f, ParseHex(digits.Slice(4, 2)) / 255f, alpha / 255f);
    }

    public static byte ParseHex(ReadOnlySpan<char> text)
    {
        byte value = 0;
        foreach (var digit in text) value = unchecked((byte)(value * 16 + ParseChar(digit)));
        return value;
    }

    public static int ParseChar(char hex) => char.IsAsciiHexDigit(hex) ? (hex & 15) + (char.IsAsciiLetter(hex) ? 9 : 0) : 0;

    /// <summary>Channels are truncated, not rounded. Alpha is omitted if it is 255.</summary>
    public static string ColorToString(Color color)
    {
        static int Byte(float channel) => (int)(channel * 255);
        var opaque = $"#{Byte(color.R):X2}{Byte(color.G):X2}{Byte(color.B):X2}";
        return color.A == 1 ? opaque : $"{opaque}{Byte(color.A):X2}";
    }

    public static Gradient StringToGradient(string text)
    {
        var corners = text.Split(',');
        return new(Corner(0), Corner(1), Corner(2), Corner(3));
        Color Corner(int index) => StringToColor(corners[index].Trim());
    }

    public static string GradientToString(Gradient gradient) =>
        $"{ColorToString(gradient.TopLeft)}, {ColorToString(gradient.TopRight)}, {ColorToString(gradient.BottomLeft)}, {ColorToString(gradient.BottomRight)}";

    public static Color ColorFromHSL(Vector4 hsl) => ColorFromHSL(hsl.X, hsl.Y, hsl.Z, hsl.W);

    public static Color ColorFromHSL(float hue, float sat, float lum, float alpha)
    {
        if (sat == 0) return new(lum, lum, lum, alpha);
        var m2 = lum < 0.5f ? lum * (1 + sat) : lum + sat - sat * lum;
        var m1 = 2 * lum - m2;
        const float third = 0.33333334f;
        return new(SubHue2RGB(m1, m2, hue + third), SubHue2RGB(m1, m2, hue), SubHue2RGB(m1, m2, hue - third), alpha);
    }

    private static float SubHue2RGB(float m1, float m2, float h)
    {
        if (h < 0) h++;
        else if (h > 1) h--;
        if (6 * h < 1) return m1 + (m2 - m1) * 6 * h;
        if (2 * h < 1) return m2;
        return 3 * h < 2 ? m1 + (m2 - m1) * (0.6666667f - h) * 6 : m1;
    }
}
