using QV.Protocol;

namespace QV.Server;

public sealed class SearchPlayer : Handler<SearchPlayerRequest, SearchPlayerResponse>, IQuery
{
    public override SearchPlayerResponse Handle(SearchPlayerRequest request, Player player) =>
        new(player.Game.FindByName(request.Display.Trim())?.Card
            ?? throw Refusal.ForPlayer(player, ServerTexts.NameUnknown, ErrorReason.PlayerDisplay_NotFound, request.Display));
}
