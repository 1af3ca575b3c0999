namespace Vantorial.Engine;

/// <summary>
/// Downloaded content. Its files have the same paths as below content/. They can refer to the game's content, but are
/// only accessible through <see cref="Load{T}"/>, so that different versions don't mix.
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
    /// Loads an asset in the background: "pictures/heroes/moth". A template ("templates/cards/hero") can be loaded as a
    /// scene object or as one of its components, to be copied.
    /// </summary>
    public AssetLoad<T> Load<T>(string path) where T : class =>
        _isUnloaded ? throw new InvalidOperationException($"the bundle was unloaded before {path}") : new(_world.Service<Workers>().Run(() => Read<T>(path)));

    /// <summary>Releases all assets of the bundle. Copies of its templates stay intact.</summary>
    public void Unload()
    {
        if (_isUnloaded) return;
        _isUnloaded = true;
        _home?.Root.Destroy();
        _assets.ForgetAll();
        _unloaded();
    }

    void IDisposable.Dispose() => Unload();

    /// <returns>The remaining work, to be run on the main thread.</returns>
    private Func<T?> Read<T>(string path) where T : class
    {
        if (!_assets.Has(path)) return static () => null;
        try
        {
            if (typeof(T).IsAssignableTo(typeof(EngineObject)))
            {
                if (!path.StartsWith(TemplateFolder, StringComparison.Ordinal)) return static () => null;
                var template = _templates.Read(path[TemplateFolder.Length..]);
                return () => FindOriginal(path, template) is var original && original is T value ? value : original.Get<T>();
            }
            if (!_assets.CanRead(typeof(T))) return static () => null;
            var asset = _assets.Get<T>(path);
            // Render the picture now, so that the first frame that shows it doesn't have to wait.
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
        if (_originals.TryGetValue(path, out var cached)) return cached;
        // This scene is not added to the world, so the prototypes are never drawn, found or activated.
        _home ??= new Scene(_world, "Bundle");
        return _originals[path] = template.MakeInactive(_home.Root);
    }
}
