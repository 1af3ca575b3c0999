using QV.Profile;

namespace QV.Config;

/// <summary>A crafting recipe. The server does the crafting; this class only checks whether it is possible.</summary>
public partial class CraftingRecipe : IConfigSetupKey
{
    public void Setup(Data data, string key) => CraftingRecipeId = key;

    /// <summary>Returns which ingredients the player has. The result is cached and must not be changed.</summary>
    /// <param name="forcedIngredientId">The profile id of a hero or relic that the player has selected as the ingredient.</param>
    public Satisfaction GetSatisfaction(Data data, Player player, string? forcedIngredientId = null)
    {
        var cache = string.IsNullOrEmpty(forcedIngredientId) && player == data.Context.Player ? data.Context.CraftingCache : null;
        if (cache?.GetSatisfactionForRecipe(CraftingRecipeId!) is { } cached) return cached;
        var satisfaction = new Satisfaction(this, new(player, data));
        Check(satisfaction, data, player, forcedIngredientId);
        cache?.SetSatisfactionForRecipe(CraftingRecipeId!, satisfaction);
        return satisfaction;
    }

    private void Check(Satisfaction satisfaction, Data data, Player player, string? forcedIngredientId)
    {
        var alternatives = data.CraftingRecipeAlternatives.GetValueOrDefault(CraftingRecipeId!) ?? [];
        List<string> AlternativesOf(string id) => alternatives.Find(alternative => alternative.IngredientId == id)?.AlternativeIds ?? [];
        // The usable ids, with the ingredient that each of them counts as.
        var meanings = new Dictionary<string, string>();
        foreach (var id in IngredientIds)
        {
            meanings[id] = id;
            foreach (var other in AlternativesOf(id)) meanings[other] = id;
        }

        var stock = new Stock(player, data);
        Copies? heroes = null, relics = null;
        var seeksPrimary = true;
        for (var i = 0; i < IngredientIds.Count; i++)
        {
            var (type, id) = (IngredientTypes[i], IngredientIds[i]);
            if (type == LootItemType.Hero && CraftingRecipeType == CraftingRecipeType.AwardFromHistory)
            {
                var wasOwned = AlternativesOf(id).Prepend(id).Any(hero => player.HeroHistories?.GetValueOrDefault(hero) == HeroHistory.Owned);
                satisfaction.Set(i, wasOwned, wasOwned ? 1 : 0);
            }
            else if (type is LootItemType.Hero or LootItemType.Relic)
            {
                var copies = type == LootItemType.Hero
                    ? heroes ??= new(player.HeroesIter.Select(hero => new Copy(hero.ConfigHeroId, hero.HeroId, hero.Power)), meanings)
                    : relics ??= new(player.AllRelicsIter.Select(relic => new Copy(relic.ConfigRelicId, relic.RelicId, relic.DisplayPower)), meanings);
                var isPrimary = seeksPrimary && type == PrimaryType && id == PrimaryIngredientId;
                if (copies.Take(id, isPrimary, forcedIngredientId) is not { } copy) continue;
                satisfaction.Set(i, true, copies.CountOf(id), copy.ProfileId);
                if (!isPrimary) continue;
                seeksPrimary = false;
                satisfaction.PrimaryIngredientIndex = i;
                if (copy.ProfileId == forcedIngredientId) satisfaction.ForcedIngredientId = forcedIngredientId;
            }
            else if (type is LootItemType.Currency or LootItemType.Catalyst or LootItemType.Gift or LootItemType.Scroll or LootItemType.Skin)
            {
                string[] ids = [.. AlternativesOf(id).Prepend(id).Distinct()];
                var balance = type == LootItemType.Skin ? Math.Min(1, stock.CountOf(type, ids)) : stock.CountOf(type, ids);
                satisfaction.Set(i, balance >= IngredientAmounts[i], balance);
                // Skins are never consumed.
                if (type != LootItemType.Skin) stock.Take(type, ids, IngredientAmounts[i]);
            }
        }
    }

    /// <summary>The stackable items that are left for the following ingredients. Each item counts once.</summary>
    private sealed class Stock(Player player, Data data)
    {
        private readonly Dictionary<(LootItemType Type, string Id), long> _taken = [];

