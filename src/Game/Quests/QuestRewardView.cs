using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Stands for one reward of a quest. It is hidden if the quest has fewer rewards.</summary>
public sealed class QuestRewardView : QuestElement
{
    /// <summary>From 1.</summary>
    [Set] public int Index { get; set; }

    public override void Setup(AssetLoader? loader, Quest quest, QuestInfo? info, Component source)
    {
        var at = Index - 1;
        Object.Active = at >= 0 && at < quest.ItemIds.Count;
        if (!Object.Active) return;
        var item = new QuestRewardElement.Item(quest, info, at, quest.ItemTypes[at], quest.ItemIds[at], quest.ItemAmounts[at]);
        foreach (var element in Object.GetAllBelow<QuestRewardElement>(inactiveToo: true)) element.Setup(loader, item, source);
    }
}
