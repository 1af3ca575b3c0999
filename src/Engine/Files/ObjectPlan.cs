namespace Vantorial.Engine;

internal sealed class ObjectPlan
{
    public required int Index { get; init; }
    public required string Name { get; init; }
    public required Element Source { get; init; }
    public required Placement Place { get; init; }
    public string Tag { get; init; } = "";
    public int? Layer { get; init; }
    public bool Active { get; init; } = true;
    public bool? Layout { get; init; }
    public List<ComponentPlan> Components { get; } = [];
    public List<ObjectPlan> Children { get; } = [];

    public SceneObject Make(SceneObject parent, SceneObject[] made)
    {
        var it = new SceneObject(Name, parent, parent.Scene, Layout, asleep: true) { Tag = Tag };
        made[Index] = it;
        if (Layer is { } layer) it.Layer = layer;
        it.Active = Active;
        Place.Apply(it.Transform);
        foreach (var component in Components) it.Add((Component)Activator.CreateInstance(component.Type)!);
        foreach (var child in Children) child.Make(it, made);
        return it;
    }

    /// <param name="problems">Collects all errors. Without it, the first error is thrown.</param>
    public void Connect(SceneObject[] made, List<FileProblem>? problems = null)
    {
        var components = made[Index].Components;
        try
        {
            // The first component of an object is its transform.
            for (var i = 0; i < Components.Count; i++) Components[i].Apply(components[i + 1], made);
        }
        catch (Exception error)
        {
            var broken = Broken(error);
            if (problems is null) throw broken;
            problems.AddRange(broken.Problems);
        }
        foreach (var child in Children) child.Connect(made, problems);
    }

    /// <summary>Collects the errors of the components, after all members are set.</summary>
    public void FindMistakes(SceneObject[] made, List<FileProblem> problems)
    {
        try { problems.AddRange(made[Index].Components.OfType<IContentCheck>().SelectMany(component => component.FindMistakes()).Select(Source.Problem)); }
        catch (Exception error) { problems.AddRange(Broken(error).Problems); }
        foreach (var child in Children) child.FindMistakes(made, problems);
    }

    private BrokenFileException Broken(Exception error)
    {
        var cause = error.GetBaseException();
        return cause as BrokenFileException ?? new BrokenFileException([Source.Problem(cause.Message)], error);
    }
}
