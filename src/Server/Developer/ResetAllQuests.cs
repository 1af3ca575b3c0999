using QV.Protocol.Debug;

namespace QV.Server;

public sealed class ResetAllQuests : Handler<ResetAllQuestsRequest, ResetAllQuestsResponse>
{
    public override ResetAllQuestsResponse Handle(ResetAllQuestsRequest request, Player player)
    {
        player.Quests.Clear();
        player.Notes.QuestRounds.Clear();
        return new();
    }
}
