using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The player's answer to a modal or popup. The routine that has opened it yields the answer, and ends with its screen. If that has gone, the
/// modal only closes.
/// </summary>
/// <typeparam name="T">What one of the model's callbacks reports.</typeparam>
public sealed class ModalAnswer<T> : IWait
{
    private readonly IWait _removal;

    /// <param name="open">Opens the modal. Its model has to call the action with the answer.</param>
    public ModalAnswer(Func<Action<T>, IWait> open) => _removal = open(Give);

    /// <summary>Whether the player has answered. Otherwise the modal was closed or removed without an answer.</summary>
    public bool IsGiven { get; private set; }

    /// <summary>The default value if there is no answer.</summary>
    public T? Value { get; private set; }

    public bool KeepWaiting => !IsGiven && _removal.KeepWaiting;

    /// <summary>
    /// Starts a routine of the owner that waits for the answer, and then runs the action. If the modal stays open, the player can answer again.
    /// The actions of a screen that is closing don't run any more.
    /// </summary>
    public void Then(Component owner, Action<T> action)
    {
        owner.StartRoutine(Steps());

        IEnumerator Steps()
        {
            for (; ; IsGiven = false)
            {
                yield return this;
                if (!IsGiven || IsClosing()) yield break;
                action(Value!);
            }
        }

        bool IsClosing() => owner.Object.GetAbove<ISceneController>() is { } screen && screen != SceneManager.Instance.SceneController;
    }

    private void Give(T answer) => (IsGiven, Value) = (true, answer);
}
