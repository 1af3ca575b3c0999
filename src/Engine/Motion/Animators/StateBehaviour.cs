namespace Vantorial.Engine;

/// <summary>Code of the game that goes along with a state.</summary>
public abstract class StateBehaviour
{
    public virtual void Enter(Animator animator, AnimatorState state) { }
    public virtual void Update(Animator animator, AnimatorState state) { }
    public virtual void Leave(Animator animator, AnimatorState state) { }
}
