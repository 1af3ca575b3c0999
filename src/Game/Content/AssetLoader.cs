using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>The assets that one screen has asked for, and gives back together.</summary>
/// <param name="name">For the log.</param>
public class AssetLoader(string name = "")
{
    private readonly List<AssetRequestBase> _requests = [];

    public string Name { get; } = name;

    /// <summary>All there, or never to come.</summary>
    public bool Done => _requests.TrueForAll(request => request.Done);

    public AssetRequest<T> AddAsset<T>(Config.Asset asset) where T : class
    {
        var request = BundleManager.Instance.GetAsset<T>(asset.BundleId, asset.GetAssetPath(), asset.AssetType);
        _requests.Add(request);
        return request;
    }

    public IEnumerator WaitForLoad()
    {
        while (!Done) yield return null;
    }

    public void ReleaseAll()
    {
        foreach (var request in _requests) request.Release(cachePromote: false);
        _requests.Clear();
    }
}
