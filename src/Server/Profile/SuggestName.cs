using QV.Protocol;

namespace QV.Server;

public sealed class SuggestName : Handler<PlayerDisplaySuggestRequest, PlayerDisplaySuggestResponse>
{
    public override PlayerDisplaySuggestResponse Handle(PlayerDisplaySuggestRequest request, Player player) => new() { Suggestion = player.Game.SuggestName() };
}
