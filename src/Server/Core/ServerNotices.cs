using System.Globalization;
using QV.Config;
using QV.Protocol;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Popups that the server sends, in the client's language.</summary>
internal static class ServerNotices
{
    public static Error Restored(Restoration restoration, Func<LocalizedString, string> translate, CultureInfo culture)
    {
        var text = restoration.BackupTime is { } time
            ? string.Format(CultureInfo.InvariantCulture, translate(restoration.IsWhole ? ServerTexts.RestoredBody : ServerTexts.PartRestoredBody),
                time.ToString("g", culture))
            : translate(restoration.IsWhole ? ServerTexts.LostBody : ServerTexts.PartLostBody);
        return Popup(translate(ServerTexts.RestoredTitle), text, translate(ServerTexts.Continue));
    }

    public static Error Maintenance(Func<LocalizedString, string> translate) =>
        Popup(translate(ServerTexts.MaintenanceTitle), translate(ServerTexts.MaintenanceBody), translate(ServerTexts.Retry));

    public static Error TooOld(string url, Func<LocalizedString, string> translate) => new(ErrorReason.Unknown, "the game is too old")
    {
        ForcedUpgrade = new(translate(ServerTexts.UpdateTitle), translate(ServerTexts.UpdateBody), translate(ServerTexts.Update), url),
    };

    /// <summary>Returns an error that developers want to see. Its texts aren't translated, except those of real notices.</summary>
    public static Error Simulate(ErrorType type, Func<LocalizedString, string> translate) => type switch
    {
        ErrorType.PopupAccountLocked => Popup("Account Locked", "This account is locked. It is only a test.", "RETRY"),
        ErrorType.PopupRateLimit => Popup("Too Many Requests", "The server needs a pause. It is only a test.", "RETRY"),
        ErrorType.PopupForcedUpdate => TooOld("", translate),
        ErrorType.PopupMaintenanceMessage => Maintenance(translate),
        ErrorType.PopupLootBoxEmpty => Popup("Vault Empty", "Somebody was faster. It is only a test.", "RETRY"),
        _ => new(ErrorReason.RequestSpecific, "This error is only a test."),
    };

    /// <summary>The button sends the request again.</summary>
    private static Error Popup(string title, string text, string button) => new(ErrorReason.ErrorPopup, title)
    {
        ErrorPopup = new(title, text, [new(button, ErrorButtonAction.Retry)]),
    };
}
