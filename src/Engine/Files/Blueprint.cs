namespace Vantorial.Engine;

/// <summary>A file ready to be built, as often as wanted: everything is looked up, checked and converted.</summary>
internal sealed class Blueprint
{
    public required ObjectPlan Root { get; init; }
    public required int ObjectCount { get; init; }

    /// <summary>Builds the whole tree asleep, connects it and brings it to life.</summary>
    public SceneObject Make(SceneObject parent, string? name = null)
    {
        var root = MakeAsleep(parent, name);
        root.Wake();
        return root;
    }

    /// <summary>Something to copy from, that never lives itself.</summary>
    public SceneObject MakeAsleep(SceneObject parent, string? name = null)
    {
        var made = new SceneObject[ObjectCount];
        var root = Root.Make(parent, made);
        if (name is not null) root.Name = name;
        Root.Connect(made);
        return root;
    }

    /// <summary>Builds it, without life, and tells everything that fails or that its components miss.</summary>
    public List<FileProblem> Prove(SceneObject parent)
    {
        var made = new SceneObject[ObjectCount];
        var problems = new List<FileProblem>();
        Root.Make(parent, made);
        Root.Connect(made, problems);
        Root.FindMistakes(made, problems);
        return problems;
    }
}
