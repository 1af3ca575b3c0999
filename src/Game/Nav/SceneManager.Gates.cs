using System.Collections;

namespace QV;

/// <summary>Something that the player is owed a look at when he comes to a screen: a gift, a result, a promotion.</summary>
public interface IDueModal
{
    /// <summary>Shows it, if it is due there, and waits until it is gone.</summary>
    /// <param name="shown">Whether there was anything; then everybody is asked again.</param>
    IEnumerator Show(SceneModel incoming, IReadOnlyList<SceneRecord> modals, Action<bool> shown);
}

/// <summary>What happens around a transition: questions before the first one, and modals that are due.</summary>
public sealed partial class SceneManager : IModalManagerListener
{
    /// <summary>Asked in this order on the way to every screen, before it is laid out.</summary>
    public List<IDueModal> DueModals { get; } = [];

    /// <summary>The first screens wait here for what a new player has to answer.</summary>
    private static IEnumerator EntryGates() { yield break; }

    private IEnumerator ShowDueModals(SceneModel model, IReadOnlyList<SceneRecord> modals)
    {
        bool anything;
        do
        {
            anything = false;
            foreach (var due in DueModals) yield return due.Show(model, modals, shown => anything |= shown);
            if (anything) yield return null;
        }
        while (anything);
    }

    private static IEnumerator ShowBeforeAppearance(SceneRecord record) { yield break; }

    private static void RebuildModalStack(SceneRecord record) => ModalManager.Instance.LoadSceneRecordStack(ModalManager.Instance.ModalStack);

    // --- The screen below a modal has its say

    public IEnumerator ModalWillAppear(IModalController modal) { yield return SceneController?.ModalWillAppear(modal) ?? RoutineUtil.Nothing(); }
    public IEnumerator ModalDidAppear(IModalController modal) { yield return SceneController?.ModalDidAppear(modal) ?? RoutineUtil.Nothing(); }
    public IEnumerator ModalWillDisappear(IModalController modal) { yield return SceneController?.ModalWillDisappear(modal) ?? RoutineUtil.Nothing(); }

    public IEnumerator ModalDidDisappear(IModalController modal)
    {
        if (SceneController is not { } controller) yield break;
        yield return controller.ModalDidDisappear(modal);
        RefreshCurrentScene();
    }
}
