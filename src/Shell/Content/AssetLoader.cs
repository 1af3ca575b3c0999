using System.Collections;
using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>
/// Loads a group of assets for one screen and releases them together. Add all assets first, wait for them, then read
/// them.
/// </summary>
/// <param name="name">For the log.</param>
public sealed class AssetLoader(string name = "")
{
    private readonly Dictionary<string, AssetRequestBase> _requests = [];
    private bool _started;
    private Log? _log;

    /// <summary>The revision of the configuration when the first asset was added or the loading began.</summary>
    private int? _configuration;

    public string Name { get; } = name;
    public bool Done { get; private set; }

    /// <summary>Whether all assets requested so far have finished loading. More can still be added.</summary>
    public bool IsLoaded => _requests.Values.All(static request => request.Done);

    /// <summary>If a path is added twice, the first call decides which bundle it is loaded from.</summary>
    public void AddSync<T>(string? bundle, string path, AssetType assetType) where T : class
    {
        if (_requests.ContainsKey(path)) return;
        if (_started) throw new AssetLoadException("AssetLoader.AddSync called after WaitForLoad");
        Add<T>(bundle, path, assetType);
    }

    public void AddSync<T>(Asset asset) where T : class => AddSync<T>(asset.BundleId, asset.GetAssetPath(), asset.AssetType);

    public IEnumerator WaitForLoad()
    {
        if (_started) throw new AssetLoadException("AssetLoader started multiple times");
        _started = true;
        _configuration ??= ConfigManager.Rev;
        foreach (var request in _requests.Values.ToList())
            while (!request.Done) yield return null;
        Done = true;
    }

    /// <returns>Null if there is no such asset.</returns>
    public T? GetSync<T>(string path) where T : class => GetSync<T>(bundle: null, path, default);

    public T? GetSync<T>(Asset asset) where T : class => GetSync<T>(asset.BundleId, asset.GetAssetPath(), asset.AssetType);

    /// <param name="assetId">An empty id returns null.</param>
    public T? GetIdSync<T>(string assetId) where T : class =>
        assetId == "" ? null
            : ConfigManager.Data.Assets.TryGetValue(assetId, out var asset) ? GetSync<T>(asset)
            : throw new AssetLoadException($"asset missing: {assetId}");

    private T? GetSync<T>(string? bundle, string path, AssetType assetType) where T : class
    {
        if (!_requests.TryGetValue(path, out var request))
        {
            if (_configuration is null || _configuration == ConfigManager.Rev) throw new AssetLoadException($"Asset request not added with AddSync:{path}");
            // A release that arrived since then names other assets. Assets in bundles are null until they are downloaded.
            var late = Add<T>(bundle, path, assetType);
            late.WaitForFile();
            return late.Asset;
        }
        return request is AssetRequest<T> fitting ? fitting.Asset : throw new AssetLoadException($"ContentLoader failed for {path}");
    }

    private AssetRequest<T> Add<T>(string? bundle, string path, AssetType assetType) where T : class
    {
        var request = BundleManager.Instance.GetAsset<T>(bundle, path, assetType);
        _requests[path] = request;
        _configuration ??= ConfigManager.Rev;
        _log ??= World.Current.Log;
        return request;
    }

    public void ReleaseAsset(string path)
    {
        if (_requests.Remove(path, out var request)) request.Release(cachePromote: true);
    }

    /// <summary>Releases all assets. The loader can be used again afterwards.</summary>
    public void ReleaseAll()
    {
        foreach (var request in _requests.Values) request.Release(cachePromote: true);
        _requests.Clear();
        _started = Done = false;
        _configuration = null;
    }

    /// <summary>Reports a loader that was not released: its assets stay in memory.</summary>
    ~AssetLoader()
    {
        if (_requests.Count > 0) _log?.Warning($"AssetLoader ({(Name == "" ? "untitled" : Name)}) ReleaseAll needs to be explicitly called!");
    }
}
