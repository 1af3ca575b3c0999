namespace Vantorial.Engine;

/// <summary>The states, actions and transitions of a state machine. Shared by all machines that use it.</summary>
public sealed class MachineGraph
{
    /// <summary>The states. The machine starts in the first one.</summary>
    public required IReadOnlyList<MachineState> States { get; init; }

    /// <summary>Transitions that apply in every state, unless the state has its own for the same event.</summary>
    public IReadOnlyDictionary<string, string> FromAnywhere { get; init; } = new Dictionary<string, string>();

    internal IReadOnlyList<Func<MachineVariable>> Variables { get; init; } = [];

    /// <summary>Parses a graph in the format of machine files: <c>&lt;Machine&gt;…&lt;/Machine&gt;</c>.</summary>
    public static MachineGraph Parse(string text) =>
        new MachineFiles(World.Current.Service<Assets>(), World.Current.Service<TypeRegistry>()).Read(Element.Parse(text, "text"));

    /// <summary>Whether the event causes a transition in any state.</summary>
    public bool Handles(string eventName) => FromAnywhere.ContainsKey(eventName) || States.Any(state => state.Transitions.ContainsKey(eventName));

    public MachineState? Find(string name)
    {
        for (var i = 0; i < States.Count; i++)
            if (States[i].Name == name) return States[i];
        return null;
    }
}
