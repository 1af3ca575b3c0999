namespace Vantorial.Engine;

public sealed class MachineState
{
    public required string Name { get; init; }

    /// <summary>The target state for each event.</summary>
    public IReadOnlyDictionary<string, string> Transitions { get; init; } = new Dictionary<string, string>();

    /// <summary>The next state after all actions are finished. Without one, the machine stays in this state.</summary>
    public string? Then { get; init; }

    /// <summary>Factories of the actions, which run in sequence. Each entry into the state creates new instances.</summary>
    internal IReadOnlyList<Func<MachineAction>> Actions { get; init; } = [];
}
