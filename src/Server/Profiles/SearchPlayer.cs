using QV.Protocol;

namespace QV.Server;

public sealed class SearchPlayer : Handler<SearchPlayerRequest, SearchPlayerResponse>
{
    public override SearchPlayerResponse Answer(SearchPlayerRequest ask, Player player) =>
        new(player.Realm.FindByName(ask.Display.Trim())?.Card ?? throw new Refusal(ErrorReason.PlayerDisplay_NotFound, $"nobody is called \"{ask.Display}\""));
}
