using QV.Config;

namespace QV.Server;

/// <summary>The texts of the server's popups. They are in this project so that the content compiler collects them for translation.</summary>
public static class ServerTexts
{
    public static readonly LocalizedString RestoredTitle = LocalizedString.Create("SERVER_RESTORED_TITLE", "Saved game repaired");
    public static readonly LocalizedString RestoredBody = LocalizedString.Create("SERVER_RESTORED_BODY", "Your saved game was damaged. The backup of {0} (UTC) has taken its place.");
    public static readonly LocalizedString LostBody = LocalizedString.Create("SERVER_LOST_BODY",
        "Your saved game is damaged, and there is no backup yet. A new game begins. The damaged file was kept: customer support may be able to help.");
    public static readonly LocalizedString Continue = LocalizedString.Create("SERVER_CONTINUE", "CONTINUE");
    public static readonly LocalizedString MaintenanceTitle = LocalizedString.Create("SERVER_MAINTENANCE_TITLE", "Maintenance");
    public static readonly LocalizedString MaintenanceBody = LocalizedString.Create("SERVER_MAINTENANCE_BODY", "The game is being updated. Please try again in a few minutes.");
    public static readonly LocalizedString Retry = LocalizedString.Create("SERVER_RETRY", "TRY AGAIN");
    public static readonly LocalizedString UpdateTitle = LocalizedString.Create("SERVER_UPDATE_TITLE", "New version");
    public static readonly LocalizedString UpdateBody = LocalizedString.Create("SERVER_UPDATE_BODY", "This version of the game is too old to play. Please install the new one.");
    public static readonly LocalizedString Update = LocalizedString.Create("SERVER_UPDATE", "UPDATE");

    /// <summary>Sent in English. The client translates it, with the English text as the key.</summary>
    public static readonly LocalizedString DrawAgain = LocalizedString.CreateString("Only your best card counts. Dare to draw again?");
}
