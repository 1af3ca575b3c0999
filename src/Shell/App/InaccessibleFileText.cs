using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Tells players which file the game can't open, and why.</summary>
public static class InaccessibleFileText
{
    public static readonly LocalizedString Title = LocalizedString.Create("FILE_NOT_OPENED_TITLE", "Game Not Loaded");
    private static readonly LocalizedString Body = LocalizedString.Create("FILE_NOT_OPENED_BODY", "The game can't open this file:\n{0}\n\n{1}");

    public static string Write(InaccessibleFileException error, Func<LocalizedString, string> translate) =>
        string.Format(CultureInfo.InvariantCulture, translate(Body), error.Path, error.Reason);
}
