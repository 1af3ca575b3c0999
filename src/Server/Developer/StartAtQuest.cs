using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Begins a quest again. Those before it count as completed, and those after it begin anew.</summary>
public sealed class StartAtQuest : Handler<StartAtQuestRequest, StartAtQuestResponse>
{
    public override StartAtQuestResponse Handle(StartAtQuestRequest request, Player player)
    {
        var start = DebugQuests.Require(player, request.QuestId);
        foreach (var quest in player.Game.Config.Quests.Values.Where(static quest => quest.Priority >= 0))
        {
            if (quest == start || quest.Priority > start.Priority) DebugQuests.Reset(player, quest);
            else if (quest.Priority < start.Priority) player.Quests[quest.QuestId] = new(quest.QuestId, QuestStatus.Completed, quest.Quantity);
        }
        return new();
    }
}
