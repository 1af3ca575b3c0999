using Vantorial.Engine;

namespace QV;

/// <summary>Tells in the label beside it how many quests of a list are in a certain state: "{count} to claim".</summary>
public sealed class QuestListText : QuestListElement
{
    private NamedFormat? _format;

    [Set] public QuestVisibility.Mode Mode { get; set; }

    public void Init() => _format ??= new(Object.Need<Label>(), ["count"]);

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        Init();
        _format!.Fill(nameof(QuestListText), () => [Read(view).Count(info => QuestVisibility.ResultForQuestMode(Mode, info))]);
    }
}
