using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it claim the quest. Until that is completed, the button is disabled.</summary>
public sealed class QuestClaimButton : QuestElement
{
    private QuestClaim? _claim;
    private Component _source = null!;

    public override void Setup(AssetLoader? loader, Quest quest, QuestInfo? info, Component source)
    {
        _source = source;
        var button = Object.Need<DarkenButton>();
        button.Disabled = info is not { Claimable: true, AvailableUnlocked: true };
        button.Setup(OnClick, quest);
    }

    public void OnClick(object? param)
    {
        var quest = (Quest)param!;
        if (ProfileManager.Player?.Quests?.GetValueOrDefault(quest.QuestId) is not { Claimable: true, AvailableUnlocked: true }) return;
        var isShown = quest is { ClaimVisualType: QuestClaimVisualType.Default, Priority: >= 0 };
        (_claim ??= new(this)).Start(_source, () => ThriftServer.Instance.Send(new QuestClaimRequest(quest.QuestId)), results => isShown ? results : []);
    }
}
