using Vantorial.Engine;

namespace QV;

/// <summary>
/// The base of animator states that show or hide a view. Parameters select the animation; each state resets them on
/// entry, and stores whether the view is hidden.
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
