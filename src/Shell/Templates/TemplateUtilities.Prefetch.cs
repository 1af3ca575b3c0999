using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

public static partial class TemplateUtilities
{
    /// <summary>
    /// Requests all assets that a template needs before it is set up. Invalid entries are logged and skipped.
    /// </summary>
    public static void PrefetchAssets(AssetLoader loader, IEnumerable<TemplatePrefetch>? prefetches) => PrefetchAssets(loader, prefetches, depth: 0);

    private static void PrefetchAssets(AssetLoader loader, IEnumerable<TemplatePrefetch>? prefetches, int depth)
    {
        foreach (var prefetch in prefetches ?? [])
        {
            try { Prefetch(loader, prefetch, depth); }
            catch (Exception error) when (error is KeyNotFoundException or TemplatePrefetchException)
            {
                World.Current.Log.Error($"{prefetch.Type} \"{prefetch.Id}\" is not loaded: {error.Message}");
            }
        }
    }

    private static void Prefetch(AssetLoader loader, TemplatePrefetch prefetch, int depth)
    {
        var id = prefetch.Id;
        if (depth > MaxNesting) throw new TemplatePrefetchException("it contains itself");
        switch (prefetch.Type)
        {
            case TemplateSymbolType.HeroSkeleton: AddHero(loader, Data.HeroAssets.Need(id), withAmbientFx: false); break;
            case TemplateSymbolType.HeroSkeletonAndAmbientFX: AddHero(loader, Data.HeroAssets.Need(id), withAmbientFx: true); break;
            case TemplateSymbolType.CurrencyIconSmall: Add<Picture>(loader, Data.Currencies.Need(id).SmallAssetId); break;
            case TemplateSymbolType.CurrencyIconLarge: Add<Picture>(loader, Data.Currencies.Need(id).LargeAssetId); break;
            case TemplateSymbolType.FontMaterial: Add<Material>(loader, id); break;
            case TemplateSymbolType.Prefab: Add<ObjectTemplate>(loader, id); break;
            case TemplateSymbolType.Sprite: Add<Picture>(loader, id); break;
            case TemplateSymbolType.Skeleton: Add<FigureData>(loader, id); break;
            case TemplateSymbolType.TemplatePrefab: AddTemplate(loader, id, depth); break;
            case TemplateSymbolType.StoreFront: AddItems(loader, Data.StoreInventories.Need(id), depth); break;
            case TemplateSymbolType.StoreFrontGatedPrefetch:
                AddItems(loader, Data.StoreInventories.Need(Data.Stores.Need(id).StoreId).Where(item => Gate2Helpers.ShouldShow(item.Gate2)), depth);
                break;
            case TemplateSymbolType.ShowcaseList: AddShowcase(loader, StringToShowcaseList(id), depth); break;
            case TemplateSymbolType.CostCurrencyImageOffer when CostCurrencyOf(id) is { } currency: Add<Picture>(loader, currency.SmallAssetId); break;
            case TemplateSymbolType.CostCurrencyImageLargeOffer when CostCurrencyOf(id) is { } currency: Add<Picture>(loader, currency.LargeAssetId); break;
            case TemplateSymbolType.CostCurrencyImageOffer or TemplateSymbolType.CostCurrencyImageLargeOffer: break;
            default: throw new TemplatePrefetchException($"Unsupported TemplateSymbol type in Prefetch: {prefetch.Type}");
        }
    }

    private static void Add<T>(AssetLoader loader, string assetId) where T : class => loader.AddSync<T>(Data.Assets.Need(assetId));

    private static void AddTemplate(AssetLoader loader, string id, int depth)
    {
        var prefab = Data.TemplatePrefabs.Need(id);
        Add<ObjectTemplate>(loader, prefab.AssetId);
        PrefetchAssets(loader, prefab.TemplatePrefetch, depth + 1);
    }

    private static void AddHero(AssetLoader loader, HeroAsset hero, bool withAmbientFx)
    {
        loader.AddSync<FigureData>(hero.BundleId, hero.GetAnimAssetPath(), AssetType.HeroAnimated);
        if (withAmbientFx && hero.GetAmbientFxAssetPath() is { Length: > 0 } path) loader.AddSync<ObjectTemplate>(hero.BundleId, path, AssetType.HeroAmbientFX);
    }

    private static void AddItems(AssetLoader loader, IEnumerable<StoreInventoryItem> items, int depth)
    {
        foreach (var item in items)
        {
            if (string.IsNullOrEmpty(item.AssetId)) continue;
            Add<ObjectTemplate>(loader, item.AssetId);
            PrefetchAssets(loader, item.TemplatePrefetch, depth + 1);
        }
    }

    /// <summary>Only loads the page that was last visible. The others load when the player turns to them.</summary>
    private static void AddShowcase(AssetLoader loader, List<Showcase> showcases, int depth)
    {
        if (showcases.ElementAtOrDefault(SceneModel.CurrentSceneCookie(0, null, ShowcaseCarouselIndexCookieKey(showcases))) is not { } showcase) return;
        if (showcase.HeroMode != ShowcaseHeroMode.Hide && showcase.HeroIds is [var hero, ..])
            AddHero(loader, Data.HeroAssets.Need(hero), withAmbientFx: true);
        if (!string.IsNullOrEmpty(showcase.TemplatePrefabId)) AddTemplate(loader, showcase.TemplatePrefabId, depth);
    }

    private static Currency? CostCurrencyOf(string offerId)
    {
        var id = Data.CardOffers.GetValueOrDefault(offerId)?.CurrencyId ?? Data.GachaOffers.GetValueOrDefault(offerId)?.CurrencyId
            ?? Data.InboxCampaignOffers?.GetValueOrDefault(offerId)?.CurrencyId;
        return string.IsNullOrEmpty(id) ? null : Data.Currencies.Need(id);
    }
}
