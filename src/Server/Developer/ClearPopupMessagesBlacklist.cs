using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Lets all popup messages appear again.</summary>
public sealed class ClearPopupMessagesBlacklist : Handler<ClearPopupMessagesBlacklistRequest, ClearPopupMessagesBlacklistResponse>
{
    public override ClearPopupMessagesBlacklistResponse Handle(ClearPopupMessagesBlacklistRequest request, Player player)
    {
        player.Profile.PopupMessagesBlacklist = [];
        player.Notes.PopupsShown.Clear();
        player.Notes.PopupsShownAt.Clear();
        return new();
    }
}
