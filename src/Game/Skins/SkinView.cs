using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The page of one skin: the hero who wears it, or a template that the skin has instead.</summary>
public sealed class SkinView : PoolableObject
{
    private AssetLoader? _loader;
    private Routine? _loading;
    private TemplateAssetView? _template;

    [Set] public required AnimatedHero Hero { get; init; }

    /// <summary>The parent of the template.</summary>
    [Set] public required SceneObject PrefabRoot { get; init; }

    private static Data Data => ConfigManager.Data;

    public void Setup(Skin skin)
    {
        ResetForPool();
        var template = string.IsNullOrEmpty(skin.AnimatedHeroTemplatePrefabId)
            ? null
            : Data.TemplatePrefabs.GetValueOrDefault(skin.AnimatedHeroTemplatePrefabId);
        Hero.Object.Active = template is null;
        if (template is not null) _loading = StartRoutine(Show(template));
        else if (Data.HeroAssets.TryGetValue(skin.HeroAssetId, out var art)) Hero.Setup(art);
    }

    public override void ResetForPool()
    {
        _loading?.Stop();
        _template.Live()?.Object.Destroy();
        _template = null;
        _loader?.ReleaseAll();
        _loader = null;
        Hero.Reset();
    }

    protected override void OnDestroyed()
    {
        _loader?.ReleaseAll();
        _loader = null;
    }

    private IEnumerator Show(TemplatePrefab prefab)
    {
        _loader = new(nameof(SkinView));
        _loader.AddSync<ObjectTemplate>(Data.Assets[prefab.AssetId]);
        TemplateUtilities.PrefetchAssets(_loader, prefab.TemplatePrefetch);
        yield return _loader.WaitForLoad();
        _template = _loader.NeedAsset<ObjectTemplate>(prefab.AssetId).Make(PrefabRoot).Need<TemplateAssetView>();
        _template.Setup(_loader, prefab.TemplateIds, this);
    }
}
