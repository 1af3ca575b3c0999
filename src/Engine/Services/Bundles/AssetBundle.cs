namespace Vantorial.Engine;

/// <summary>
/// Content that came by itself: files by the paths that they would have below content/. They see all other content, and
/// nobody sees them but through <see cref="Load{T}"/>, so that two versions never mix.
/// </summary>
public sealed class AssetBundle : IDisposable
{
    private const string TemplateFolder = "templates/";

    private readonly World _world;
    private readonly Assets _assets;
    private readonly SceneFiles _templates;
    private readonly Action _unloaded;
    private readonly Dictionary<string, SceneObject> _originals = [];
    private Scene? _home;
    private bool _isUnloaded;

    internal AssetBundle(World world, string folder, Action unloaded)
    {
        using var entered = world.Enter();
        (_world, _unloaded) = (world, unloaded);
        _assets = new(folder, world.Service<Assets>());
        _templates = new(_assets);
    }

    /// <summary>
    /// Reads an asset beside the game: "pictures/heroes/moth". A template ("templates/cards/hero") is had as an object or as
    /// one of its components, to make copies of.
    /// </summary>
    public AssetLoad<T> Load<T>(string path) where T : class =>
        _isUnloaded ? throw new InvalidOperationException($"the bundle was unloaded before {path}") : new(_world.Service<Workers>().Run(() => Read<T>(path)));

    /// <summary>Forgets everything that was loaded from it. Copies of its templates stay, and keep what they show.</summary>
    public void Unload()
    {
        if (_isUnloaded) return;
        _isUnloaded = true;
        _home?.Root.Destroy();
        _assets.ForgetAll();
        _unloaded();
    }

    void IDisposable.Dispose() => Unload();

    /// <returns>What is left to do on the game's own thread.</returns>
    private Func<T?> Read<T>(string path) where T : class
    {
        if (!_assets.Has(path)) return static () => null;
        try
        {
            if (typeof(T).IsAssignableTo(typeof(EngineObject)))
            {
                if (!path.StartsWith(TemplateFolder, StringComparison.Ordinal)) return static () => null;
                var template = _templates.Read(path[TemplateFolder.Length..]);
                return () => FindOriginal(path, template) is var original && original is T it ? it : original.Get<T>();
            }
            if (!_assets.Knows(typeof(T))) return static () => null;
            var asset = _assets.Get<T>(path);
            // Painted now, so that the frame that shows it first does not wait.
            if (asset is Picture picture) picture.At(_world.Screen.Scale);
            return () => asset;
        }
        catch (FileNotFoundException) { return static () => null; }
        catch (Exception error)
        {
            _world.Log.Error($"{path} can't be read: {error.Message}");
            return static () => null;
        }
    }

    private SceneObject FindOriginal(string path, Blueprint template)
    {
        if (_originals.TryGetValue(path, out var known)) return known;
        // In a scene that the world does not know: nobody draws it, finds it or wakes it.
        _home ??= new Scene(_world, "Bundle");
        return _originals[path] = template.MakeAsleep(_home.Root);
    }
}
