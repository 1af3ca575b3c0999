using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Tests;

public sealed class CraftTests
{
    private static Player Me => ProfileManager.Player;

    private static long Of(string catalyst) => Me.Catalysts!.GetValueOrDefault(catalyst);

    [Fact]
    public void A_craft_takes_the_ingredients_once_even_if_the_answer_is_lost()
    {
        using var game = Stocked(silk: 5, glue: 3);
        game.Server.Faults.Inject(Server.FaultKind.TruncateResponse, "forge/craft");
        var craft = game.Queue(new ForgeCraftRequest("make_thread_gold"));
        game.UntilAfterRetries(() => craft.Done, "the craft");
        Assert.Equal(("thread_gold", 1L), (craft.Payload!.Rewards.Single().Id, craft.Payload.Rewards.Single().Amount));
        Assert.Equal((0, 1, 1), (Of("thread_silk"), Of("glue_pot"), Of("thread_gold")));
        Assert.NotNull(game.Refusal(new ForgeCraftRequest("make_thread_gold")));
        Assert.Equal((1, 1), (Of("glue_pot"), Of("thread_gold")));
    }

    [Fact]
    public void A_craft_can_cost_a_currency_that_all_players_share()
    {
        using var game = TestGame.Start();
        game.Server.Change(static state =>
        {
            state.Config.Currencies["snow"] = new() { CurrencyId = "snow", IsGlobal = true, StartingValue = 5, MaxValue = 100 };
            var recipe = state.Config.CraftingRecipes["make_thread_gold"];
            (recipe.IngredientTypes, recipe.IngredientIds, recipe.IngredientAmounts) = ([LootItemType.Currency], ["snow"], [5]);
        });
        game.Send(new ForgeCraftRequest("make_thread_gold"));
        Assert.Equal((0, 1), (Me.GlobalCurrencies!["snow"].Amount, Of("thread_gold")));
    }

    [Theory]
    [InlineData("no_recipe")]
    [InlineData("unheard_of")]
    [InlineData("")]
    public void A_recipe_that_nobody_can_craft_is_refused(string id)
    {
        using var game = Stocked(silk: 5, glue: 5);
        Assert.NotNull(game.Refusal(new ForgeCraftRequest(id)));
        Assert.Equal(5, Of("glue_pot"));
    }

    /// <summary>Both recipes can be crafted on their own, but there is glue for one of them.</summary>
    [Fact]
    public void Of_several_recipes_those_are_left_out_whose_ingredients_are_used_up()
    {
        using var game = Stocked(silk: 10, glue: 2);
        game.Change(player => player.Grant(new Reward("glass_clear", LootItemType.Catalyst, 5)));
        var rewards = game.Send(new ForgeCraftAllRequest(["make_thread_gold", "make_glass_opal", "make_thread_gold"])).Rewards;
        Assert.Equal(["thread_gold"], rewards.Select(reward => reward.Id));
        Assert.Equal((5, 0, 5), (Of("thread_silk"), Of("glue_pot"), Of("glass_clear")));
    }

    [Fact]
    public void A_rebuilt_relic_is_the_chosen_one_and_keeps_its_level_and_its_slot()
    {
        using var game = TestGame.Start();
        game.Change(player =>
        {
            player.Grant([new("star_lantern", LootItemType.Relic, 7), new("star_lantern", LootItemType.Relic, 20), new("thread_gold", LootItemType.Catalyst, 9),
                new("gold", LootItemType.Currency, 9_000)]);
            player.Profile.TeamGroups![0].Teams[0].RelicIds[0] = player.Relics.Values.First(relic => relic.Level == 7).RelicId;
        });
        var chosen = Me.Relics!.Values.First(relic => relic.Level == 7).RelicId;
        Assert.NotNull(game.Refusal(new ForgeCraftRequest("rebuild_star_lantern") { ForcedIngredientId = "somebody_elses" }));
        game.Send(new ForgeCraftRequest("rebuild_star_lantern") { ForcedIngredientId = chosen });
        Assert.Equal(("jack_in_the_box", 7), (Me.Relics[chosen].ConfigRelicId, Me.Relics[chosen].Level));
        Assert.Equal(chosen, Me.TeamGroups![0].Teams[0].RelicIds[0]);
        Assert.Equal(["jack_in_the_box", "star_lantern"], Me.Relics.Values.Select(relic => relic.ConfigRelicId).Order());
    }

    [Fact]
    public void The_reward_for_a_new_form_tells_how_often_the_hero_is_awakened()
    {
        using var game = TestGame.Start();
        game.Change(player => player.Grant([new("r1_fire_seer", LootItemType.Hero, 0) { Amount2 = 2 }, new("gold", LootItemType.Currency, 50_000),
            new("paint_fire", LootItemType.Catalyst, 20)]));
        var hero = Me.Heroes!.Values.Single(static hero => hero.AwakeningLevel == 2).HeroId;
        Assert.Equal(2, game.Send(new ForgeCraftRequest("evolve_r1_fire_seer") { ForcedIngredientId = hero }).Rewards.Single().Amount2);
    }

    [Fact]
    public void Boxes_are_opened_once()
    {
        using var game = TestGame.Start();
        game.Change(player => player.Grant(new Reward("prop_crate", LootItemType.Crate, 25)));
        int Open() => game.Send(new CrateRedeemRequest()).Results.Count(result => result.LootItemIds.Count > 0);
        Assert.Equal((20, 5, 0), (Open(), Open(), Open()));
    }

    private static TestGame Stocked(int silk, int glue)
    {
        var game = TestGame.Start();
        game.Change(player => player.Grant([new("thread_silk", LootItemType.Catalyst, silk), new("glue_pot", LootItemType.Catalyst, glue)]));
        return game;
    }
}
