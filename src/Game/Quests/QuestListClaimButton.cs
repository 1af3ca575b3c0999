using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it claim all completed quests of a list at once, except those that have to be claimed one by one.</summary>
public sealed class QuestListClaimButton : QuestListElement
{
    private QuestClaim? _claim;
    private Component _source = null!;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _source = source;
        var ids = (from info in Read(view)
                   where QuestVisibility.ResultForQuestMode(QuestVisibility.Mode.Claimable, info)
                       && info is { AvailableUnlocked: true, Quest.ClaimType: QuestClaimType.Bulk }
                   select info.QuestId).ToList();
        var button = Object.Need<DarkenButton>();
        button.Disabled = ids.Count == 0;
        button.Setup(OnClick, ids);
    }

    public void OnClick(object? param) =>
        (_claim ??= new(this)).Start(_source, () => ThriftServer.Instance.Send(new QuestClaimAllRequest((List<string>)param!)), QuestClaimModalModel.Presented);
}
