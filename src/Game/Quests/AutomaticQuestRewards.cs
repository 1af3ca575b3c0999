using System.Collections;

namespace QV;

/// <summary>Claims the quests that need no press, and shows their rewards.</summary>
public sealed class AutomaticQuestRewards : AutomaticModal
{
    public override ModalOrder Order => ModalOrder.QuestRewards;
    public override ModalMoment Moments => ModalMoment.BeforeScreen | ModalMoment.Dismissed;

    public override bool IsDue(SceneModel screen, IReadOnlyList<SceneRecord> modals) =>
        QuestUtils.HasNewRevision && QuestUtils.CanAutoClaimQuestsDuringTransition(screen, modals, ignoreSceneModel: false);

    /// <summary>After a modal was dismissed, only if no other one follows.</summary>
    public override IEnumerable<SceneModel> Create(SceneModel screen) =>
        ModalManager.Instance.ModalStackEmpty && QuestUtils.ModelForAutoClaimQuestsReward() is { } model ? [model] : [];

    public override IEnumerator Show(SceneModel screen, Action shown) => QuestUtils.AutoClaimQuests((modal, claimed) =>
    {
        if (modal || claimed) shown();
    });
}
