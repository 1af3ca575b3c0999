using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Begins a quest again.</summary>
public sealed class ResetQuest : Handler<ResetQuestRequest, ResetQuestResponse>
{
    public override ResetQuestResponse Handle(ResetQuestRequest request, Player player)
    {
        DebugQuests.Reset(player, DebugQuests.Require(player, request.QuestId));
        return new();
    }
}
