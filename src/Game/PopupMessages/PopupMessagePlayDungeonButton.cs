using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class PopupMessagePlayDungeonButton : PopupMessagePlaceButton
{
    [Set, TemplateSymbol(TemplateSymbolType.DungeonQuest)] public string DungeonQuestId { get; set; } = "";

    protected override string Subject => DungeonQuestId;
    protected override SceneModel? PlaceOf(string subject) => NavigationUtil.ModelForSceneLocation($"DungeonQuest/{subject}");
}
