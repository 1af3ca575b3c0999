using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Pays completed quests that are not paid yet. The response lists the rewards of each.</summary>
public sealed class ClaimQuest : Handler<QuestClaimRequest, QuestClaimResponse>
{
    public override QuestClaimResponse Handle(QuestClaimRequest request, Player player) => new(Claim([request.QuestId], player));

    internal static List<QuestClaimResult> Claim(IEnumerable<string> ids, Player player)
    {
        var results = new List<QuestClaimResult>();
        foreach (var id in ids)
        {
            // What the player has done is paid also if the event of the quest has just ended or begun again. So the stored record counts.
            if (player.Quests.GetValueOrDefault(id) is not { Status: QuestStatus.Active } info
                || player.Game.Config.Quests.GetValueOrDefault(id) is not { } quest || info.Progress < quest.Quantity)
                continue;
            info.Status = QuestStatus.Completed;
            results.Add(new(id, player.PayQuest(quest)));
        }
        return results;
    }
}
