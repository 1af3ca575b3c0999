using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Stands for one quest in a configured view, and sets up all <see cref="QuestElement"/>s below it.</summary>
public sealed class QuestView : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.Quest)] public string QuestId { get; set; } = "";

    /// <summary>The player's record of the quest; null if the player doesn't have it.</summary>
    public QuestInfo? Info { get; private set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var quest = Data.Quests.Need(view.Value(QuestId));
        Object.Active = quest.Priority >= 0;
        if (quest.Priority < 0) return;
        Info = ProfileManager.Player?.Quests?.GetValueOrDefault(quest.QuestId);
        foreach (var element in Object.GetAllBelow<QuestElement>(inactiveToo: true)) element.Setup(assetLoader, quest, Info, source);
    }
}
