using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Crafts a recipe. The hero or relic that it upgrades keeps its profile id and its slots in teams.</summary>
public sealed class Craft : Handler<ForgeCraftRequest, ForgeCraftResponse>
{
    public override ForgeCraftResponse Handle(ForgeCraftRequest request, Player player) =>
        new(TryCraft(Find(request.CraftingRecipeId, player), player, request.ForcedIngredientId)
            ?? throw new Refusal("the player lacks something for this recipe"));

    internal static CraftingRecipe Find(string id, Player player) =>
        player.Game.Config.CraftingRecipes.GetValueOrDefault(id) ?? throw new Refusal($"there is no recipe \"{id}\"");

    /// <returns>Null if the player can't craft the recipe now. Nothing has changed then.</returns>
    internal static List<Reward>? TryCraft(CraftingRecipe recipe, Player player, string? forcedIngredientId = null)
    {
        var satisfaction = recipe.GetSatisfaction(player.Game.Config, player.Profile, forcedIngredientId);
        if (!satisfaction.Craftable || !satisfaction.AvailableAndUnlocked
            || (!string.IsNullOrEmpty(forcedIngredientId) && satisfaction.ForcedIngredientId != forcedIngredientId))
            return null;

        var primary = recipe.PrimaryResultId is { Length: > 0 } && satisfaction.PrimaryIngredientIndex >= 0
            ? satisfaction.ProfileIds[satisfaction.PrimaryIngredientIndex]
            : null;
        if (recipe.CraftingRecipeType is CraftingRecipeType.ConsumeOnce or CraftingRecipeType.ConsumeMany) Consume(recipe, satisfaction, player, primary);
        if (recipe.CraftingRecipeType != CraftingRecipeType.ConsumeMany) (player.Profile.CompletedCraftingRecipeIds ??= []).Add(recipe.CraftingRecipeId!);

        List<Reward> rewards = primary is null ? [] : [Transform(recipe, primary, player)];
        for (var i = 0; i < recipe.HighlightedIds.Count; i++)
            if (primary is null || recipe.HighlightedIds[i] != recipe.PrimaryResultId)
                rewards.AddRange(player.Grant([Reward.FromConfig(recipe.HighlightedTypes[i], recipe.HighlightedIds[i], recipe.HighlightedAmounts[i])]));
        player.Count(QuestType.Forge, recipe.CraftingRecipeId!);
        return rewards;
    }

    private static void Consume(CraftingRecipe recipe, CraftingRecipe.Satisfaction satisfaction, Player player, string? primary)
    {
        var alternatives = player.Game.Config.CraftingRecipeAlternatives.GetValueOrDefault(recipe.CraftingRecipeId!) ?? [];
        for (var i = 0; i < recipe.IngredientIds.Count; i++)
        {
            var (type, id, left) = (recipe.IngredientTypes[i], recipe.IngredientIds[i], recipe.IngredientAmounts[i]);
            if (satisfaction.ProfileIds[i] is { } owned)
            {
                if (owned == primary) continue;
                if (type == LootItemType.Hero) player.RemoveHero(owned);
                else player.RemoveRelic(owned);
            }
            else if (type != LootItemType.Skin)
            {
                foreach (var each in alternatives.Find(other => other.IngredientId == id)?.AlternativeIds.Prepend(id) ?? [id])
                {
                    var amount = Math.Min(left, player.AmountOf(type, each));
                    if (amount > 0 && player.TryPay(type, each, amount)) left -= amount;
                }
            }
        }
    }

    private static Reward Transform(CraftingRecipe recipe, string profileId, Player player)
    {
        var (config, result) = (player.Game.Config, recipe.PrimaryResultId!);
        if (recipe.PrimaryType == LootItemType.Relic)
        {
            var relic = player.Relics[profileId];
            relic.ConfigRelicId = result;
            relic.Setup(config, player.Profile);
            return new(result, LootItemType.Relic, relic.Level) { ProfileId = profileId };
        }
        var hero = player.Heroes[profileId];
        hero.ConfigHeroId = result;
        hero.Setup(config, player.Profile);
        hero.Level = Math.Min(hero.Level, hero.ConfigHero.LevelMax);
        if (recipe.PrimaryRetainsAwakening != true) hero.AwakeningLevel = 0;
        if (hero.HasSkin && config.Skins.GetValueOrDefault(hero.Skin!)?.HeroIds.Contains(result) != true) hero.Skin = ProfileConstants.NoSkin;
        (player.Profile.HeroHistories ??= [])[result] = HeroHistory.Owned;
        player.Count(QuestType.HeroEvolve, result);
        return new(result, LootItemType.Hero, hero.Level) { Amount2 = hero.AwakeningLevel, ProfileId = profileId };
    }
}
