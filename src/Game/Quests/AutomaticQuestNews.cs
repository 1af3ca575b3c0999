using System.Collections;

namespace QV;

/// <summary>Tells the player about new and completed quests.</summary>
public sealed class AutomaticQuestNews : AutomaticModal
{
    public override ModalOrder Order => ModalOrder.QuestNews;
    public override ModalMoment Moments => ModalMoment.BeforeScreen | ModalMoment.Dismissed;

    public override bool IsDue(SceneModel screen, IReadOnlyList<SceneRecord> modals) =>
        QuestUtils.CanShowQuestModalOnScene(screen) && QuestUtils.ChangedQuestInfos is { } news && (news.HasModals || news.HasToasts);

    /// <summary>After a modal was dismissed, only if no other one follows.</summary>
    public override IEnumerable<SceneModel> Create(SceneModel screen) =>
        ModalManager.Instance.ModalStackEmpty && QuestUtils.ModelForQuestModal() is { } model ? [model] : [];

    public override IEnumerator Show(SceneModel screen, Action shown) => QuestUtils.ShowQuestStartCompleteOverlays(QuestUtils.ChangedQuestInfos, (modal, _) =>
    {
        if (modal) shown();
    });
}
