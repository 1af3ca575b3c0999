using QV.Protocol;

namespace QV.Server;

public sealed class SuggestName : Handler<PlayerDisplaySuggestRequest, PlayerDisplaySuggestResponse>
{
    public override PlayerDisplaySuggestResponse Answer(PlayerDisplaySuggestRequest ask, Player player) => new() { Suggestion = player.Realm.SuggestName() };
}
