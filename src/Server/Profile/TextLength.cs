using System.Globalization;

namespace QV.Server;

/// <summary>Limits the texts that players write.</summary>
internal static class TextLength
{
    /// <summary>The UTF-16 units of the longest emoji, which counts as one letter.</summary>
    private const int LongestLetter = 16;

    /// <summary>Counts letters like the client. A letter with countless accents is too long as well.</summary>
    public static bool IsTooLong(string text, int limit) => text.Length > limit * LongestLetter || new StringInfo(text).LengthInTextElements > limit;

    public static bool IsTooShort(string text, int limit) => new StringInfo(text).LengthInTextElements < limit;
}
