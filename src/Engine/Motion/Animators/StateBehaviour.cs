namespace Vantorial.Engine;

/// <summary>Base class for game code that runs while an animator is in a state.</summary>
public abstract class StateBehaviour
{
    public virtual void Enter(Animator animator, AnimatorState state) { }
    public virtual void Update(Animator animator, AnimatorState state) { }
    public virtual void Leave(Animator animator, AnimatorState state) { }
}
