using QV.Config;

namespace QV.Content;

/// <summary>Finds heroes without a presentation for their arrival, evolution or return, and awakenings without a price.</summary>
internal static class HeroCheck
{
    public static IEnumerable<string> Check(Data data)
    {
        if (data.HeroSettings.HeroAwakenAnimationAssetId == "") yield return "HeroSettings.HeroAwakenAnimationAssetId: nothing shows how a hero awakens";
        if (data.HeroSettings.HeroBuybackAnimationAssetId == "") yield return "HeroSettings.HeroBuybackAnimationAssetId: nothing shows how a hero returns";
        foreach (var (id, hero) in data.Heroes)
        {
            if (hero.AwakeningMaxLevel > hero.AwakeningCurves.Count)
                yield return $"Heroes[{id}].AwakeningMaxLevel: AwakeningCurves[{hero.AwakeningCurveId}] has only {hero.AwakeningCurves.Count} awakenings";
            if (hero.HideInUi) continue;
            if (hero.GachaRevealFXAssetId == "") yield return $"Heroes[{id}].GachaRevealFXAssetId: nothing shows how this hero comes on stage";
            var recipes = data.HeroEvolutionRecipes.GetValueOrDefault(id) ?? [];
            if (recipes.Count == 0 && hero.RarityId < hero.MaxRarityId)
                yield return $"HeroEvolutionRecipes[{id}]: the card has room for {hero.MaxRarityId} stars, and nothing leads to the next one";
            foreach (var (place, recipe) in recipes.Index())
            {
                var at = $"HeroEvolutionRecipes[{id}][{place}]";
                if (recipe.SourceHeroId != id) yield return $"{at}.SourceHeroId: it is {recipe.SourceHeroId}, not the hero in whose list it stands";
                if (recipe.CraftAssetId == "") yield return $"{at}.CraftAssetId: the recipe has no card";
                if (recipe.RevealFxAssetId == "") yield return $"{at}.RevealFxAssetId: nothing shows the new form";
                if (string.IsNullOrEmpty(recipe.CraftingRecipeId)) yield return $"{at}.CraftingRecipeId: nobody knows what it takes";
            }
        }
    }
}
