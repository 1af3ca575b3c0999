using System.Globalization;

namespace QV;

public static class Capitals
{
    /// <summary>Returns the text in upper case, as the player's language writes it. .NET leaves "ß" as it is, which has no place among capitals.</summary>
    public static string ToCapitals(this string text) => text.Replace("ß", "SS", StringComparison.Ordinal).ToUpper(CultureInfo.CurrentCulture);
}
