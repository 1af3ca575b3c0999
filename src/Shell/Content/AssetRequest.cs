using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>A request for one asset. Loads the asset's bundle first, if it has one.</summary>
public sealed class AssetRequest<T> : AssetRequestBase where T : class
{
    private readonly Work<T>? _shipped;
    private AssetLoad<T>? _bundled;
    private bool _hasComplained;

    internal override (BundleRequest?, string, Type) Key => (BundleRequest, AssetPath, typeof(T));

    public override bool Done => _shipped?.Done ?? (_bundled ??= BundleRequest!.LoadedBundle?.Load<T>(AssetPath))?.Done ?? false;

    /// <summary>Null while loading and after a failure.</summary>
    public T? Asset
    {
        get
        {
            if (!Done) return null;
            if (_shipped is null) return _bundled!.Asset;
            if (_shipped.Error is not { } error) return _shipped.Result;
            if (!_hasComplained) World.Current.Log.Error(error.Message);
            _hasComplained = true;
            return null;
        }
    }

    internal AssetRequest(BundleRequest? bundleRequest, string assetPath, AssetType assetType, BundleManager manager)
        : base(bundleRequest, assetPath, assetType, manager)
    {
        var assets = World.Current.Service<Assets>();
        if (bundleRequest is null) _shipped = World.Current.Service<Workers>().Run(() => Read(assets, assetPath));
    }

    /// <summary>Blocks the game until the asset is loaded, unless it has to be downloaded.</summary>
    internal void WaitForFile() => _shipped?.Wait();

    private static T Read(Assets assets, string path)
    {
        var asset = assets.Get<T>(path);
        // Rasterises the picture now, so that the first frame that shows it is not delayed.
        if (asset is Picture picture) picture.At(World.Current.Screen.Scale);
        return asset;
    }
}
