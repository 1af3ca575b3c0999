namespace Vantorial.Engine;

/// <summary>States, what happens in them, and the events that lead from one to another. Machines share it.</summary>
public sealed class MachineGraph
{
    /// <summary>It begins in the first.</summary>
    public required IReadOnlyList<MachineState> States { get; init; }

    /// <summary>Events that are heard in every state that has no way of its own for them.</summary>
    public IReadOnlyDictionary<string, string> FromAnywhere { get; init; } = new Dictionary<string, string>();

    internal IReadOnlyList<Func<MachineVariable>> Variables { get; init; } = [];

    /// <summary>A graph written as in a machine's file: <c>&lt;Machine&gt;…&lt;/Machine&gt;</c>.</summary>
    public static MachineGraph Parse(string text) =>
        new MachineFiles(World.Current.Service<Assets>(), World.Current.Service<TypeRegistry>()).Read(Element.Parse(text, "text"));

    /// <summary>Whether the event leads anywhere from any state.</summary>
    public bool Knows(string eventName) => FromAnywhere.ContainsKey(eventName) || States.Any(state => state.Ways.ContainsKey(eventName));

    public MachineState? Find(string name) => States.FirstOrDefault(state => state.Name == name);
}
