namespace QV.Config;

public static class LocalizedStringExtensions
{
    public static LocalizedString ToLocalizedString(this string text) => LocalizedString.CreateString(text);
}
