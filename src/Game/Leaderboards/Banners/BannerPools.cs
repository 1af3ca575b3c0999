using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Pools of the banners that head ribbons and leagues. Ribbons with the same banner share one.</summary>
public sealed class BannerPools(AssetLoader assets, SceneObject store)
{
    private readonly Dictionary<(string Asset, string Child), ObjectPool> _pools = [];

    public ObjectPool PoolFor(ILeaderboardRibbon ribbon) => Find(ribbon.BannerAssetId, ribbon.SubchildBannerAssetId);

    /// <param name="asset">The banner for all leagues of a leaderboard.</param>
    public ObjectPool PoolForLeagues(string asset) => Find(asset, "");

    public void Destroy()
    {
        foreach (var pool in _pools.Values) pool.Destroy();
        _pools.Clear();
    }

    private ObjectPool Find(string asset, string child)
    {
        if (_pools.TryGetValue((asset, child), out var known)) return known;
        var banner = assets.NeedAsset<ObjectTemplate>(asset).Make(store);
        // One asset has several banners, as objects with their names.
        var original = child == "" ? banner : banner.Children.First(other => other.Name == child);
        original.SetParent(store);
        original.Active = false;
        if (original != banner) banner.Destroy();
        return _pools[(asset, child)] = new(original, 0, store);
    }
}
