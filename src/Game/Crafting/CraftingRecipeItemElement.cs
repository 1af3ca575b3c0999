using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows one aspect of an ingredient, or of an item that is highlighted beside the ingredients.</summary>
public abstract class CraftingRecipeItemElement : Component
{
    public enum Type { Ingredient, Highlighted }

    protected static Data Data => ConfigManager.Data;

    /// <inheritdoc cref="CraftingRecipeElement.Setup"/>
    public abstract void Setup(AssetLoader? loader, Item item, ITemplateSource view, Component source);

    internal static void SetupAll(SceneObject container, AssetLoader? loader, Item item, ITemplateSource view, Component source)
    {
        foreach (var element in container.GetAllBelow<CraftingRecipeItemElement>(inactiveToo: true))
        {
            if (!element.IsAlive()) continue;
            try { element.Setup(loader, item, view, source); }
            catch (Exception error) { TemplateUtilities.Complain(view, element, error); }
        }
    }

    /// <param name="Index">Counted from 0.</param>
    /// <param name="ItemAmount">For heroes and relics the level, counted from 1.</param>
    /// <param name="ItemSecondaryAmount">The awakening of a hero.</param>
    /// <param name="Balance">The player's amount of an ingredient.</param>
    /// <param name="SatisfiedProfileId">The player's own hero or relic that is used as the ingredient.</param>
    public sealed record Item(
        CraftingRecipe CraftingRecipe, CraftingRecipe.Satisfaction Satisfaction, Type Type, int Index, LootItemType ItemType, string ItemId, long ItemAmount,
        int ItemSecondaryAmount = 0, long Balance = 0, bool Satisfied = true, string? SatisfiedProfileId = null)
    {
        public bool IsLast => Index + 1 == (Type == Type.Ingredient ? CraftingRecipe.IngredientIds : CraftingRecipe.HighlightedIds).Count;

        /// <summary>Whether the configuration has the item. An open page may keep a recipe that a new release lacks.</summary>
        public bool IsKnown => LootUtils.HasCard(new Profile.Reward(ItemId, ItemType, ItemAmount));

        /// <summary>The missing amount.</summary>
        public long Missing => Math.Max(0, ItemAmount - Balance);

        /// <returns>Null if the recipe has fewer items.</returns>
        public static Item? Of(CraftingRecipe recipe, CraftingRecipe.Satisfaction has, Type type, int index)
        {
            if (type == Type.Ingredient)
                return index < 0 || index >= recipe.IngredientIds.Count ? null
                    : new(recipe, has, type, index, recipe.IngredientTypes[index], recipe.IngredientIds[index], recipe.IngredientAmounts[index], 0,
                        has.Balances[index], has.Ingredients[index], has.ProfileIds[index]);

            if (index < 0 || index >= recipe.HighlightedIds.Count) return null;
            var item = new Item(recipe, has, type, index, recipe.HighlightedTypes[index], recipe.HighlightedIds[index], recipe.HighlightedAmounts[index]);
            // The result keeps the level of the transformed item. What else the recipe yields has amounts of its own.
            if (item.ItemId != recipe.PrimaryResultId || has.PrimaryIngredientIndex < 0) return item;
            var (id, player) = (has.ProfileIds[has.PrimaryIngredientIndex]!, ProfileManager.Player);
            return recipe.PrimaryType switch
            {
                LootItemType.Hero when player.Heroes?.GetValueOrDefault(id) is { } hero =>
                    item with { ItemAmount = hero.Level + 1, ItemSecondaryAmount = recipe.PrimaryRetainsAwakening ? hero.AwakeningLevel : 0 },
                LootItemType.Relic when player.Relics?.GetValueOrDefault(id) is { } relic => item with { ItemAmount = relic.Level + 1 },
                _ => item,
            };
        }

        /// <summary>Returns the player's own hero if it is the ingredient, or else a sample that matches the recipe.</summary>
        /// <param name="skinId">Worn by a hero that the player doesn't have yet.</param>
        public Profile.Hero GetHero(string skinId) => ProfileManager.Player.Heroes?.GetValueOrDefault(SatisfiedProfileId ?? "")
            ?? Profile.Hero.TempHero(ConfigManager.Data, ItemId, 0, (int)Math.Max(0, ItemAmount - 1), ItemSecondaryAmount, skinId);

        public Profile.Relic GetRelic() => ProfileManager.Player.Relics?.GetValueOrDefault(SatisfiedProfileId ?? "")
            ?? Profile.Relic.TempRelic(ConfigManager.Data, ItemId, 0, (int)Math.Max(0, ItemAmount - 1));
    }
}
