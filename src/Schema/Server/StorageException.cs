using System.Globalization;
using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>The built-in server can't save the game: the disk is full, or the folder is read-only.</summary>
public sealed class StorageException(string folder, bool isFull, Exception cause) : IOException($"{folder}: {cause.Message}", cause)
{
    private static readonly LocalizedString Title = LocalizedString.Create("SERVER_NOT_SAVED_TITLE", "Game Not Saved");
    private static readonly LocalizedString Full = LocalizedString.Create("SERVER_DISK_FULL",
        "The disk is full. Please free some space, and try again. Your game is saved in:\n{0}");
    private static readonly LocalizedString Refused = LocalizedString.Create("SERVER_FOLDER_REFUSED", "Your game can't be saved in this folder:\n{0}\n\n{1}");

    private readonly string _reason = cause.Message;

    /// <summary>Returns a popup for the player. Its button sends the request again.</summary>
    public Error Explain(Func<LocalizedString, string> translate)
    {
        var text = string.Format(CultureInfo.InvariantCulture, translate(isFull ? Full : Refused), folder, _reason);
        return new(ErrorReason.ErrorPopup, Message) { ErrorPopup = new(translate(Title), text, [new(translate(ServerTexts.Retry), ErrorButtonAction.Retry)]) };
    }
}
