namespace Vantorial.Engine;

/// <summary>
/// A template as an asset: <c>Get&lt;ObjectTemplate&gt;("templates/cards/hero")</c>. Works for the game's own templates
/// and for those in bundles. Loading is thread-safe.
/// </summary>
public sealed class ObjectTemplate
{
    private const string Folder = "templates/";

    private readonly Blueprint _blueprint;

    /// <summary>Loaded with the template, so that the first object is made as quickly as the next ones.</summary>
    internal List<object> Assets { get; } = [];

    private ObjectTemplate(Blueprint blueprint)
    {
        _blueprint = blueprint;
        _blueprint.Root.LoadAssets(Assets);
    }

    public SceneObject Make(SceneObject parent) => _blueprint.Make(parent);

    internal static ObjectTemplate Read(Assets assets, string path) =>
        new(new SceneFiles(assets).Read(path.StartsWith(Folder, StringComparison.Ordinal) ? path[Folder.Length..] : path));
}
