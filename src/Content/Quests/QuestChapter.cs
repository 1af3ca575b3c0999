using QV.Config;
using QV.Profile;

namespace QV.Content;

/// <summary>The base class of chapters with quests and their messages.</summary>
public abstract class QuestChapter : Chapter
{
    /// <summary>Adds a quest. The server counts its progress.</summary>
    /// <param name="id">The key of players' stored progress: never change or reuse it.</param>
    /// <param name="story">What Marlow says about it.</param>
    /// <param name="task">What there is to do. {0} is the quantity.</param>
    /// <param name="ids">The heroes, missions or other things that count; all if empty.</param>
    protected Quest Quest(string id, string icon, string name, string story, string task, QuestType counts, long quantity, Reward[] pays, params IEnumerable<string> ids)
    {
        Rules.Quests[id] = new() { Type = counts, Ids = [.. ids] };
        AddTemplate(TemplateOf(id), ("quest", id), ("icon", AssetOf($"pictures/icons/{icon}")));
        return Data.Quests[id] = Members.Complete(new Quest
        {
            QuestId = id, Display = Text(name), Context = Text(story), Description = Text(string.Format(task, quantity)), Quantity = quantity, Priority = Data.Quests.Count,
            ItemTypes = [.. pays.Select(static reward => reward.Type)], ItemIds = [.. pays.Select(static reward => reward.Id)], ItemAmounts = [.. pays.Select(AmountOf)],
            PrimaryTarget = counts == QuestType.MultiQuest ? new() { QuestIds = [.. ids] } : new(),
        });
    }

    protected void AnnounceStart(Quest quest, QuestNotificationType type) => (quest.StartMessageNotificationType, quest.StartMessageAssetId, quest.StartMessageTemplateIds) =
        (type, AssetOf($"templates/quests/{(type == QuestNotificationType.Modal ? "started" : "toastStarted")}"), [TemplateOf(quest.QuestId)]);

    protected void AnnounceEnd(Quest quest, QuestNotificationType type) => (quest.EndMessageNotificationType, quest.EndMessageAssetId, quest.EndMessageTemplateIds) =
        (type, AssetOf($"templates/quests/{(type == QuestNotificationType.Modal ? "completed" : "toastCompleted")}"), [TemplateOf(quest.QuestId)]);

    protected static Reward Potions(AffinityID affinity, int count) => Currency(Currencies.PotionOf(affinity), count);
    protected static Reward Paint(AffinityID affinity, int count) => new($"paint_{affinity}".ToLowerInvariant(), LootItemType.Catalyst, count);
    protected static string TemplateOf(string quest) => $"quest_{quest}";

    /// <summary>The configuration counts the levels of heroes and relics from 1.</summary>
    private static long AmountOf(Reward reward) => reward.Type is LootItemType.Hero or LootItemType.Relic ? reward.Amount + 1 : reward.Amount;
}
