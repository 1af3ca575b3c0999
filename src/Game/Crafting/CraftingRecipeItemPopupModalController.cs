using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows information about an item of a recipe, with the panels that the recipe defines for it.</summary>
public sealed class CraftingRecipeItemPopupModalController : ScalingModalController<CraftingRecipeItemPopupModalModel>, ITemplateSource, IStaticLocalizer
{
    private const float AppearDelay = 0.1f;
    private const string AnalyticsDismissPrefix = "dismiss-craftingrecipeitempopup";

    private static readonly LocalizedString
        RECIPE_ITEM_FIND_MORE = LocalizedString.Create("RECIPE_ITEM_FIND_MORE", "FIND MORE"),
        RECIPE_ITEM_DETAILS = LocalizedString.Create("RECIPE_ITEM_DETAILS", "DETAILS");

    /// <summary>More offers would cover the picture above the sheet.</summary>
    private const int MostOffers = 3;

    private readonly List<TemplateAssetView> _views = [];

    /// <summary>Waits for the next change of the offers.</summary>
    private Routine? _storeWatch;

    [Set] public required LayoutRect Panel { get; init; }
    [Set] public required DarkenButton CloseButton { get; init; }

    [Set] public required SceneObject Picture { get; init; }

    /// <summary>Shown for heroes and relics, in place of the picture.</summary>
    [Set] public required SceneObject Card { get; init; }

    /// <summary>The parent of the panels.</summary>
    [Set] public required SceneObject Subview { get; init; }

    /// <summary>The parent of the offers that sell the item.</summary>
    [Set] public required SceneObject Offers { get; init; }

    /// <summary>The player's amount, shown for ingredients that are counted.</summary>
    [Set] public required SceneObject Amounts { get; init; }

    [Set] public required Image Bar { get; init; }
    [Set] public required Label DetailsText { get; init; }

    /// <summary>Hidden for items without a page, such as currencies.</summary>
    [Set] public required DarkenButton DetailsButton { get; init; }

    private static Data Data => ConfigManager.Data;

    private IEnumerable<TemplatePrefab> Prefabs =>
        Model.TemplatePrefabIds.Select(static id => Data.TemplatePrefabs.GetValueOrDefault(id)).OfType<TemplatePrefab>();

    protected override Transform ScaledPanel => Panel;

    public override string GetName() => nameof(CraftingRecipeItemPopupModalController);

    public override SceneModel DebugSceneModel()
    {
        var recipe = Data.CraftingRecipes.Values.First(static recipe => recipe.IngredientTypes.Count(static type => type == LootItemType.Catalyst) > 1);
        var satisfaction = recipe.GetSatisfaction(Data, ProfileManager.Player);
        return new CraftingRecipeItemPopupModalModel(CraftingRecipeItemElement.Item.Of(recipe, satisfaction, CraftingRecipeItemElement.Type.Ingredient,
            recipe.IngredientTypes.IndexOf(LootItemType.Catalyst))!, []);
    }

    /// <summary>The scene's own elements have no symbols.</summary>
    string ITemplateSource.GetReplacement(string symbol, bool isString) => symbol;

    public override IEnumerator RefreshAssets()
    {
        InitRefreshAssetLoader();
        foreach (var prefab in Prefabs)
        {
            RefreshAssetLoader.AddSync<ObjectTemplate>(Data.Assets[prefab.AssetId]);
            TemplateUtilities.PrefetchAssets(RefreshAssetLoader, prefab.TemplatePrefetch);
        }
        yield break;
    }

    public override IEnumerator RefreshLayout()
    {
        // Purchases in the panels change the amount.
        var previous = Model.Item;
        var satisfaction = previous.CraftingRecipe.GetSatisfaction(Data, ProfileManager.Player, previous.Satisfaction.ForcedIngredientId);
        var item = CraftingRecipeItemElement.Item.Of(previous.CraftingRecipe, satisfaction, previous.Type, previous.Index) ?? previous;
        foreach (var element in Object.GetAllBelow<CraftingRecipeItemElement>(inactiveToo: true)) element.Setup(RefreshAssetLoader, item, this, this);
        Card.Active = item.ItemType is LootItemType.Hero or LootItemType.Relic;
        Picture.Active = !Card.Active;
        Amounts.Active = item.Type == CraftingRecipeItemElement.Type.Ingredient
            && item.ItemType is not (LootItemType.Hero or LootItemType.Relic or LootItemType.Skin);
        Bar.FillAmount = (float)Math.Min(1, (double)item.Balance / Math.Max(1, item.ItemAmount));
        DetailsText.Text =
            $"{(item.ItemType is LootItemType.Hero or LootItemType.Relic or LootItemType.Scroll or LootItemType.Skin
                ? RECIPE_ITEM_DETAILS
                : RECIPE_ITEM_FIND_MORE)}";
        DetailsButton.Object.Active = !DetailsButton.Disabled;
        ShowPanels();
        ShowOffers();
        _storeWatch?.Stop();
        _storeWatch = StartRoutineFast(ItemOffers.WatchStores([.. OffersOf(item)], ShowOffers));
        CloseButton.Setup(static _ => ModalManager.Instance.PopModal(), null,
            Model.AnalyticsDetails == "" ? AnalyticsDismissPrefix : $"{AnalyticsDismissPrefix}-{Model.AnalyticsDetails}");
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        yield return Wait.Unscaled(AppearDelay);
        yield return base.AnimateControllerAppear(transition);
    }

    private static IEnumerable<StoreInventoryItem> OffersOf(CraftingRecipeItemElement.Item item) => item.ItemType switch
    {
        LootItemType.Catalyst => Data.Catalysts[item.ItemId].WhereToFindCards.Concat(Data.Catalysts[item.ItemId].WhereToFindGachas),
        LootItemType.Relic => Data.Relics[item.ItemId].WhereToFindCards.Concat(Data.Relics[item.ItemId].WhereToFindGachas),
        _ => [],
    };

    private void ShowOffers()
    {
        Offers.Transform.DestroyChildren();
        ItemOffers.AddSmallRows(Offers, ItemOffers.Available(OffersOf(Model.Item)).Take(MostOffers));
    }

    private void ShowPanels()
    {
        foreach (var view in _views) view.Live()?.Object.Destroy();
        _views.Clear();
        foreach (var prefab in Prefabs)
        {
            if (Gate2Helpers.ShouldHide(prefab.Gate2)) continue;
            var view = RefreshAssetLoader.NeedAsset<ObjectTemplate>(prefab.AssetId).Make(Subview).Need<TemplateAssetView>();
            view.Setup(RefreshAssetLoader, prefab.TemplateIds);
            _views.Add(view);
        }
    }
}
