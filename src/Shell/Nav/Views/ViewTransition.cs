using Vantorial.Engine;

namespace QV;

/// <summary>
/// On the states of an animator that brings a view or takes it away. Raised flags say how; whatever state they lead to
/// lowers them again, and remembers whether the view is away.
/// </summary>
public abstract class ViewTransition(bool offScreen = false) : StateBehaviour
{
    private static readonly string[] Requests = ["Immediate", "Out", "Left", "Right", "Up", "Down", "Slide", "Fade"];

    public override void Enter(Animator animator, AnimatorState state)
    {
        animator.SetBool("OffScreen", offScreen);
        foreach (var request in Requests) animator.SetBool(request, false);
    }
}
