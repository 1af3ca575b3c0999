using QV.Protocol;

namespace QV.Server;

public sealed class ClaimAllQuests : Handler<QuestClaimAllRequest, QuestClaimResponse>
{
    public override QuestClaimResponse Handle(QuestClaimAllRequest request, Player player) =>
        new(ClaimQuest.Claim(request.QuestIds.Count <= player.Game.Config.Quests.Count ? request.QuestIds : throw new Refusal("there are not so many quests"), player));
}
