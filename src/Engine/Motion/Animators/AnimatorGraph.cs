using System.Globalization;

namespace Vantorial.Engine;

/// <summary>
/// What an animator plays: layers, each in one of its states at a time, and parameters by which they change.
/// Animators share it.
/// </summary>
public sealed class AnimatorGraph
{
    public IReadOnlyList<AnimatorParameter> Parameters { get; }

    /// <summary>Later layers write over earlier ones.</summary>
    public IReadOnlyList<AnimatorLayer> Layers { get; }

    /// <summary>Refuses a graph that leads nowhere.</summary>
    public AnimatorGraph(IReadOnlyList<AnimatorParameter> parameters, IReadOnlyList<AnimatorLayer> layers)
    {
        (Parameters, Layers) = (parameters, layers);
        foreach (var layer in layers)
        {
            if (layer.States.Count == 0) throw new FormatException("a layer needs a state");
            foreach (var (state, transition) in layer.States.SelectMany(state => state.Transitions, (state, way) => (state.Name, way))
                         .Concat(layer.FromAnywhere.Select(way => ("anywhere", way))))
            {
                transition.Target = layer.Find(transition.To) ?? throw new FormatException($"from {state}, a transition leads to {transition.To}, which is not there");
                foreach (var condition in transition.When)
                    if (FindParameter(condition.Parameter) < 0) throw new FormatException($"from {state} to {transition.To}: there is no parameter {condition.Parameter}");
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

public enum AnimatorParameterKind
{
    Bool,
    Float,

    /// <summary>Stays raised until a transition uses it or somebody resets it.</summary>
    Trigger,
}

public sealed record AnimatorParameter(string Name, AnimatorParameterKind Kind, float Start = 0);

/// <param name="States">It begins in the first.</param>
/// <param name="FromAnywhere">Ways that are open in every state but their own target; they come before the state's own.</param>
public sealed record AnimatorLayer(IReadOnlyList<AnimatorState> States, IReadOnlyList<AnimatorTransition> FromAnywhere)
{
    public AnimatorState? Find(string name) => States.FirstOrDefault(state => state.Name == name);
}

public sealed class AnimatorState
{
    public required string Name { get; init; }

    /// <summary>What code may ask for instead of the name.</summary>
    public string Tag { get; init; } = "";

    public AnimationClip? Clip { get; init; }
    public float Speed { get; init; } = 1;

    /// <summary>The first that is open is taken.</summary>
    public IReadOnlyList<AnimatorTransition> Transitions { get; init; } = [];

    /// <summary>Each animator makes its own.</summary>
    public IReadOnlyList<Func<StateBehaviour>> Behaviours { get; init; } = [];
}

/// <summary>A way to another state, open when all its conditions hold and the clip is far enough.</summary>
public sealed class AnimatorTransition
{
    public required string To { get; init; }
    public IReadOnlyList<AnimatorCondition> When { get; init; } = [];

    /// <summary>The part of the clip that must have been played: 1 is its end. Without it, the way is open at once.</summary>
    public float? After { get; init; }

    /// <summary>Seconds in which the present pose goes over into the new state.</summary>
    public float Fade { get; init; }

    internal AnimatorState Target { get; set; } = null!;
    internal int[] Parameters { get; set; } = [];
}

/// <summary>As text: "open", "!open", "speed &gt; 2" or "speed &lt; 2".</summary>
public readonly record struct AnimatorCondition(string Parameter, AnimatorTest Test, float Value = 0)
{
    public bool Holds(float value) => Test switch
    {
        AnimatorTest.On => value != 0,
        AnimatorTest.Off => value == 0,
        AnimatorTest.Above => value > Value,
        _ => value < Value,
    };

    public static AnimatorCondition Parse(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries) switch
    {
        [['!', .. var name]] => new(name, AnimatorTest.Off),
        [var name] => new(name, AnimatorTest.On),
        [var name, ">", var value] when float.TryParse(value, CultureInfo.InvariantCulture, out var number) => new(name, AnimatorTest.Above, number),
        [var name, "<", var value] when float.TryParse(value, CultureInfo.InvariantCulture, out var number) => new(name, AnimatorTest.Below, number),
        _ => throw new FormatException($"\"{text}\" is no condition; write open, !open, speed > 2 or speed < 2"),
    };
}

public enum AnimatorTest { On, Off, Above, Below }

/// <summary>Code of the game that goes along with a state.</summary>
public abstract class StateBehaviour
{
    public virtual void Enter(Animator animator, AnimatorState state) { }
    public virtual void Update(Animator animator, AnimatorState state) { }
    public virtual void Leave(Animator animator, AnimatorState state) { }
}
