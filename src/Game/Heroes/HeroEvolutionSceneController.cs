using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the recipes for the next forms of a hero. Their buttons craft them.</summary>
public sealed class HeroEvolutionSceneController : SceneController<HeroEvolutionSceneModel>, IStaticLocalizer
{
    internal static readonly LocalizedString
        HERO_EVOLUTION_EVOLVE_HEADER = LocalizedString.Create("HERO_EVOLUTION_EVOLVE_HEADER", "EVOLVE HERO"),
        HERO_EVOLUTION_EVOLVE_BODY = LocalizedString.Create("HERO_EVOLUTION_EVOLVE_BODY", "Your hero will grow into a powerful, new form");

    /// <summary>The place of the hero among the ingredients of each recipe, counted from 1.</summary>
    private const int HeroIngredient = 3;

    private readonly Dictionary<string, SceneObject> _evoRecipeViews = [];

    /// <summary>Contains the celebrations, until one is shown.</summary>
    private AssetLoader? _revealFxAssetLoader;

    /// <summary>The hero before its evolution. Null until the screen is set up.</summary>
    private Profile.Hero? _previousProfileHero;

    [Set] public required HeroCard Card { get; init; }
    [Set] public required Label HeroName { get; init; }

    /// <summary>Takes the view of each recipe.</summary>
    [Set] public required SceneObject EvoRecipeSection { get; init; }

    private static Data Data => ConfigManager.Data;
    private static Profile.Player Player => ProfileManager.Player;

    private Profile.Hero Hero => Player.Heroes![Model.ProfileHeroId];

    public override SceneModel DebugSceneModel() =>
        new HeroEvolutionSceneModel(Player.Heroes!.Values.First(static hero => Data.HeroEvolutionRecipes.ContainsKey(hero.ConfigHeroId)).HeroId,
            new(new(320, 900), new(114, 148)));

