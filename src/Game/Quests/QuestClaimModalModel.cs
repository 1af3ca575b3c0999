using QV.Config;
using QV.Protocol;

namespace QV;

/// <summary>Shows the rewards of claimed quests, one quest after another.</summary>
public sealed class QuestClaimModalModel : SceneModel
{
    public List<QuestClaimResult> QuestClaimResults { get; }

    /// <summary>Results that are still to arrive, or null.</summary>
    public ThriftServer.Response<QuestClaimResponse>? QuestClaimResponse { get; set; }

    /// <summary>Called after the modal has disappeared.</summary>
    public Action? Callback { get; set; }

    public override Scene Scene => Scene.QuestClaimModal;
    public override bool IsModal => true;

    private QuestClaimModalModel(IEnumerable<QuestClaimResult> results) => (QuestClaimResults, Dismissible) = ([.. results], false);

    public static QuestClaimModalModel RewardsWithQuestClaimResults(IEnumerable<QuestClaimResult> results) => new(results);

    /// <summary>Claims these quests immediately. The modal waits for the rewards.</summary>
    public static QuestClaimModalModel RewardsWithQuestIds(List<string> questIds) =>
        new([]) { QuestClaimResponse = ThriftServer.Instance.Send(new QuestClaimAllRequest(questIds)) };

    public static QuestClaimModalModel RewardsWithQuests(IEnumerable<Quest> quests) => RewardsWithQuestIds([.. quests.Select(quest => quest.QuestId)]);

    /// <summary>Leaves out the results of quests whose rewards are paid without a notice.</summary>
    internal static List<QuestClaimResult> Presented(List<QuestClaimResult>? results) => results?.FindAll(static result => IsPresented(result.QuestId)) ?? [];

    internal static bool IsPresented(string questId) =>
        ConfigManager.Data.Quests.GetValueOrDefault(questId) is { ClaimVisualType: not QuestClaimVisualType.Nothing, Priority: >= 0 };
}
