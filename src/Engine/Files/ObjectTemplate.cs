namespace Vantorial.Engine;

/// <summary>
/// A template as an asset: <c>Get&lt;ObjectTemplate&gt;("templates/cards/hero")</c>, from what ships with the game as well as
/// out of a bundle. It is read and checked once, on any thread.
/// </summary>
public sealed class ObjectTemplate
{
    private const string Folder = "templates/";

    private readonly Blueprint _blueprint;

    private ObjectTemplate(Blueprint blueprint) => _blueprint = blueprint;

    public SceneObject Make(SceneObject parent) => _blueprint.Make(parent);

    internal static ObjectTemplate Read(Assets assets, string path) =>
        new(new SceneFiles(assets).Read(path.StartsWith(Folder, StringComparison.Ordinal) ? path[Folder.Length..] : path));
}
