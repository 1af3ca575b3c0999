using QV.Protocol;

namespace QV.Server;

public sealed class ShownPopupMessage : Handler<ShownPopupMessageRequest, ShownPopupMessageResponse>
{
    public override ShownPopupMessageResponse Handle(ShownPopupMessageRequest request, Player player)
    {
        if (!player.Game.Config.PopupMessages.ContainsKey(request.PopupMessageId)) return new();
        player.Notes.PopupsShown[request.PopupMessageId] = player.Notes.PopupsShown.GetValueOrDefault(request.PopupMessageId) + 1;
        player.Notes.PopupsShownAt[request.PopupMessageId] = player.Game.UnixSeconds;
        player.UpdateRestingMessages();
        return new();
    }
}
