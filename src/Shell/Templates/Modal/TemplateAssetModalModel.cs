using System.Collections;
using QV.Config;

namespace QV;

/// <summary>Any template as a modal: the story of a quest, a page of terms, whatever a link of the configuration opens.</summary>
public sealed class TemplateAssetModalModel : SceneModel
{
    /// <summary>How the panel comes and goes; several at once are fine.</summary>
    [Flags]
    public enum Animation
    {
        None = 0,
        Alpha = 1,
        Scale = 2,

        /// <summary>From below its own height.</summary>
        Slide = 4,
    }

    /// <summary>Tells entries of the history apart.</summary>
    public string UniqueId { get; set; }

    public Asset? Asset { get; }
    public List<string> TemplateIds { get; }
    public List<TemplatePrefetch> TemplatePrefetch { get; }

    /// <summary>Runs at the end of every layout, which waits for it.</summary>
    public Func<IEnumerator>? ModalSetupLayoutCallback { get; set; }

    /// <summary>Runs alongside the animation, like its counterpart.</summary>
    public Func<IEnumerator>? ModalAnimateAppearCallback { get; set; }

    public Action? AppearedCallback { get; set; }
    public Func<IEnumerator>? ModalAnimateDisappearCallback { get; set; }
    public Action? DisappearedCallback { get; set; }
    public Animation AppearAnimation { get; set; }
    public Animation DisappearAnimation { get; set; }

    public override Scene Scene => Scene.TemplateAssetModal;
    public override bool IsModal => true;
    public override string NavigationId => UniqueId;
    public override string AnalyticsDetails => UniqueId;

    private TemplateAssetModalModel(string prefabId, Asset? asset, IEnumerable<string>? templateIds, List<TemplatePrefetch>? templatePrefetch)
    {
        Asset = asset;
        // Two templates that define the same symbol always come in the same order.
        TemplateIds = [.. (templateIds ?? []).Order(StringComparer.Ordinal)];
        TemplatePrefetch = templatePrefetch ?? [];
        UniqueId = $"PrefabID:{prefabId}, AssetID:{asset?.AssetId}, TemplateIDs:{string.Join(',', TemplateIds)}";
    }

    public static TemplateAssetModalModel ModelForAsset(Asset? asset, IEnumerable<string>? templateIds = null, List<TemplatePrefetch>? templatePrefetch = null) =>
        new("", asset, templateIds, templatePrefetch);

    /// <returns>Null if the player must not see it, or if the configuration lacks it.</returns>
    public static TemplateAssetModalModel? ModelForTemplatePrefab(TemplatePrefab templatePrefab)
    {
        if (Gate2Helpers.ShouldHide(templatePrefab.Gate2)) return null;
        if (ConfigManager.Data.Assets.TryGetValue(templatePrefab.AssetId, out var asset))
            return new(templatePrefab.TemplatePrefabId ?? "", asset, templatePrefab.TemplateIds, templatePrefab.TemplatePrefetch);
        Vantorial.Engine.World.Current.Log.Error($"the template \"{templatePrefab.TemplatePrefabId}\" can't open: there is no asset \"{templatePrefab.AssetId}\"");
        return null;
    }

    [Place("TemplateAssetModal")]
    public static SceneModel? Open(string id) => ConfigManager.Data.TemplatePrefabs.TryGetValue(id, out var template) ? ModelForTemplatePrefab(template) : null;

    /// <inheritdoc cref="ModelForTemplatePrefab"/>
    public static TemplateAssetModalModel? ModelForTemplatePrefabId(string templatePrefabId)
    {
        if (ConfigManager.Data.TemplatePrefabs.TryGetValue(templatePrefabId, out var templatePrefab)) return ModelForTemplatePrefab(templatePrefab);
        Vantorial.Engine.World.Current.Log.Error($"there is no template \"{templatePrefabId}\" to open");
        return null;
    }
}
