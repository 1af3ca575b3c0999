using QV.Config;

namespace QV;

/// <summary>Texts for failed account linking and other errors.</summary>
public sealed class LocalizedErrorStrings : IStaticLocalizer
{
    public static readonly LocalizedString GAME_CENTER_ERROR_TITLE = LocalizedString.Create("GAME_CENTER_ERROR_TITLE", "GAME CENTER ERROR");
    public static readonly LocalizedString GAME_CENTER_ERROR_USER_DENIED = LocalizedString.Create("GAME_CENTER_ERROR_USER_DENIED",
        "Please ask permission from your parent to disable restrictions on Game Center");
    public static readonly LocalizedString GAME_CENTER_ERROR_LOGIN = LocalizedString.Create("GAME_CENTER_ERROR_LOGIN",
        "Please login to Game Center from System Settings");
    public static readonly LocalizedString GOOGLE_PLAY_ERROR_TITLE = LocalizedString.Create("GOOGLE_PLAY_ERROR_TITLE", "GOOGLE PLAY ERROR");
    public static readonly LocalizedString GOOGLE_ERROR_TITLE = LocalizedString.CreateString("GOOGLE ERROR");
    public static readonly LocalizedString LINK_ACCOUNT_CONFIRMATION = LocalizedString.Create("LINK_ACCOUNT_CONFIRMATION",
        "This action will cause a game state change.");
    public static readonly LocalizedString LINK_ACCOUNT_UNAUTHORIZED = LocalizedString.Create("LINK_ACCOUNT_UNAUTHORIZED", "This action is unauthorized.");
    public static readonly LocalizedString LINK_ACCOUNT_ERROR = LocalizedString.Create("LINK_ACCOUNT_ERROR", "An error has occurred.  Please try again later.");
    public static readonly LocalizedString UNLINK_ACCOUNT_ERROR_DEFAULT = LocalizedString.Create("UNLINK_ACCOUNT_ERROR_DEFAULT",
        "An error has occurred while unlinking.");
    public static readonly LocalizedString UNLINK_ACCOUNT_ERROR_GAMECENTER = LocalizedString.Create("UNLINK_ACCOUNT_ERROR_GAMECENTER",
        "An error has occurred while unlinking Game Center.");
    public static readonly LocalizedString UNLINK_ACCOUNT_ERROR_GOOGLEPLAY = LocalizedString.Create("UNLINK_ACCOUNT_ERROR_GOOGLEPLAY",
        "An error has occurred while unlinking Google Play.");
    public static readonly LocalizedString UNLINK_ACCOUNT_ERROR_FACEBOOK = LocalizedString.Create("UNLINK_ACCOUNT_ERROR_FACEBOOK",
        "An error has occurred while unlinking Facebook.");
    public static readonly LocalizedString UNLINK_ACCOUNT_ERROR_GOOGLE = LocalizedString.CreateString("An error has occurred while unlinking Google.");
    public static readonly LocalizedString GENERIC_ERROR_BODY = LocalizedString.CreateString("An error has occurred.  Please try again later.");
}
