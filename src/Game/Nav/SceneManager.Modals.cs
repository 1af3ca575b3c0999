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

/// <summary>A promotion: shown wherever the player is, as soon as nothing else is.</summary>
public interface IPromotion
{
    /// <summary>It comes before the new screen, and leaves nothing for the experience toast to tell.</summary>
    bool ComesFirst { get; }

    bool IsDue(SceneModel incoming, IReadOnlyList<SceneRecord> modals);

    /// <summary>This claims it, too.</summary>
    SceneModel Create();
}

/// <summary>
/// Modals that come by themselves. Features register theirs, in the order in which they are to come; without a profile
/// nobody is asked.
/// </summary>
public sealed partial class SceneManager : IModalManagerListener
{
    /// <summary>Shown before the screen is laid out.</summary>
    public List<IDueModal> DueModals { get; } = [];

    public List<IPromotion> Promotions { get; } = [];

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
        if (SceneController?.SceneModel is { } model && !ModalManager.Instance.ModalIsActive) Promote(model, static promotion => promotion.ComesFirst);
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

    /// <summary>What the player hears of a new screen before he sees it.</summary>
    private IEnumerator ShowFirstPromotion(SceneModel model)
    {
        if (DuePromotion(model, static promotion => promotion.ComesFirst) is { } promotion) yield return YieldUntilModalDone(promotion.Create());
    }

    /// <summary>The modals that were up already stay above the new ones.</summary>
    private void RebuildModalStack(SceneRecord record)
    {
        var manager = ModalManager.Instance;
        var list = new List<SceneRecord>();
        if (ProfileManager.Player is not null)
        {
            if (DuePromotion(record.Model, static promotion => !promotion.ComesFirst) is { } promotion) list.Add(new(promotion.Create()));
            else list.AddRange(ArrivalModals.SelectMany(arrival => arrival(record)).Reverse().Select(model => new SceneRecord(model)));
        }
        list.AddRange(manager.ModalStack);
        if (list.Count == 0 && manager.FindIdleModal(record.Model.Scene) is { } idle) list.Add(new(idle));
        manager.LoadSceneRecordStack(list);
        QueueXpToast(record.Model);
    }

    // --- The screen below a modal has its say

    public IEnumerator ModalWillAppear(IModalController modal) => SceneController?.ModalWillAppear(modal) ?? RoutineUtil.Nothing();
    public IEnumerator ModalDidAppear(IModalController modal) => SceneController?.ModalDidAppear(modal) ?? RoutineUtil.Nothing();
    public IEnumerator ModalWillDisappear(IModalController modal) => SceneController?.ModalWillDisappear(modal) ?? RoutineUtil.Nothing();

    public IEnumerator ModalDidDisappear(IModalController modal)
    {
        if (SceneController is not { } controller) yield break;
        yield return controller.ModalDidDisappear(modal);
        RefreshCurrentScene();
        yield return ChromeManager.Instance.Chrome!.LoadAndSetupMainMenuTab();
        // While a screen comes in, the transition itself looks after what is due.
        if (ModalManager.Instance.IsLastModal && SceneController?.SceneModel is { } model && !AnimatingInSceneController) Promote(model, static _ => true);
    }

    private void Promote(SceneModel model, Func<IPromotion, bool> which)
    {
        if (DuePromotion(model, which) is { } promotion) ModalManager.Instance.PushModal(promotion.Create());
        else QueueXpToast(model);
    }

    private IPromotion? DuePromotion(SceneModel model, Func<IPromotion, bool> which) =>
        ProfileManager.Player is null ? null : Promotions.Find(promotion => which(promotion) && promotion.IsDue(model, ModalManager.Instance.ModalStack));

    private static void QueueXpToast(SceneModel model)
    {
        if (ChromeController.ShouldShowXpToast(model)) ChromeManager.Instance.Chrome!.QueueXpToast();
    }
}
