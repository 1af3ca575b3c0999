using QV.Config;

namespace QV;

/// <summary>Button texts that many screens share.</summary>
public sealed class LocalizedButtonStrings : IStaticLocalizer
{
    public static readonly LocalizedString ERROR = LocalizedString.Create("ERROR", "Error");
    public static readonly LocalizedString SKIP = LocalizedString.Create("SKIP", "Skip");
    public static readonly LocalizedString SKIP_ALL = LocalizedString.Create("SKIP_ALL", "Skip All");
    public static readonly LocalizedString SELECT = LocalizedString.CreateString("SELECT");
    public static readonly LocalizedString OK_UPPERCASE = LocalizedString.CreateString("OK");
    public static readonly LocalizedString CANCEL_UPPERCASE = LocalizedString.CreateString("CANCEL");
    public static readonly LocalizedString CONTINUE_UPPERCASE = LocalizedString.CreateString("CONTINUE");
    public static readonly LocalizedString ERROR_UPPERCASE = LocalizedString.CreateString("ERROR");
    public static readonly LocalizedString SETTINGS_SIGNIN_GOOGLE = LocalizedString.CreateString("GOOGLE SIGN IN");
    public static readonly LocalizedString SETTINGS_SIGNOUT_GOOGLE = LocalizedString.CreateString("GOOGLE SIGN OUT");
}
