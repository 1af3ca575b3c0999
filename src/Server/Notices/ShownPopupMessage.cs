using QV.Protocol;

namespace QV.Server;

public sealed class ShownPopupMessage : Handler<ShownPopupMessageRequest, ShownPopupMessageResponse>
{
    public override ShownPopupMessageResponse Answer(ShownPopupMessageRequest ask, Player player)
    {
        if (!player.Realm.Config.PopupMessages.ContainsKey(ask.PopupMessageId)) return new();
        player.Notes.PopupsShown[ask.PopupMessageId] = player.Notes.PopupsShown.GetValueOrDefault(ask.PopupMessageId) + 1;
        player.Notes.PopupsShownAt[ask.PopupMessageId] = player.Realm.Seconds;
        player.UpdateRestingMessages();
        return new();
    }
}
