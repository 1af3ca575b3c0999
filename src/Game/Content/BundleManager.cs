using Vantorial.Engine;

namespace QV;

/// <summary>Brings the pictures, figures and materials that the configuration names. They are read beside the game.</summary>
public class BundleManager
{
    private readonly Dictionary<(string?, string, Type), AssetRequestBase> _requests = [];

    public static BundleManager Instance => World.Current.Service<BundleManager>();

    /// <summary>One request for all who want the same; each holds a reference that it gives back.</summary>
    public virtual AssetRequest<T> GetAsset<T>(string? bundleId, string assetPath, Config.AssetType assetType) where T : class
    {
        if (!_requests.TryGetValue((bundleId, assetPath, typeof(T)), out var request))
        {
            var assets = World.Current.Service<Assets>();
            var work = World.Current.Service<Workers>().Run(() => Load<T>(assets, assetPath));
            _requests[(bundleId, assetPath, typeof(T))] = request = new AssetRequest<T>(work);
        }
        request.Retain();
        return (AssetRequest<T>)request;
    }

    private static T Load<T>(Assets assets, string path) where T : class
    {
        var asset = assets.Get<T>(path);
        // Painted once now, so that the frame that shows it first does not wait.
        if (asset is Picture picture) picture.At(World.Current.Screen.Scale);
        return asset;
    }
}

public abstract class AssetRequestBase
{
    public int References { get; private set; }

    /// <summary>It is there, or it never will be.</summary>
    public abstract bool Done { get; }

    public void Retain() => References++;

    /// <param name="cachePromote">Somebody will soon want it again.</param>
    public virtual void Release(bool cachePromote) => References--;
}

public class AssetRequest<T>(Work<T> work) : AssetRequestBase where T : class
{
    private bool _hasComplained;

    public override bool Done => work.Done;

    /// <summary>Null while it is on its way, and when it can't be had.</summary>
    public virtual T? Asset
    {
        get
        {
            if (!work.Done) return null;
            if (work.Error is not { } error) return work.Result;
            if (!_hasComplained) World.Current.Log.Error(error.Message);
            _hasComplained = true;
            return null;
        }
    }
}
