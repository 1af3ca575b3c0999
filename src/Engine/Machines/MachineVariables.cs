/*
 * Keeps variables in the order they were added and finds them by name with a linear search, so the
 * first match wins.
 */
namespace Vantorial.Engine;

/// <summary>The variables of one machine. The global ones are a service: <c>world.Service&lt;MachineVariables&gt;()</c>.</summary>
public sealed class MachineVariables
{
    private readonly List<MachineVariable> _all = [];

    public IReadOnlyList<MachineVariable> All => _all;

    public MachineVariable? Find(string name) => _all.Find(variable => variable.Name == name);

    /// <summary>
    /// T must match exactly. A float variable named speed isn't found as int, and the search goes
    /// on to later variables of that name.
    /// </summary>
    public MachineVariable<T>? Find<T>(string name)
    {
        foreach (var variable in _all)
            if (variable is MachineVariable<T> typed && variable.Name == name) return typed;
        return null;
    }

    public void Add(MachineVariable variable)
    {
        // Compares references, so the same instance is kept once, while two variables with equal
        // names both stay.
        if (!_all.Contains(variable)) _all.Add(variable);
    }

    internal void Reset()
    {
        foreach (var variable in _all) variable.Reset();
    }
}
