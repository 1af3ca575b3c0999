using System.Collections;

namespace QV;

/// <summary>
/// A modal that opens by itself when something is due, such as a gift, a new rank or a message. Derive a class in the
/// feature's folder: one instance is created for each world, there is no list to add it to.
/// </summary>
public abstract class AutomaticModal
{
    public abstract ModalOrder Order { get; }

    /// <summary>The moments at which <see cref="IsDue"/> is called. It is never called without a profile.</summary>
    public abstract ModalMoment Moments { get; }

    /// <param name="screen">The current screen, or the one that is opening.</param>
    /// <param name="modals">The open modals, the topmost last.</param>
    public abstract bool IsDue(SceneModel screen, IReadOnlyList<SceneRecord> modals);

    /// <summary>
    /// Returns the modals to show, the topmost first. Called only if it is due; all returned modals are shown.
    /// </summary>
    public abstract IEnumerable<SceneModel> Create(SceneModel screen);

    /// <summary>Shows it during a transition, and ends when the player has closed it.</summary>
    /// <param name="shown">Call it if a modal was shown: all conditions are checked again then.</param>
    public virtual IEnumerator Show(SceneModel screen, Action shown)
    {
        foreach (var model in Create(screen))
        {
            yield return SceneManager.Instance.YieldUntilModalDone(model);
            shown();
        }
    }

    /// <summary>
    /// Whether a screen can be interrupted by rewards: not while the game loads or a pack opens, nor during a battle, its
    /// results or a bonus draw.
    /// </summary>
    protected static bool AllowsRewards(SceneModel screen) => screen.Interruptions.HasFlag(Interruptions.Rewards);
}
