using System.Collections.Concurrent;

namespace Vantorial.Engine;

/// <summary>Creates scenes and templates from their XML files. Each file is parsed and checked once, then cached.</summary>
public sealed class SceneFiles
{
    private static readonly string[] SceneFolders = ["scenes", "gallery"];

    private readonly ConcurrentDictionary<string, Blueprint> _templates = new();
    private readonly ConcurrentDictionary<string, (Blueprint Blueprint, bool IsPage)> _scenes = new();
    private readonly ConcurrentDictionary<string, Element> _elements = new();
    private readonly World _world = World.Current;

    private Assets Assets { get; }
    private TypeRegistry Types => _world.Service<TypeRegistry>();

    public SceneFiles() : this(World.Current.Service<Assets>()) { }

    /// <summary>Reads templates from another folder, with its own assets.</summary>
    internal SceneFiles(Assets assets) => Assets = assets;

    /// <summary>Returns the sorted names of the scenes in a folder of content/.</summary>
    public IEnumerable<string> Names(string folder) =>
        Files(folder).Select(file => Path.GetFileNameWithoutExtension(file)).Order(StringComparer.Ordinal);

    /// <summary>Parses the scene and loads its assets in advance, so that it loads without delay. Thread-safe.</summary>
    public void Prepare(string name) => _scenes.GetOrAdd(name, static (name, files) => files.ReadScene(name), this).Blueprint.Root.LoadAssets([]);

    /// <summary>Parses the template and loads its assets in advance. Thread-safe.</summary>
    public void PrepareTemplate(string name) => Read(name).Root.LoadAssets([]);

    /// <summary>Loads a scene in addition to those already loaded.</summary>
    /// <exception cref="BrokenFileException">The file has errors.</exception>
    public Scene Load(string name)
    {
        var (blueprint, isPage) = _scenes.GetOrAdd(name, static (name, files) => files.ReadScene(name), this);
        var scene = _world.AddScene(name);
        try
        {
            if (!isPage) blueprint.Make(scene.Root, name);
            else
            {
                var page = new SceneObject("page", scene.Root, layout: true);
                page.Add<Canvas>();
                blueprint.Make(page, name);
            }
        }
        catch
        {
            scene.Unload();
            throw;
        }
        return scene;
    }

    /// <summary>Creates an object from a template such as "cards/hero".</summary>
    public SceneObject Make(string template, SceneObject parent) => Read(template).Make(parent);

    /// <summary>Returns the parsed template. Thread-safe.</summary>
    internal Blueprint Read(string template) => _templates.GetOrAdd(template, static (name, files) => files.ReadTemplate(name), this);

    /// <summary>Creates every scene and template, with everything they refer to, and returns all errors.</summary>
    public List<FileProblem> Check(Func<Component, IEnumerable<string>>? findMistakes = null)
    {
        var problems = new List<FileProblem>();
        // This scene is not added to the world, so nothing in it is activated or drawn.
        var root = new Scene(_world, "Check").Root;
        var page = new SceneObject("page", root, layout: true);
        foreach (var name in SceneFolders.SelectMany(Names))
            Try(() => ReadScene(name) is var (scene, isPage) ? scene.FindProblems(isPage ? page : root, findMistakes) : [], problems);
        foreach (var file in Files("templates")) Try(() => ReadTemplate(TemplateName(file)).FindProblems(page, findMistakes), problems);
        return [.. problems.Distinct().OrderBy(problem => problem.File, StringComparer.Ordinal).ThenBy(problem => problem.Line)];
    }

    private static void Try(Func<List<FileProblem>> findProblems, List<FileProblem> problems)
    {
        try { problems.AddRange(findProblems()); }
        catch (BrokenFileException error) { problems.AddRange(error.Problems); }
    }

    private (Blueprint, bool) ReadScene(string name)
    {
        var path = FindScene(name) ?? throw new FileNotFoundException($"there is no scene {name}{Guess.For(name, SceneFolders.SelectMany(Names))}");
        var root = Element.Load(path, Shown(path));
        var problems = new List<FileProblem>();
        if (root.Name != "Scene") problems.Add(root.Problem("a scene begins with <Scene name=…>"));
        if (root["name"] != name) problems.Add(root.Problem($"the scene must have the name of its file: name=\"{name}\""));
        var controller = root["controller"];
        var type = controller is null ? null : Types.FindComponent(controller);
        if (controller is not null && type is null)
            problems.Add(
                root.Problem($"there is no component {controller}{Guess.For(controller, Types.AllOf(typeof(Component)).Select(known => known.Name))}"));
        var isPage = root["place"] != "world";
        root.Attributes.RemoveAll(static attribute => attribute.Name is "name" or "controller");
        if (root["id"] is null) root.Set("id", name);
        return (Finish(root, NewTemplates(problems), problems, type), isPage);
    }

    private Blueprint ReadTemplate(string name)
    {
        var use = new Element { Name = "Use", File = $"templates/{name}.xml", Line = 1, Attributes = [new("template", name)] };
        var problems = new List<FileProblem>();
        // Required parameters stay empty, since nothing provides them here.
        if (LoadTemplate(name) is { } template)
            foreach (var parameter in template.Children)
                if (parameter is { Name: "Param" } && parameter["name"] is { } needed && parameter["default"] is null) use.Attributes.Add(new(needed, ""));
        var templates = NewTemplates(problems);
        return templates.Expand(use) is { } root ? Finish(root, templates, problems, null) : throw new BrokenFileException(problems);
    }

    private Blueprint Finish(Element root, Templates templates, List<FileProblem> problems, Type? rootComponent)
    {
        templates.ExpandChildren(root);
        if (templates.LacksTemplate) throw new BrokenFileException(problems);
        var blueprint = new BlueprintReader(Types, Assets, problems).Read(root, rootComponent);
        return problems.Count == 0 ? blueprint : throw new BrokenFileException(problems);
    }

    private Templates NewTemplates(List<FileProblem> problems) =>
        new(LoadTemplate, name => Assets.FindFile($"templates/{name}.xml") is not null, () => Files("templates").Select(TemplateName), problems);

    private Element LoadTemplate(string name) => _elements.GetOrAdd(name, static (name, files) =>
    {
        var path = files.Assets.NeedFile($"templates/{name}.xml");
        return Element.Load(path, files.Shown(path));
    }, this);

    private string? FindScene(string name) =>
        SceneFolders.Select(folder => Assets.FindFile($"{folder}/{name}.xml")).FirstOrDefault(path => path is not null);

    private IEnumerable<string> Files(string folder)
    {
        var full = Path.Combine(Assets.Folder, folder);
        return Directory.Exists(full) ? Directory.EnumerateFiles(full, "*.xml", SearchOption.AllDirectories) : [];
    }

    private string TemplateName(string file) =>
        Path.ChangeExtension(Path.GetRelativePath(Path.Combine(Assets.Folder, "templates"), file), null).Replace('\\', '/');

    private string Shown(string path) => Path.GetRelativePath(Assets.Folder, path).Replace('\\', '/');
}
