using System.Runtime.CompilerServices;

namespace Vantorial.Engine;

/// <summary>A parsed and checked file, from which objects can be created repeatedly.</summary>
internal sealed class Blueprint
{
    public required ObjectPlan Root { get; init; }
    public required int ObjectCount { get; init; }

    /// <summary>Creates the objects, resolves their references, then activates the tree.</summary>
    public SceneObject Make(SceneObject parent, string? name = null)
    {
        var root = MakeInactive(parent, name);
        root.Wake();
        return root;
    }

    /// <summary>Creates the objects without activating them, for use as a prototype.</summary>
    /// <exception cref="BrokenFileException">The template is created by its own objects, without end.</exception>
    public SceneObject MakeInactive(SceneObject parent, string? name = null)
    {
        if (!RuntimeHelpers.TryEnsureSufficientExecutionStack()) throw new BrokenFileException([Root.Source.Problem("this creates itself without end")]);
        var created = new SceneObject[ObjectCount];
        var root = Root.Make(parent, created);
        if (name is not null) root.Name = name;
        Root.Connect(created);
        return root;
    }

    /// <summary>Creates the objects without activating them, and returns all errors and all missing references that components report.</summary>
    public List<FileProblem> FindProblems(SceneObject parent, Func<Component, IEnumerable<string>>? findMistakes)
    {
        var created = new SceneObject[ObjectCount];
        var problems = new List<FileProblem>();
        Root.Make(parent, created);
        Root.Connect(created, problems);
        Root.FindMistakes(created, findMistakes, problems);
        return problems;
    }
}
