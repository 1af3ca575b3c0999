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

    public SceneObject Make(SceneObject parent, SceneObject[] created)
    {
        var sceneObject = new SceneObject(Name, parent, parent.Scene, Layout, asleep: true) { Tag = Tag };
        created[Index] = sceneObject;
        if (Layer is { } layer) sceneObject.Layer = layer;
        sceneObject.Active = Active;
        Place.Apply(sceneObject.Transform);
        foreach (var component in Components) sceneObject.Add((Component)Activator.CreateInstance(component.Type)!);
        foreach (var child in Children) child.Make(sceneObject, created);
        return sceneObject;
    }

    /// <param name="problems">Collects all errors. Without it, the first error is thrown.</param>
    public void Connect(SceneObject[] created, List<FileProblem>? problems = null)
    {
        var components = created[Index].Components;
        try
        {
            // The first component of an object is its transform.
            for (var i = 0; i < Components.Count; i++) Components[i].Apply(components[i + 1], created);
        }
        catch (Exception error)
        {
            var broken = Broken(error);
            if (problems is null) throw broken;
            problems.AddRange(broken.Problems);
        }
        foreach (var child in Children) child.Connect(created, problems);
    }

    public void LoadAssets(List<object> loaded)
    {
        try { loaded.AddRange(Components.SelectMany(static component => component.LoadAssets())); }
        catch (Exception error) { throw Broken(error); }
        foreach (var child in Children) child.LoadAssets(loaded);
    }

    /// <summary>Collects the errors of the components, after all members are set.</summary>
    public void FindMistakes(SceneObject[] created, Func<Component, IEnumerable<string>>? further, List<FileProblem> problems)
    {
        try
        {
            problems.AddRange(created[Index].Components
                .SelectMany(component => ((component as IContentCheck)?.FindMistakes() ?? []).Concat(further?.Invoke(component) ?? [])).Select(Source.Problem));
        }
        // Components that an error has left incomplete may throw exceptions.
        catch (Exception) when (problems.Count > 0) { }
        catch (Exception error) { problems.AddRange(Broken(error).Problems); }
        foreach (var child in Children) child.FindMistakes(created, further, problems);
    }

    private BrokenFileException Broken(Exception error)
    {
        var cause = error.GetBaseException();
        return cause as BrokenFileException ?? new BrokenFileException([Source.Problem(cause.Message)], error);
    }
}
