using QV.Protocol;

namespace QV.Server;

public sealed class QuestModalViewed : Handler<QuestModalViewedRequest, QuestModalViewedResponse>
{
    public override QuestModalViewedResponse Handle(QuestModalViewedRequest request, Player player)
    {
        foreach (var (id, state) in request.QuestStates)
            if (player.Quests.TryGetValue(id, out var quest) && state > quest.ModalState && Enum.IsDefined(state)) quest.ModalState = state;
        return new();
    }
}
