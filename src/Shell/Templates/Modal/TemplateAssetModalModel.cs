using System.Collections;
using QV.Config;

namespace QV;

/// <summary>
/// Shows any template as a modal, such as the story of a quest, a page of terms or the target of a configured link.
/// </summary>
public sealed class TemplateAssetModalModel : SceneModel
{
    /// <summary>The animations of the panel. They can be combined.</summary>
    [Flags]
    public enum Animation
    {
        None = 0,
        Alpha = 1,
        Scale = 2,

        /// <summary>Slides in from below.</summary>
        Slide = 4,
    }

    /// <summary>Distinguishes entries in the stack.</summary>
    public string UniqueId { get; set; }

    public Asset? Asset { get; }
    public List<string> TemplateIds { get; }
    public List<TemplatePrefetch> TemplatePrefetch { get; }

    /// <summary>Runs at the end of every layout set-up, which waits for it.</summary>
    public Func<IEnumerator>? ModalSetupLayoutCallback { get; set; }

    /// <summary>Runs in parallel with the opening animation. There is a counterpart for closing.</summary>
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
        // Sorted, so that symbols defined by two templates always resolve in the same order.
        TemplateIds = [.. (templateIds ?? []).Order(StringComparer.Ordinal)];
        TemplatePrefetch = templatePrefetch ?? [];
        UniqueId = $"PrefabID:{prefabId}, AssetID:{asset?.AssetId}, TemplateIDs:{string.Join(',', TemplateIds)}";
    }

    public static TemplateAssetModalModel ModelForAsset(Asset? asset, IEnumerable<string>? templateIds = null,
        List<TemplatePrefetch>? templatePrefetch = null) =>
        new("", asset, templateIds, templatePrefetch);

    /// <returns>Null if the player may not see it or it doesn't exist.</returns>
    public static TemplateAssetModalModel? ModelForTemplatePrefab(TemplatePrefab templatePrefab)
    {
        if (Gate2Helpers.ShouldHide(templatePrefab.Gate2)) return null;
        if (ConfigManager.Data.Assets.TryGetValue(templatePrefab.AssetId, out var asset))
            return new(templatePrefab.TemplatePrefabId ?? "", asset, templatePrefab.TemplateIds, templatePrefab.TemplatePrefetch);
        Vantorial.Engine.World.Current.Log.Error(
            $"the template \"{templatePrefab.TemplatePrefabId}\" can't open: there is no asset \"{templatePrefab.AssetId}\"");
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
