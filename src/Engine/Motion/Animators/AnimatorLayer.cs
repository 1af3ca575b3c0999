namespace Vantorial.Engine;

/// <param name="States">It begins in the first.</param>
/// <param name="FromAnywhere">Ways that are open in every state but their own target; they come before the state's own.</param>
public sealed record AnimatorLayer(IReadOnlyList<AnimatorState> States, IReadOnlyList<AnimatorTransition> FromAnywhere)
{
    public AnimatorState? Find(string name) => States.FirstOrDefault(state => state.Name == name);
}
