using System.Collections;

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

    /// <param name="problems">Gets all that is wrong; without it, the first problem ends the work.</param>
    public void Connect(SceneObject[] made, List<FileProblem>? problems = null)
    {
        var components = made[Index].Components;
        try
        {
            // The first component is the object's place.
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

    /// <summary>Asks the components, now that all others are as the file wants them.</summary>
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

internal sealed class ComponentPlan(Type type)
{
    public Type Type { get; } = type;
    public List<(SetMember Member, ValuePlan Value)> Settings { get; } = [];

    public void Apply(object target, SceneObject[] made)
    {
        foreach (var (member, value) in Settings) member.Set(target, value.Make(made));
    }
}

/// <summary>Where a member's value comes from when the file is built.</summary>
internal abstract class ValuePlan
{
    public abstract object? Make(SceneObject[] made);

    /// <summary>The same for all: numbers, texts, colours.</summary>
    public sealed class Constant(object? value) : ValuePlan
    {
        public override object? Make(SceneObject[] made) => value;
    }

    /// <summary>Read anew each time: lists and other data that belongs to its component.</summary>
    public sealed class Read(Type type, string text) : ValuePlan
    {
        public override object? Make(SceneObject[] made) => ValueReader.Read(type, text);
    }

    public sealed class Asset(Assets assets, Type kind, string path) : ValuePlan
    {
        public override object Make(SceneObject[] made) => assets.Get(kind, path);
    }

    public sealed class Reference(ObjectPlan target, Type wanted) : ValuePlan
    {
        public override object? Make(SceneObject[] made)
        {
            var it = made[target.Index];
            if (wanted == typeof(SceneObject)) return it;
            foreach (var component in it.Components)
                if (wanted.IsInstanceOfType(component)) return component;
            return null;
        }
    }

    public sealed class Owned(ComponentPlan plan) : ValuePlan
    {
        public override object Make(SceneObject[] made)
        {
            var it = Activator.CreateInstance(plan.Type)!;
            plan.Apply(it, made);
            return it;
        }
    }

    public sealed class Items(Type type, IReadOnlyList<ValuePlan> items) : ValuePlan
    {
        public override object Make(SceneObject[] made)
        {
            if (type.IsArray)
            {
                var array = Array.CreateInstance(type.GetElementType()!, items.Count);
                for (var i = 0; i < items.Count; i++) array.SetValue(items[i].Make(made), i);
                return array;
            }
            var list = (IList)Activator.CreateInstance(type)!;
            foreach (var item in items) list.Add(item.Make(made));
            return list;
        }
    }
}
