using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Pools the views of a list, with one pool per template.</summary>
internal sealed class TemplatePools
{
    private readonly Dictionary<string, ObjectPool> _assetPools = [];

    /// <summary>
    /// Outside of the list, since the view around it would fill the symbols of the pooled templates.
    /// </summary>
    private readonly SceneObject _home;

    public TemplatePools(Component list) => _home = new($"{list.Name} (Pools)", list.Object.Scene.Root, layout: true) { Active = false };

    /// <param name="parkedBy">If set, idle views stay active outside of this list, which makes showing them again
    /// cheap.</param>
    public void CreatePool(AssetLoader? loader, string assetId, LayoutRect? parkedBy = null)
    {
        if (_assetPools.ContainsKey(assetId)) return;
        var pattern = loader.NeedAsset<ObjectTemplate>(assetId).Make(_home);
        _ = pattern.Need<TemplateAssetView>();
        var pool = _assetPools[assetId] = new(pattern, 0, _home);
        if (parkedBy.IsAlive()) pool.OptimizeForUi(ObjectPool.DEFAULT_AUTO_INACTIVE_COUNT, parkedBy);
    }

    /// <summary>Returns the template without values for its symbols.</summary>
    public LayoutRect PatternOf(TemplatePrefab prefab) => _assetPools[prefab.AssetId].ReferencedObject.Rect;

    public SceneObject Make(TemplatePrefab prefab, AssetLoader? loader, Component source, string? analyticsInfo, bool isTopView)
    {
        var created = _assetPools[prefab.AssetId].SpawnObject();
        var view = created.Need<TemplateAssetView>();
        view.AnalyticsInfo = analyticsInfo;
        view.Setup(loader, prefab.TemplateIds, source, isTopView);
        return created;
    }

    public static void GiveBack(SceneObject created)
    {
        if (created.Get<TemplateAssetView>() is { IsPooled: false } view) view.Destroy();
    }

    /// <summary>Destroys all views. New ones can still be created.</summary>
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
