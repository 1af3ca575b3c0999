using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Completes a quest without its rewards, so that the next one begins.</summary>
public sealed class SetQuestCompleted : Handler<SetQuestCompletedRequest, SetQuestCompletedResponse>
{
    public override SetQuestCompletedResponse Handle(SetQuestCompletedRequest request, Player player)
    {
        if (player.FindQuest(request.QuestId) is not { } info) throw new Refusal($"the player can't pursue the quest {request.QuestId} now");
        (info.Status, info.Progress) = (QuestStatus.Completed, player.Game.Config.Quests[request.QuestId].Quantity);
        return new();
    }
}
