using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object while the quest is in a certain state.</summary>
public sealed class QuestVisibility : QuestElement
{
    public enum Mode { Active, NotActive, Claimable, NotClaimable, Completed, NotCompleted }

    [Set(Name = "mode")] public Mode When { get; set; }

    public override void Setup(AssetLoader? loader, Quest quest, QuestInfo? info, Component source) => Object.Active = ResultForQuestMode(When, info);

    /// <param name="info">Null if the player doesn't have the quest.</param>
    public static bool ResultForQuestMode(Mode mode, QuestInfo? info) => mode switch
    {
        Mode.Active => info is { Status: QuestStatus.Active, Available: true },
        Mode.NotActive => !ResultForQuestMode(Mode.Active, info),
        Mode.Claimable => info is { Claimable: true, Available: true },
        Mode.NotClaimable => !ResultForQuestMode(Mode.Claimable, info),
        Mode.Completed => info is { Status: QuestStatus.Completed },
        Mode.NotCompleted => info is not { Status: QuestStatus.Completed },
        _ => false,
    };
}
