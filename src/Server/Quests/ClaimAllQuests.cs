using QV.Protocol;

namespace QV.Server;

public sealed class ClaimAllQuests : Handler<QuestClaimAllRequest, QuestClaimResponse>
{
    public override QuestClaimResponse Answer(QuestClaimAllRequest ask, Player player) => new(ClaimQuest.Claim(ask.QuestIds, player));
}
