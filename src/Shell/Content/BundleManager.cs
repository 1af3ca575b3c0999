using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>
/// Loads the assets that the configuration names, from the game's own files or from bundles that are downloaded on
/// first use. Concurrent requests for the same asset share one load.
/// </summary>
public partial class BundleManager
{
    private const int ConcurrentBundleDownloads = 3, UsualCacheDepth = 40;

    /// <summary>The maximum number of bundles that need each other in a row. Each is requested by the previous one.</summary>
    private const int LongestChain = 100;

    private readonly Dictionary<string, BundleRequest> _bundles = [];
    private readonly List<BundleRequest> _pending = [];
    private readonly Dictionary<(BundleRequest?, string, Type), AssetRequestBase> _assets = [];
    private readonly Dictionary<string, LRUCache<AssetRequestBase>> _caches = [];

    /// <summary>For asset types without a cache size in the configuration.</summary>
    private readonly LRUCache<AssetRequestBase> _otherCache = MakeCache(UsualCacheDepth);

    public static BundleManager Instance => World.Current.Service<BundleManager>();

    public int BundleRequestCount => _bundles.Count;

    /// <summary>The progress of the downloads that somebody waits for, from 0 to 1; null if there are none.</summary>
    public float? DownloadProgress
    {
        get
        {
            var (arrived, all) = (0.0, 0.0);
            foreach (var bundle in _bundles.Values)
            {
                if (!bundle.IsDownloading) continue;
                arrived += bundle.Progress * bundle.PlatformBundle.Size;
                all += bundle.PlatformBundle.Size;
            }
            return all > 0 ? (float)(arrived / all) : null;
        }
    }

    /// <summary>
    /// Returns the address of the bundles: a configured one, or a path next to the configuration file.
    /// </summary>
    public static string GetBasePath() => GetBasePath(ConfigManager.Data, ConfigManager.Path!);

    public static string AddressOf(PlatformBundle bundle) => GetBasePath() + bundle.Path;

    /// <summary>Throws if a bundle would be read from a file, or from an address that others could answer for.</summary>
    /// <param name="configuration">The address of the configuration.</param>
    public static void CheckAddresses(Data data, string configuration)
    {
        var path = GetBasePath(data, configuration);
        foreach (var bundle in data.AndroidBundles?.Values.ToList() ?? [])
            if (ServerAddress.Read(path + bundle.Path) is null)
                throw new InvalidDataException($"the bundle {bundle.BundleId} can't be fetched safely: \"{path}{bundle.Path}\"");
    }

    /// <summary>Throws if requesting a bundle would never end.</summary>
    public static void CheckDependencies(Data data)
    {
        if (FindEndless(data).FirstOrDefault() is { } id) throw new InvalidDataException($"the bundle {id} needs itself, or too many others");
    }

    /// <summary>Returns the bundles that need themselves, or one that does, or too many others in a row.</summary>
    public static IReadOnlyCollection<string> FindEndless(Data data)
    {
        var left = data.AndroidBundles?.Keys.ToHashSet() ?? [];
        for (var length = 0; length < LongestChain && left.Count > 0; length++)
            left.ExceptWith(left.Where(id => !data.AndroidBundles![id].Dependencies.Exists(left.Contains)).ToList());
        return left;
    }

    /// <summary>Whether a screen waits for this version of the bundle.</summary>
    public bool IsLoading(PlatformBundle bundle) => _bundles.TryGetValue(BundleRequest.MakeIdentifierKey(bundle), out var request) && !request.Done;

    /// <summary>Returns a request that the caller has to release with <see cref="BundleRequest.Release"/>.</summary>
    public BundleRequest GetBundle(string bundleId)
    {
        var bundle = ConfigManager.Data.AndroidBundles?[bundleId] ?? throw new KeyNotFoundException($"the configuration has no bundle {bundleId}");
        var key = BundleRequest.MakeIdentifierKey(bundle);
        if (!_bundles.TryGetValue(key, out var request))
        {
            // Dependencies are requested first.
            request = new(bundle, [.. bundle.Dependencies.Select(GetBundle)], Forget);
            _bundles.Add(key, request);
            _pending.Add(request);
            if (_userConsentNeeded && !World.Current.Service<BundleCache>().Has(AddressOf(bundle))) _userConsentBytes += bundle.Size;
        }
        request.Retain();
        StartBundles();
        return request;
    }

    /// <param name="bundleId">Empty for assets that ship with the game.</param>
    public virtual AssetRequest<T> GetAsset<T>(string? bundleId, string assetPath, AssetType assetType) where T : class
    {
        var bundle = string.IsNullOrEmpty(bundleId) ? null : GetBundle(bundleId);
        var key = (bundle, assetPath, typeof(T));
        if (_assets.TryGetValue(key, out var loaded)) bundle?.Release();
        else _assets[key] = loaded = new AssetRequest<T>(bundle, assetPath, assetType, this);
        loaded.Retain();
        return (AssetRequest<T>)loaded;
    }

    /// <summary>Applies the configured cache sizes. Clears the caches.</summary>
    public void ConfigChanged(Data data)
    {
        _contentDownloadSettings = data.AndroidDownloadSettings;
        EmptyCaches();
        _caches.Clear();
        foreach (var cache in data.AssetCaches?.Values.ToList() ?? [])
            _caches[cache.AssetCacheId] = MakeCache(cache.CacheDepth);
    }

    /// <summary>Clears the caches.</summary>
    /// <param name="deferUnload">Whether to free the memory at the next screen change, where a pause is not
    /// noticeable.</param>
    public void PurgeCache(bool deferUnload = false)
    {
        EmptyCaches();
        if (deferUnload) SceneManager.Instance.TriggerUnloadUnusedNextScreenTransition();
        else World.Current.Service<Assets>().ReleaseUnused();
    }

    private static string GetBasePath(Data data, string configuration)
    {
        var path = data.BundlePaths?.AndroidPath ?? "";
        return Path.IsPathRooted(path) || path.Contains("://", StringComparison.Ordinal) ? path : new Uri(new Uri(configuration), path).AbsoluteUri;
    }

    private void EmptyCaches()
    {
        foreach (var cache in _caches.Values.Append(_otherCache))
        {
            var depth = cache.Capacity;
            cache.ChangeCapacity(0);
            cache.ChangeCapacity(depth);
        }
    }

    /// <summary>
    /// Called when the last reference is released. The asset may stay cached, since screens are often reopened.
    /// </summary>
    internal void LetGo(AssetRequestBase asset, bool cachePromote)
    {
        if (cachePromote && asset.Done) CacheFor(asset.AssetType).Add(asset);
        if (asset.References > 0) return;
        _assets.Remove(asset.Key);
        asset.BundleRequest?.Release();
    }

    private LRUCache<AssetRequestBase> CacheFor(AssetType type) =>
        ConfigManager.Data?.AssetTypesToCache?.GetValueOrDefault(type)?.AssetCacheId is { } id && _caches.TryGetValue(id, out var cache) ? cache : _otherCache;

    private static LRUCache<AssetRequestBase> MakeCache(int depth) =>
        new(depth, static asset => asset.Retain(), static asset => asset.Release(cachePromote: false));

    private void Forget(BundleRequest request)
    {
        _bundles.Remove(request.IdentifierKey);
        _pending.Remove(request);
        StartBundles();
    }

    private void StartBundles()
    {
        while (!_userConsentNeeded && _pending.Count > 0 && _bundles.Values.Count(request => request.IsExecuting) < ConcurrentBundleDownloads)
        {
            var next = _pending[0];
            _pending.RemoveAt(0);
            next.Start(StartBundles);
        }
    }
}
