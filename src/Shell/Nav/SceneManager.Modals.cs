using System.Collections;

namespace QV;

/// <summary>
/// Shows automatic modals when they are due (see <see cref="AutomaticModal"/>), and handles modal events.
/// </summary>
public sealed partial class SceneManager : IModalManagerListener
{
    /// <summary>Shows a modal during a transition, and waits until it and all other modals are closed.</summary>
    public IEnumerator YieldUntilModalDone(SceneModel sceneModel)
    {
        while (ModalManager.Instance.ModalIsActive) yield return null;
        var waited = _spinner is not null;
        EndSpinner();
        ModalManager.Instance.PushInsertModal(sceneModel);
        while (ModalManager.Instance.ModalIsActive) yield return null;
        if (waited) StartSpinner();
    }

    /// <summary>Call it after changing the player's experience.</summary>
    public IEnumerator TryShowXpToastOrRankUp()
    {
        yield return null;
        if (SceneController?.SceneModel is { } model && !ModalManager.Instance.ModalIsActive) PushDueModalOrToast(ModalMoment.XpGained, model);
    }

    /// <summary>
    /// Opens the first due modal, or else refreshes the screen. Call it after an action that may have brought the player
    /// something to show.
    /// </summary>
    public void ShowDueModalOrRefresh()
    {
        if (SceneController?.SceneModel is not null && !TryShowDueModal()) RefreshCurrentScene();
    }

    /// <summary>Refreshes the screen, which may present the change itself. If it doesn't, opens the first due modal.</summary>
    /// <param name="param">Tells the screen what has changed.</param>
    public void RefreshAndShowDueModal(object param)
    {
        RefreshCurrentScene(param);
        // Otherwise the transition to the next screen shows the due modals.
        if (!ProcessingPendingSceneRecords) TryShowDueModal();
    }

    private bool TryShowDueModal()
    {
        // What is due after an open modal is shown when that is dismissed.
        if (SceneController?.SceneModel is not { } model || !ModalManager.Instance.ModalStackEmpty) return false;
        foreach (var due in AutomaticModals.Due(ModalMoment.Dismissed, model, ModalManager.Instance.ModalStack))
        {
            if (due.Create(model).ToList() is not { Count: > 0 } modals) continue;
            ModalManager.Instance.PushModals(modals);
            return true;
        }
        return false;
    }

    /// <summary>Repeats until nothing is due any more, since one modal can trigger another.</summary>
    private IEnumerator ShowDueModals(SceneModel model, IReadOnlyList<SceneRecord> modals)
    {
        for (var again = true; again;)
        {
            again = false;
            foreach (var due in AutomaticModals.Due(ModalMoment.BeforeScreen, model, modals))
            {
                EndSpinner();
                yield return due.Show(model, () => again = true);
                StartSpinner();
            }
            if (again) yield return null;
        }
    }

    private void RebuildModalStack(SceneModel screen)
    {
        var list = ModalManager.Instance.ModalStack;
        if (AutomaticModals.Due(ModalMoment.Arrived, screen, list).FirstOrDefault() is { } due)
            list.InsertRange(0, ModalManager.RecordsOf(due.Create(screen)));
        ModalManager.Instance.LoadSceneRecordStack(list);
        QueueXpToast(screen);
    }

    // --- Modal events for the screen below

    public IEnumerator ModalWillAppear(IModalController modal) => ReadyController?.ModalWillAppear(modal) ?? RoutineUtil.Nothing();
    public IEnumerator ModalDidAppear(IModalController modal) => ReadyController?.ModalDidAppear(modal) ?? RoutineUtil.Nothing();
    public IEnumerator ModalWillDisappear(IModalController modal) => ReadyController?.ModalWillDisappear(modal) ?? RoutineUtil.Nothing();

    public IEnumerator ModalDidDisappear(IModalController modal)
    {
        if (ReadyController is not { } controller) yield break;
        yield return controller.ModalDidDisappear(modal);
        yield return SyncAfterAbsence();
        RefreshCurrentScene();
        yield return ChromeManager.Instance.Chrome.LoadAndSetupMainMenuTab();
        // While a screen is opening, the transition itself shows the due modals.
        if (!ModalManager.Instance.IsLastModal || AnimatingInSceneController || SceneController?.SceneModel is not { } model) yield break;
        PushDueModalOrToast(ModalMoment.Closed, model);
    }

    private static void PushDueModalOrToast(ModalMoment moment, SceneModel screen)
    {
        if (AutomaticModals.Due(moment, screen, ModalManager.Instance.ModalStack).FirstOrDefault() is not { } due) QueueXpToast(screen);
        else ModalManager.Instance.PushModals(due.Create(screen));
    }

    private static void QueueXpToast(SceneModel model)
    {
        if (ChromeController.ShouldShowXpToast(model)) ChromeManager.Instance.Chrome.QueueXpToast();
    }
}
