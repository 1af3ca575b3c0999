using System.Collections;

namespace QV;

/// <summary>Something that has to be seen on the way to a screen: a gift, or the end of a quest.</summary>
public interface IDueModal
{
    bool IsDue(SceneModel incoming, IReadOnlyList<SceneRecord> modals);

    /// <summary>Ends when the player is through with it; <see cref="SceneManager.YieldUntilModalDone"/> shows a modal so.</summary>
    /// <param name="shown">Called if there was anything: then everybody is asked again.</param>
    IEnumerator Show(Action shown);
}

/// <summary>
/// Modals that come by themselves. Features register theirs, in the order in which they are to come; without a profile
/// nobody is asked.
/// </summary>
public sealed partial class SceneManager : IModalManagerListener
{
    /// <summary>Shown before the screen is laid out.</summary>
    public List<IDueModal> DueModals { get; } = [];

    /// <summary>Messages for who arrives at a screen, the first on top.</summary>
    public List<Func<SceneRecord, IEnumerable<SceneModel>>> ArrivalModals { get; } = [];

    /// <summary>Shows a modal in the middle of a transition and waits until it is gone, and all others with it.</summary>
    public IEnumerator YieldUntilModalDone(SceneModel sceneModel)
    {
        while (ModalManager.Instance.ModalIsActive) yield return null;
        var waited = _spinner is not null;
        EndSpinner();
        ModalManager.Instance.PushInsertModal(sceneModel);
        while (ModalManager.Instance.ModalIsActive) yield return null;
        if (waited) StartSpinner();
    }

    /// <summary>For whoever changes the player's experience.</summary>
    public IEnumerator TryShowXpToastOrRankUp()
    {
        yield return null;
        if (SceneController?.SceneModel is { } model && !ModalManager.Instance.ModalIsActive) PromoteOrToast(model);
    }

    private IEnumerator ShowDueModals(SceneModel model, IReadOnlyList<SceneRecord> modals)
    {
        if (ProfileManager.Player is null) yield break;
        for (var again = true; again;)
        {
            again = false;
            foreach (var due in DueModals)
            {
                if (!due.IsDue(model, modals)) continue;
                EndSpinner();
                yield return due.Show(() => again = true);
                StartSpinner();
            }
            if (again) yield return null;
        }
    }

    /// <summary>The modals that were up already stay above the new ones.</summary>
    /// <param name="isLevelUpDue">It was when the screen came; one that nobody saw come has nothing to tell.</param>
    private void RebuildModalStack(SceneRecord record, bool isLevelUpDue)
    {
        var manager = ModalManager.Instance;
        var list = new List<SceneRecord>();
        if (isLevelUpDue && IsVipLevelUpDue(record.Model)) list.Add(new(VipInfoModalModel.CreateLevelUpModel()));
        else if (!isLevelUpDue) list.AddRange(FindArrivalModals(record).Reverse().Select(model => new SceneRecord(model)));
        list.AddRange(manager.ModalStack);
        if (list.Count == 0 && UserPromptUtils.Instance.FindRatingPrompt(record.Model.Scene) is { } plea) list.Add(new(plea));
        manager.LoadSceneRecordStack(list);
        QueueXpToast(record.Model);
    }

    private IEnumerable<SceneModel> FindArrivalModals(SceneRecord record) =>
        ProfileManager.Player is null ? [] : ArrivalModals.SelectMany(arrival => arrival(record));

    // --- The screen below a modal has its say

    public IEnumerator ModalWillAppear(IModalController modal) => SceneController?.ModalWillAppear(modal) ?? RoutineUtil.Nothing();
    public IEnumerator ModalDidAppear(IModalController modal) => SceneController?.ModalDidAppear(modal) ?? RoutineUtil.Nothing();
    public IEnumerator ModalWillDisappear(IModalController modal) => SceneController?.ModalWillDisappear(modal) ?? RoutineUtil.Nothing();

    public IEnumerator ModalDidDisappear(IModalController modal)
    {
        if (SceneController is not { } controller) yield break;
        yield return controller.ModalDidDisappear(modal);
        yield return SyncAfterAbsence();
        RefreshCurrentScene();
        yield return ChromeManager.Instance.Chrome!.LoadAndSetupMainMenuTab();
        // While a screen comes in, the transition itself looks after what is due.
        if (!ModalManager.Instance.IsLastModal || AnimatingInSceneController || SceneController?.SceneModel is not { } model) yield break;
        if (IsVipLevelUpDue(model)) ModalManager.Instance.PushModal(VipInfoModalModel.CreateLevelUpModel());
        else PromoteOrToast(model);
    }

    private static void PromoteOrToast(SceneModel model)
    {
        if (IsRankUpDue(model)) ModalManager.Instance.PushModal(PlayerRankUpModel.CreateRankUpModel());
        else QueueXpToast(model);
    }

    private static bool IsRankUpDue(SceneModel model) => PlayerRankUpModel.ShouldShowPlayerRankUpModal(model, ModalManager.Instance.ModalStack);

    private static bool IsVipLevelUpDue(SceneModel model) => VipManager.ShouldShowLevelUpModal(model, ModalManager.Instance.ModalStack);

    private static void QueueXpToast(SceneModel model)
    {
        if (ChromeController.ShouldShowXpToast(model)) ChromeManager.Instance.Chrome!.QueueXpToast();
    }
}
