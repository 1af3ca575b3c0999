using System.Collections.Concurrent;
using System.Globalization;

namespace QV;

/// <summary>How languages write numbers, dates and upper case.</summary>
public static class LanguageCultures
{
    // The system has hundreds of cultures, and creates their names on demand.
    private static readonly ConcurrentDictionary<string, CultureInfo?> Found = [];

    /// <param name="language">The English name, such as "German".</param>
    /// <returns>Null if the system doesn't know the language.</returns>
    public static CultureInfo? Find(string language) => Found.GetOrAdd(language, static language =>
        WithWideGaps(CultureInfo.GetCultures(CultureTypes.AllCultures).FirstOrDefault(culture => culture.EnglishName == language)));

    /// <summary>French separates thousands by a narrow space, which the outlines of digits fill.</summary>
    private static CultureInfo? WithWideGaps(CultureInfo? culture)
    {
        const string NarrowSpace = "\u202f", Space = "\u00a0";
        if (culture?.NumberFormat.NumberGroupSeparator != NarrowSpace) return culture;
        var own = (CultureInfo)culture.Clone();
        own.NumberFormat.NumberGroupSeparator = Space;
        return own;
    }
}
