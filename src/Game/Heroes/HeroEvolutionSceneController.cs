using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Gives a hero a new form.</summary>
public sealed class HeroEvolutionSceneController : SceneController<HeroEvolutionSceneModel>, IStaticLocalizer
{
    internal static readonly LocalizedString
        HERO_EVOLUTION_EVOLVE_HEADER = LocalizedString.Create("HERO_EVOLUTION_EVOLVE_HEADER", "EVOLVE HERO"),
        HERO_EVOLUTION_EVOLVE_BODY = LocalizedString.Create("HERO_EVOLUTION_EVOLVE_BODY", "Your hero will grow into a powerful, new form");

    [Set] public required HeroCard Card { get; init; }
    [Set] public required Label HeroName { get; init; }
    [Set] public required ScrollView ScrollRect { get; init; }

    /// <summary>Takes a row for each recipe.</summary>
    [Set] public required SceneObject EvoRecipeSection { get; init; }

    private static Data Data => ConfigManager.Data;
    private static Profile.Player Player => ProfileManager.Player!;

    private Profile.Hero Hero => Player.Heroes![Model!.ProfileHeroId];

    private IEnumerable<HeroEvolutionRecipe> Recipes =>
        (Data.HeroEvolutionRecipes.GetValueOrDefault(Hero.ConfigHeroId) ?? []).Where(static recipe => recipe.CraftingRecipeId is { } id && Data.CraftingRecipes.ContainsKey(id)).OrderBy(static recipe => recipe.DisplayOrder);

    public override SceneModel DebugSceneModel() =>
        new HeroEvolutionSceneModel(Player.Heroes!.Values.First(static hero => Data.HeroEvolutionRecipes.ContainsKey(hero.ConfigHeroId)).HeroId, new(new(320, 900), new(114, 148)));

    public override IEnumerator SetupAssetDependencies()
    {
        foreach (var recipe in Recipes) Load(AssetLoader, recipe.CraftAssetId, recipe.CraftTemplatePrefetch);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), Model!.Title, $"{HERO_EVOLUTION_EVOLVE_BODY}");
        Card.Setup(Hero, this, showScrim: false, showSkin: true);
        HeroName.Text = Hero.ConfigHero.Display.ToUpper()!;
        foreach (var recipe in Recipes)
        {
            var row = EvoRecipeSection.Make("heroes/evolution").Need<EvolutionRow>();
            var view = AssetLoader.GetIdSync<ObjectTemplate>(recipe.CraftAssetId)!.Make(row.Recipe);
            view.Need<TemplateAssetView>().Setup(AssetLoader, recipe.CraftTemplateIds, this);
            row.Setup(Data.CraftingRecipes[recipe.CraftingRecipeId!], Model.ProfileHeroId, () => StartRoutine(Evolve(recipe)));
        }
        ScrollRect.VerticalNormalizedPosition = Model.VerticalNormalizedPosition;
        StartRoutine(SetupTutorial());
        yield break;
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        Model!.VerticalNormalizedPosition = ScrollRect.VerticalNormalizedPosition;
        yield break;
    }

    /// <summary>The show plays on above the page of the hero.</summary>
    public override IEnumerator ModalDidAppear(IModalController modal)
    {
        if (modal is CardCelebrationModalController) SceneManager.Instance.PopScene();
        yield break;
    }

    private static void Load(AssetLoader loader, string assetId, List<TemplatePrefetch>? prefetch)
    {
        loader.AddSync<ObjectTemplate>(Data.Assets[assetId]);
        TemplateUtilities.PrefetchAssets(loader, prefetch);
    }

    /// <summary>Returns the ingredients besides heroes, as cards.</summary>
    private static IEnumerable<string> PriceOf(CraftingRecipe recipe) =>
        recipe.IngredientIds.Select((id, i) => (Type: recipe.IngredientTypes[i], Id: id, Amount: recipe.IngredientAmounts[i]))
            .Where(static item => item.Type != LootItemType.Hero).Select(static item => CardUtil.KeyForLoot(item.Type, item.Id, item.Amount));

    private IEnumerator Evolve(HeroEvolutionRecipe recipe)
    {
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        var former = CardCelebrationModalModel.CardOf(Hero);
        var craft = ThriftServer.Instance.Send(new ForgeCraftRequest(recipe.CraftingRecipeId!) { ForcedIngredientId = Model!.ProfileHeroId });
        var loader = new AssetLoader("CardCelebrationAsset");
        Load(loader, recipe.RevealFxAssetId, recipe.RevealFxTemplatePrefetch);
        yield return loader.WaitForLoad();
        yield return craft;
        var show = new CardCelebrationModalModel
        {
            RevealFxAssetLoader = loader, Animation = loader.GetIdSync<ObjectTemplate>(recipe.RevealFxAssetId)!, TemplateIds = recipe.RevealFxTemplateIds,
            InputPlace = CardPlace.Of(Card.Rect), OutputPlace = Model.CardPlace, AutoAnimateOnAppear = true,
        };
        show.InputCards.AddRange([former, .. PriceOf(Data.CraftingRecipes[recipe.CraftingRecipeId!])]);
        show.OutputCards.Add(CardCelebrationModalModel.CardOf(Hero));
        ModalManager.Instance.PushModal(show);
    }
}