    public override IEnumerator SetupAssetDependencies()
    {
        _revealFxAssetLoader?.ReleaseAll();
        _revealFxAssetLoader = new("CardCelebrationAsset");
        foreach (var recipe in RecipesOf(Hero))
        {
            Load(AssetLoader, recipe.CraftAssetId, recipe.CraftTemplatePrefetch);
            if (recipe.RevealFxAssetId != "") Load(_revealFxAssetLoader, recipe.RevealFxAssetId, recipe.RevealFxTemplatePrefetch);
        }
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), Model.Title, $"{HERO_EVOLUTION_EVOLVE_BODY}");
        yield return _revealFxAssetLoader!.WaitForLoad();
        Card.Setup(Hero, this, showScrim: false, showSkin: true);
        HeroName.Text = Hero.Display.ToUpper()!;
        SetupCraftSection();
        _previousProfileHero = Hero.Clone();
        StartRoutine(SetupTutorial());
    }

    /// <param name="param">The recipe, if something was crafted.</param>
    public override void OnRefresh(object? param)
    {
        if (_previousProfileHero is null) return;
        if (Hero.ConfigHeroId == _previousProfileHero.ConfigHeroId)
        {
            SetupCraftSection();
            return;
        }
        if (param is not CraftingRecipe { CraftingRecipeId: { } id } || !_evoRecipeViews.TryGetValue(id, out var view)) return;
        var recipe = RecipesOf(_previousProfileHero).First(recipe => recipe.CraftingRecipeId == id);
        var craft = view.Need<CraftingRecipeView>();
        var card = craft.FindCraftingRecipeItemElement<CraftingRecipeItemCard>(CraftingRecipeItemElement.Type.Ingredient, HeroIngredient);
        if (card.IsAlive() && recipe.RevealFxAssetId != "") SetupCardCelebration(card.Rect, recipe, craft);
        // The page below shows the new form then.
        else SceneManager.Instance.PopScene();
    }

    /// <summary>The celebration continues above the hero's page.</summary>
    public override IEnumerator ModalDidAppear(IModalController modal)
    {
        if (modal is CardCelebrationModalController) SceneManager.Instance.PopScene();
        yield break;
    }

    protected override void OnDestroyed()
    {
        _revealFxAssetLoader?.ReleaseAll();
        base.OnDestroyed();
    }

    private static IEnumerable<HeroEvolutionRecipe> RecipesOf(Profile.Hero hero) =>
        (Data.HeroEvolutionRecipes.GetValueOrDefault(hero.ConfigHeroId) ?? [])
            .Where(static recipe => recipe.CraftingRecipeId is { } id && Data.CraftingRecipes.ContainsKey(id)).OrderBy(static recipe => recipe.DisplayOrder);

    private static void Load(AssetLoader loader, string assetId, List<TemplatePrefetch>? prefetch)
    {
        loader.AddSync<ObjectTemplate>(Data.Assets[assetId]);
        TemplateUtilities.PrefetchAssets(loader, prefetch);
    }

    private void SetupCraftSection()
    {
        EvoRecipeSection.Transform.DestroyChildren();
        _evoRecipeViews.Clear();
        foreach (var recipe in RecipesOf(Hero))
        {
            var view = AssetLoader.GetIdSync<ObjectTemplate>(recipe.CraftAssetId)!.Make(EvoRecipeSection);
            ShowSkin(view, Hero.HasSkin ? Hero.Skin! : ProfileConstants.NoSkin);
            view.Need<TemplateAssetView>().Setup(AssetLoader, recipe.CraftTemplateIds, this);
            foreach (var craft in view.GetAllBelow<CraftingRecipeView>()) craft.ReSetup(Model.ProfileHeroId);
            _evoRecipeViews[recipe.CraftingRecipeId!] = view;
        }
    }

    /// <summary>The new form keeps the skin.</summary>
    private static void ShowSkin(SceneObject recipe, string skinId)
    {
        foreach (var card in recipe.GetAllBelow<CraftingRecipeItemCard>(inactiveToo: true)) (card.ShowSkin, card.InheritedSkinId) = (true, skinId);
        foreach (var button in recipe.GetAllBelow<CraftingRecipeItemButton>(inactiveToo: true)) (button.ShowSkin, button.InheritedSkinId) = (true, skinId);
    }

    /// <summary>Returns the ingredients besides heroes, as cards.</summary>
    private static IEnumerable<string> PriceOf(CraftingRecipe recipe) =>
        recipe.IngredientIds.Select((id, i) => (Type: recipe.IngredientTypes[i], Id: id, Amount: recipe.IngredientAmounts[i]))
            .Where(static item => item.Type != LootItemType.Hero).Select(static item => CardUtil.KeyForLoot(item.Type, item.Id, item.Amount));

    /// <param name="source">The hero's card in the recipe.</param>
    /// <param name="view">The recipe on this screen. The price flies from here.</param>
    private void SetupCardCelebration(LayoutRect source, HeroEvolutionRecipe recipe, CraftingRecipeView view)
    {
        var show = new CardCelebrationModalModel
        {
            RevealFxAssetLoader = _revealFxAssetLoader!, Animation = _revealFxAssetLoader!.GetIdSync<ObjectTemplate>(recipe.RevealFxAssetId)!,
            TemplateIds = recipe.RevealFxTemplateIds, InputPlace = CardPlace.Of(source), OutputPlace = Model.CardPlace, AutoAnimateOnAppear = true,
            SkinId = Hero.Skin,
        };
        _revealFxAssetLoader = null;
        show.InputCards.Add(CardCelebrationModalModel.CardOf(_previousProfileHero!, isLarge: false));
        show.InputCards.AddRange(PriceOf(Data.CraftingRecipes[recipe.CraftingRecipeId!]));
        show.CardPositionSizes.AddRange(view.GetCraftingRecipeItemViews(CraftingRecipeItemElement.Type.Ingredient, 1)
            .Select(static item => CardPlace.Of(item.Rect)));
        show.OutputCards.Add(CardCelebrationModalModel.CardOf(Hero));
        ModalManager.Instance.PushModal(show);
    }
}
