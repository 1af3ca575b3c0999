namespace Vantorial.Engine;

public sealed class MachineState
{
    public required string Name { get; init; }

    /// <summary>Where each event leads.</summary>
    public IReadOnlyDictionary<string, string> Ways { get; init; } = new Dictionary<string, string>();

    /// <summary>The state that follows when all actions are done; without one, the machine stays.</summary>
    public string? Then { get; init; }

    /// <summary>One after another. Each entry makes new ones, for an action remembers how far it is.</summary>
    internal IReadOnlyList<Func<MachineAction>> Actions { get; init; } = [];
}
