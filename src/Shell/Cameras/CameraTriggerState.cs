using Vantorial.Engine;

namespace QV;

/// <summary>
/// A state of a camera's animator that resets the parameter which led to it on entry, so that setting the parameter
/// triggers one transition.
/// </summary>
public abstract class CameraTriggerState(string parameter) : StateBehaviour
{
    public override void Enter(Animator animator, AnimatorState state) => animator.SetBool(parameter, false);
}
