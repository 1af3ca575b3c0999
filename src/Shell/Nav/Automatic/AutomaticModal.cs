using System.Collections;

namespace QV;

/// <summary>
/// A modal that opens by itself when something is due: a gift, a new rank, a message. Derive a class in the feature's
/// folder: one instance is created for each world, there is no list to add it to.
/// </summary>
public abstract class AutomaticModal
{
    public abstract ModalOrder Order { get; }

    /// <summary>When <see cref="IsDue"/> is asked. It is never asked without a profile.</summary>
    public abstract ModalMoment Moments { get; }

    /// <param name="screen">The current screen, or the one that is coming in.</param>
    /// <param name="modals">The modals that are open, the topmost last.</param>
    public abstract bool IsDue(SceneModel screen, IReadOnlyList<SceneRecord> modals);

    /// <summary>Returns what to show, the first on top. Called only when it is due, and everything returned is shown.</summary>
    public abstract IEnumerable<SceneModel> Create(SceneModel screen);

    /// <summary>Shows it during a transition, and ends when the player has closed it.</summary>
    /// <param name="shown">To be called if there was anything to see: then everything is asked again.</param>
    public virtual IEnumerator Show(SceneModel screen, Action shown)
    {
        foreach (var model in Create(screen))
        {
            yield return SceneManager.Instance.YieldUntilModalDone(model);
            shown();
        }
    }
}
