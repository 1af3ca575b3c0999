using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

public sealed class SetQuestProgress : Handler<SetQuestProgressRequest, SetQuestProgressResponse>
{
    public override SetQuestProgressResponse Handle(SetQuestProgressRequest request, Player player)
    {
        var quest = DebugQuests.Require(player, request.QuestId);
        if (player.FindQuest(request.QuestId) is not { } info) throw new Refusal($"the player can't pursue the quest {request.QuestId} now");
        (info.Status, info.Progress) = (QuestStatus.Active, Math.Clamp(request.Progress, 0, quest.Quantity));
        return new();
    }
}
