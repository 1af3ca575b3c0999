using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Views for lists that make many and give them back: a pool for each template.</summary>
internal sealed class TemplatePools
{
    private readonly Dictionary<string, ObjectPool> _assetPools = [];

    /// <summary>Not below the list, where the view around it would fill patterns with its own words.</summary>
    private readonly SceneObject _home;

    public TemplatePools(Component list) => _home = new($"{list.Name} (Pools)", list.Object.Scene.Root, layout: true) { Active = false };

    /// <param name="parkedBy">Idle views stay active beyond the edge of that list, which shows them again for next to nothing.</param>
    public void CreatePool(AssetLoader? loader, string assetId, LayoutRect? parkedBy = null)
    {
        if (_assetPools.ContainsKey(assetId)) return;
        var pattern = loader.NeedAsset<ObjectTemplate>(assetId).Make(_home);
        _ = pattern.Need<TemplateAssetView>();
        var pool = _assetPools[assetId] = new(pattern, 0, _home);
        if (parkedBy.IsAlive()) pool.OptimizeForUi(ObjectPool.DEFAULT_AUTO_INACTIVE_COUNT, parkedBy);
    }

    /// <summary>As it is before any configuration words it.</summary>
    public LayoutRect PatternOf(TemplatePrefab prefab) => _assetPools[prefab.AssetId].ReferencedObject!.Rect;

    public SceneObject Make(TemplatePrefab prefab, AssetLoader? loader, Component source, string? analyticsInfo, bool isTopView)
    {
        var made = _assetPools[prefab.AssetId].SpawnObject();
        var view = made.Need<TemplateAssetView>();
        view.AnalyticsInfo = analyticsInfo;
        view.Setup(loader, prefab.TemplateIds, source, isTopView);
        return made;
    }

    public static void GiveBack(SceneObject made)
    {
        if (made.Get<TemplateAssetView>() is { IsPooled: false } view) view.Destroy();
    }

    /// <summary>No view is left, and more can be made.</summary>
    public void PurgeAll()
    {
        foreach (var pool in _assetPools.Values) pool.PurgeAll();
    }

    public void Destroy()
    {
        PurgeAll();
        _home.Destroy();
    }
}
