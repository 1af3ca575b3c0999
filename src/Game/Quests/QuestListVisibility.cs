using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object while a quest of a list is in a certain state.</summary>
public sealed class QuestListVisibility : QuestListElement
{
    [Set] public QuestVisibility.Mode Mode { get; set; }

    /// <summary>Whether to show it while none is.</summary>
    [Set] public bool Invert { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.Active = Read(view).Any(info => QuestVisibility.ResultForQuestMode(Mode, info)) != Invert;
}
