/*
 * Connects the names in transitions to states and parameters once, when the graph is built, so
 * that Animator can follow references and indices while playing. The constructor writes the
 * results into the transition objects themselves. A transition can only lead to a state of its own
 * layer.
 */
namespace Vantorial.Engine;

/// <summary>The layers, states and parameters of an animator. Shared by all animators that use it.</summary>
public sealed class AnimatorGraph
{
    public IReadOnlyList<AnimatorParameter> Parameters { get; }

    /// <summary>The layers. Later ones override earlier ones.</summary>
    public IReadOnlyList<AnimatorLayer> Layers { get; }

    /// <summary>Throws if a state or parameter doesn't exist.</summary>
    public AnimatorGraph(IReadOnlyList<AnimatorParameter> parameters, IReadOnlyList<AnimatorLayer> layers)
    {
        (Parameters, Layers) = (parameters, layers);
        foreach (var layer in layers)
        {
            // Animator enters the first state of each layer without checking that there is one.
            if (layer.States.Count == 0) throw new FormatException("a layer needs a state");
            foreach (var (state, transition) in layer.States.SelectMany(state => state.Transitions, (state, transition) => (state.Name, transition))
                         .Concat(layer.FromAnywhere.Select(transition => ("anywhere", transition))))
            {
                transition.Target = layer.Find(transition.To)
                    ?? throw new FormatException($"from {state}, a transition leads to {transition.To}, which is not there");
                foreach (var condition in transition.When)
                    if (FindParameter(condition.Parameter) < 0)
                        throw new FormatException($"from {state} to {transition.To}: there is no parameter {condition.Parameter}");
                // Runs parallel to When: Animator tests condition i against the value at index i
                // of this list. The loop above has ruled out -1, which would be an invalid index
                // there.
                transition.Parameters = [.. transition.When.Select(condition => FindParameter(condition.Parameter))];
            }
        }
    }

    internal int FindParameter(string name)
    {
        for (var i = 0; i < Parameters.Count; i++)
            if (Parameters[i].Name == name) return i;
        return -1;
    }
}
