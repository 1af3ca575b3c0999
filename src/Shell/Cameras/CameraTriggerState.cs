using Vantorial.Engine;

namespace QV;

/// <summary>
/// On a state of a camera's animator: entering it lowers the parameter that led there, so that raising it works once.
/// </summary>
public abstract class CameraTriggerState(string parameter) : StateBehaviour
{
    public override void Enter(Animator animator, AnimatorState state) => animator.SetBool(parameter, false);
}
