using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetQuestListScroller : AbstractTemplateAssetTableRectScroller
{
    [Set, TemplateSymbol(TemplateSymbolType.QuestList)] public string QuestList { get; set; } = "";
    [Set] public QuestGateMode Mode { get; set; }

    protected override string ListOfThings => QuestList;

    protected override Gate2 StateOf(string id) => new() { Quest = new([id], Mode) };
}
