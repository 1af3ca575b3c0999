using QV.Protocol;

namespace QV.Server;

public sealed class ClaimAllQuests : Handler<QuestClaimAllRequest, QuestClaimResponse>
{
    public override QuestClaimResponse Handle(QuestClaimAllRequest request, Player player) =>
        new(ClaimQuest.Claim(request.QuestIds.Distinct().Where(player.Game.Config.Quests.ContainsKey), player));
}
