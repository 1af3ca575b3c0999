namespace Vantorial.Engine;

/// <param name="States">The states. The animator starts in the first one.</param>
/// <param name="FromAnywhere">Transitions from any state except their own target. They are checked before those of the state.</param>
public sealed record AnimatorLayer(IReadOnlyList<AnimatorState> States, IReadOnlyList<AnimatorTransition> FromAnywhere)
{
    public AnimatorState? Find(string name) => States.FirstOrDefault(state => state.Name == name);
}
