using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>An element of configured views that works on a list of quests.</summary>
public abstract class QuestListElement : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.QuestList)] public string QuestList { get; set; } = "";

    /// <summary>Returns the player's record of each quest, or null for those that the player doesn't have.</summary>
    protected IEnumerable<QuestInfo?> Read(ITemplateSource view) =>
        TemplateUtilities.StringToQuestList(view.Value(QuestList)).Select(static quest => ProfileManager.Player?.Quests?.GetValueOrDefault(quest.QuestId));
}
