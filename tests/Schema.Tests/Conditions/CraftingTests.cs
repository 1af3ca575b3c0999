using QV.Config;
using QV.Profile;
using Vantorial.Tests;

namespace Vantorial.Schema.Tests;

public sealed class CraftingTests
{
    private readonly SmallGame _game = new();

    private CraftingRecipe Recipe(params (LootItemType Type, string Id, long Amount)[] ingredients) => _game.Data.CraftingRecipes["recipe"] = new()
    {
        CraftingRecipeId = "recipe", PrimaryType = LootItemType.Nothing,
        IngredientTypes = [.. ingredients.Select(entry => entry.Type)], IngredientIds = [.. ingredients.Select(entry => entry.Id)],
        IngredientAmounts = [.. ingredients.Select(entry => entry.Amount)],
    };

    [Theory]
    [InlineData(6, 5, 11, true)]
    [InlineData(6, 0, 6, false)]
    public void Alternative_ingredients_count_together(long dust, long ash, long balance, bool isCraftable)
    {
        var recipe = Recipe((LootItemType.Catalyst, "dust", 10));
        _game.Data.CraftingRecipeAlternatives["recipe"] = [new("recipe", LootItemType.Catalyst, "dust", ["ash"])];
        _game.Me.Catalysts = new() { ["dust"] = dust, ["ash"] = ash };
        var satisfaction = recipe.GetSatisfaction(_game.Data, _game.Me);
        Assert.Equal((balance, isCraftable), (satisfaction.Balances[0], satisfaction.Craftable));
        _game.Me.CompletedCraftingRecipeIds = ["recipe"];
        Assert.False(satisfaction.Craftable);
    }

    [Theory]
    [InlineData(12, 0, "12 2", false)]
    [InlineData(12, 8, "20 10", true)]
    public void Each_item_counts_for_one_ingredient(long dust, long ash, string balances, bool isCraftable)
    {
        var recipe = Recipe((LootItemType.Catalyst, "dust", 10), (LootItemType.Catalyst, "ash", 10));
        _game.Data.CraftingRecipeAlternatives["recipe"] =
            [new("recipe", LootItemType.Catalyst, "dust", ["ash"]), new("recipe", LootItemType.Catalyst, "ash", ["dust"])];
        _game.Me.Catalysts = new() { ["dust"] = dust, ["ash"] = ash };
        var satisfaction = recipe.GetSatisfaction(_game.Data, _game.Me);
        Assert.Equal((balances, isCraftable), (string.Join(' ', satisfaction.Balances), satisfaction.Craftable));
    }

    [Fact]
    public void Each_hero_is_used_once_and_the_strongest_is_the_primary_ingredient()
    {
        _game.AddHeroKind("seer");
        foreach (var (id, level) in new[] { ("strong", 9), ("weak", 1) }) _game.AddHero(id, "seer", level);
        var recipe = Recipe((LootItemType.Hero, "seer", 1), (LootItemType.Hero, "seer", 1), (LootItemType.Hero, "seer", 1));
        (recipe.PrimaryType, recipe.PrimaryIngredientId) = (LootItemType.Hero, "seer");
        _game.Start();

        var satisfaction = recipe.GetSatisfaction(_game.Data, _game.Me);
        Assert.Equal(["strong", "weak", null], satisfaction.ProfileIds);
        Assert.Equal([2, 2, 0], satisfaction.Balances);
        Assert.Equal((0, null, false), (satisfaction.PrimaryIngredientIndex, satisfaction.ForcedIngredientId, satisfaction.Craftable));
        var forced = recipe.GetSatisfaction(_game.Data, _game.Me, "weak");
        Assert.Equal(["weak", "strong", null], forced.ProfileIds);
        Assert.Equal("weak", forced.ForcedIngredientId);
    }

    [Fact]
    public void A_history_reward_requires_past_ownership_and_consumes_no_heroes()
    {
        var recipe = Recipe((LootItemType.Hero, "seer", 1));
        recipe.CraftingRecipeType = CraftingRecipeType.AwardFromHistory;
        _game.Me.HeroHistories = new() { ["seer"] = HeroHistory.Owned };
        Assert.True(recipe.GetSatisfaction(_game.Data, _game.Me).Craftable);
        Assert.False(Recipe((LootItemType.Crate, "crate", 0)).GetSatisfaction(_game.Data, _game.Me).Craftable);
    }

    /// <summary>Two gifts: the first is available immediately, the second 3 seconds after the time sent by the server.</summary>
    [Theory]
    [InlineData(0, 3600, "visible active claimable")]
    [InlineData(1, -2.9, "visible active")]
    [InlineData(1, -3, "visible active claimable")]
    [InlineData(2, 60, "visible finished recap")]
    [InlineData(2, -60, "finished")]
    public void Gifts_of_a_campaign_become_available_on_time(int claimed, double next, string expected)
    {
        var campaign = _game.Data.InboxCampaigns["week"] = new() { InboxCampaignId = "week", TotalClaims = 2 };
        var begun = DateTimeUTC.Epoc;
        _game.Time = _game.Time.AddSeconds(-next);
        _game.Me.InboxCampaignClaims = new()
        {
            ["week"] = new("week", claimed, begun, begun) { NextClaimTime = DateTimeUTC.FromDateTime(_game.Time.AddSeconds(next)) }
        };
        var (data, player) = (_game.Data, _game.Me);
        IEnumerable<string> states =
        [
            .. campaign.IsVisible(data, player) ? ["visible"] : Array.Empty<string>(), .. campaign.IsActive(data, player) ? ["active"] : Array.Empty<string>(),
            .. campaign.CanClaim(data, player) ? ["claimable"] : Array.Empty<string>(),
            .. campaign.IsFinished(player) ? ["finished"] : Array.Empty<string>(), .. campaign.IsInRecap(data, player) ? ["recap"] : Array.Empty<string>(),
        ];
        Assert.Equal(expected, string.Join(' ', states));
        player.InboxCampaignClaims.Clear();
        Assert.False(campaign.IsActive(data, player));
    }

    [Fact]
    public void Only_uncompleted_recipes_count_as_news_while_the_inbox_shows_them()
    {
        Recipe((LootItemType.Catalyst, "dust", 10));
        var settings = new MessageCenterSettings { Enabled = true, NewsRecipes = ["recipe"] };
        Assert.Equal(1, settings.CountNews(_game.Data, _game.Me));
        settings.Enabled = false;
        Assert.Equal(0, settings.CountNews(_game.Data, _game.Me));
        (settings.Enabled, _game.Me.CompletedCraftingRecipeIds) = (true, ["recipe"]);
        Assert.Equal(0, settings.CountNews(_game.Data, _game.Me));
    }
}