        public long CountOf(LootItemType type, string[] ids) => ids.Sum(id => Left(type, id));

        public void Take(LootItemType type, string[] ids, long amount)
        {
            foreach (var id in ids)
            {
                var taken = Math.Min(amount, Left(type, id));
                _taken[(type, id)] = _taken.GetValueOrDefault((type, id)) + taken;
                amount -= taken;
            }
        }

        private long Left(LootItemType type, string id) => type switch
        {
            LootItemType.Currency => player.GetCurrency(id, data)?.Amount ?? 0,
            LootItemType.Catalyst => player.Catalysts?.GetValueOrDefault(id) ?? 0,
            LootItemType.Gift => player.Gifts?.GetValueOrDefault(id) ?? 0,
            LootItemType.Scroll => player.Scrolls?.GetValueOrDefault(id) ?? 0,
            _ => player.Skins?.ContainsKey(id) ?? false ? 1 : 0,
        } - _taken.GetValueOrDefault((type, id));
    }

    private sealed record Copy(string Kind, string ProfileId, double Power);

    /// <summary>The heroes or relics that can be consumed, sorted by power, the weakest first.</summary>
    private sealed class Copies
    {
        private readonly Dictionary<string, List<Copy>> _left;
        private readonly Dictionary<string, int> _counts;

        public Copies(IEnumerable<Copy> owned, Dictionary<string, string> meanings)
        {
            _left = owned.Where(copy => meanings.ContainsKey(copy.Kind)).OrderBy(copy => copy.Power).ThenBy(copy => copy.ProfileId, StringComparer.Ordinal)
                .GroupBy(copy => meanings[copy.Kind]).ToDictionary(group => group.Key, group => group.ToList());
            _counts = _left.ToDictionary(entry => entry.Key, entry => entry.Value.Count);
        }

        public int CountOf(string id) => _counts[id];

        /// <summary>Takes the selected or the strongest copy for the primary ingredient, and the weakest one for all others.</summary>
        public Copy? Take(string id, bool isPrimary, string? forcedId)
        {
            if (_left.GetValueOrDefault(id) is not { Count: > 0 } copies) return null;
            var copy = isPrimary ? copies.Find(copy => copy.ProfileId == forcedId) ?? copies[^1] : copies[0];
            copies.Remove(copy);
            return copy;
        }
    }

    public sealed class Satisfaction
    {
        private readonly CraftingRecipe _recipe;
        private readonly GateContext _context;
        private readonly bool[] _ingredients;
        private readonly long[] _balances;
        private readonly string?[] _profileIds;

        internal Satisfaction(CraftingRecipe recipe, GateContext context)
        {
            (_recipe, _context) = (recipe, context);
            var count = recipe.IngredientIds.Count;
            (_ingredients, _balances, _profileIds) = (new bool[count], new long[count], new string?[count]);
        }

        // Evaluated on each read, since conditions depend on the time.
        public bool Available => _context.Allows(_recipe.Gate2);
        public bool AvailableAndUnlocked => (_context with { ForUnlock = true }).Allows(_recipe.Gate2);

        public bool Craftable => !Crafted && Array.TrueForAll(_ingredients, static isThere => isThere) && Available;
        public bool Crafted => _context.Player.CompletedCraftingRecipeIds?.Contains(_recipe.CraftingRecipeId!) ?? false;

        /// <summary>For each ingredient: whether there is enough, the amount, and the id of the hero or relic to consume.</summary>
        public IReadOnlyList<bool> Ingredients => _ingredients;
        public IReadOnlyList<long> Balances => _balances;
        public IReadOnlyList<string?> ProfileIds => _profileIds;

        /// <summary>-1 if the recipe has no primary hero or relic, or if the player owns none.</summary>
        public int PrimaryIngredientIndex { get; internal set; } = -1;

        /// <summary>The selected hero or relic, if it can be used.</summary>
        public string? ForcedIngredientId { get; internal set; }

        internal void Set(int index, bool isThere, long balance, string? profileId = null) =>
            (_ingredients[index], _balances[index], _profileIds[index]) = (isThere, balance, profileId);
    }
}
