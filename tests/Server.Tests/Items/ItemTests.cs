using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Tests;

public sealed class ItemTests
{
    private static Player Me => ProfileManager.Player;

    [Fact]
    public void The_server_calculates_hero_stats_and_missing_ingredients()
    {
        using var game = TestGame.Start();
        game.Change(player => player.Grant(new Reward("r2_fire_warden", LootItemType.Hero, 3)));
        game.Change(player =>
        {
            foreach (var hero in player.Heroes.Values)
            {
                var clientHero = Me.Heroes![hero.HeroId];
                Assert.Equal((clientHero.Attack, clientHero.Sell, clientHero.CalculateNextLevelAndXp(500)),
                    (hero.Attack, hero.Sell, hero.CalculateNextLevelAndXp(500)));
                Assert.Equal(clientHero.IsEquippedOnTeam, hero.IsEquippedOnTeam);
            }
            var (ours, theirs) = (player.Game.Config, ConfigManager.Data);
            foreach (var (id, recipe) in ours.CraftingRecipes)
                Assert.Equal(theirs.CraftingRecipes[id].GetSatisfaction(theirs, Me).Ingredients, recipe.GetSatisfaction(ours, player.Profile).Ingredients);
        });
    }

    [Fact]
    public void A_removed_hero_leaves_every_place_that_named_it()
    {
        using var game = TestGame.Start();
        var (leader, team) = (Me.LeaderHeroId!, Me.TeamGroups![0].Teams[0].HeroIds);
        game.Change(player =>
        {
            player.Profile.GuildWarDefenderTeamInfo = new([.. team], []);
            player.Profile.FeaturedHeroes = [leader, team[1]];
            player.Profile.NewHeroes = [leader];
            Assert.True(player.RemoveHero(leader));
            Assert.False(player.RemoveHero(leader));
        });
        List<string> left = ["empty", .. team.Skip(1)];
        Assert.Equal(left, Me.TeamGroups![0].Teams[0].HeroIds);
        Assert.Equal(left, Me.GuildWarDefenderTeamInfo!.HeroIds);
        Assert.Equal(["empty", team[1]], Me.FeaturedHeroes!);
        Assert.Empty(Me.NewHeroes!);
        Assert.Equal(team[1], Me.LeaderHeroId);
    }

    [Fact]
    public void Rewards_name_the_new_hero_and_skip_what_a_release_has_removed()
    {
        using var game = TestGame.Start();
        List<Reward> granted = [];
        game.Change(player =>
            granted = player.Grant([Reward.FromConfig(LootItemType.Hero, "r1_dark_moth", 5), new("unheard_of", LootItemType.Hero, 1),
                new("gold", LootItemType.Currency, 1)]));
        var hero = Me.Heroes![granted[0].ProfileId!];
        Assert.Equal(("r1_dark_moth", 4, 2), (hero.ConfigHeroId, hero.Level, granted.Count));
        Assert.Equal(HeroHistory.Owned, Me.HeroHistories!["r1_dark_moth"]);
    }

    [Fact]
    public void A_hero_whom_a_release_has_dropped_comes_back_with_a_later_one()
    {
        using var game = TestGame.Start();
        var (id, kind) = (Me.LeaderHeroId!, Me.Heroes![Me.LeaderHeroId!].ConfigHeroId);
        Config.Hero? dropped = null;
        game.Change(player =>
        {
            player.Profile.TeamGroups![0].Teams[0].UnequipHeroes();
            player.Game.Config.Heroes.Remove(kind, out dropped);
        });
        game.Poll();
        Assert.DoesNotContain(id, Me.Heroes!.Keys);
        Assert.NotEqual(id, Me.LeaderHeroId);
        game.Change(player => player.Game.Config.Heroes[kind] = dropped!);
        game.Poll();
        Assert.Contains(id, Me.Heroes!.Keys);
    }

    [Fact]
    public void A_new_rank_brings_its_teams_and_groups()
    {
        using var game = TestGame.Start();
        game.Change(player =>
        {
            (player.Game.Config.PlayerLevelCurve[1].MaxTeams, player.Game.Config.PlayerLevelCurve[1].MaxGroups) = (7, 2);
            player.Grant(new Reward("xp", LootItemType.Currency, player.Game.Config.PlayerLevelCurve[1].Xp));
        });
        game.Send(new ProfileClaimRankUpRequest());
        Assert.Equal([7, 7], Me.TeamGroups!.Select(group => group.Teams.Count));
        Assert.All(Me.TeamGroups![1].Teams, team => Assert.Equal((5, 6), (team.HeroIds.Count, team.RelicIds.Count)));
    }

    [Fact]
    public void A_second_copy_of_a_skin_turns_into_dust()
    {
        using var game = TestGame.Start();
        game.Change(player =>
        {
            player.Game.Config.Skins["gala"] = new() { SkinId = "gala", DustCurrencyId = "gold", DustAmount = 70, ShardDustAmount = 2 };
            player.Game.Config.Catalysts["gala_shard"] = new() { CatalystId = "gala_shard", SkinId = "gala" };
            player.Grant([new("gala", LootItemType.Skin, 1), new("gala", LootItemType.Skin, 1), new("gala_shard", LootItemType.Catalyst, 5)]);
        });
        Assert.True(Me.HasAutoDustToShow);
        Assert.Equal(["gala"], Me.NewSkins!);
        var gold = Me.Currencies!["gold"].Amount;
        Assert.Equal([70, 10], game.Send(new AutoDustClaimRequest()).Results.Select(result => result.LootItemAmounts[0]));
        Assert.Empty(game.Send(new AutoDustClaimRequest()).Results);
        Assert.Equal((gold + 80, false), (Me.Currencies["gold"].Amount, Me.HasAutoDustToShow));
    }

    [Fact]
    public void A_price_of_several_items_is_paid_in_full_or_not_at_all()
    {
        using var game = TestGame.Start();
        game.Change(player =>
        {
            player.Grant([new("gold", LootItemType.Currency, 10), new("bouquet", LootItemType.Gift, 2)]);
            var gold = player.AmountOf("gold");
            Assert.False(player.TryPay([new("gold", LootItemType.Currency, 1), new("bouquet", LootItemType.Gift, 2), new("bouquet", LootItemType.Gift, 1)]));
            Assert.Equal((gold, 2), (player.AmountOf("gold"), player.AmountOf(LootItemType.Gift, "bouquet")));
            Assert.True(player.TryPay([new("gold", LootItemType.Currency, 1), new("bouquet", LootItemType.Gift, 2)]));
            Assert.Equal((gold - 1, 0), (player.AmountOf("gold"), player.AmountOf(LootItemType.Gift, "bouquet")));
        });
    }

    [Fact]
    public void A_global_currency_is_shared_by_all_players()
    {
        using var first = TestGame.Start();
        using var second = new TestGame(first.Server);
        first.Server.Change(state => state.Config.Currencies["snow"] = new() { CurrencyId = "snow", IsGlobal = true, StartingValue = 5, MaxValue = 100 });
        using (first.World.Enter()) first.Change(player => player.Grant(new Reward("snow", LootItemType.Currency, 2)));
        second.SignIn();
        using (second.World.Enter()) Assert.Equal(7, Me.GlobalCurrencies!["snow"].Amount);
    }

    /// <summary>The balance recharges by one a minute up to 20, and loses one every two minutes above that. Its last tick is at minute 0.</summary>
    [Theory]
    [InlineData(10, 0.9, 10)]
    [InlineData(10, 3.5, 13)]
    [InlineData(10, 60, 20)]
    [InlineData(25, 3.9, 24)]
    public void Balances_change_with_time(long amount, double minutes, long expected)
    {
        using var game = TestGame.Start();
        game.Change(player =>
        {
            var tick = DateTimeUTC.FromDateTime(player.Game.Now.AddMinutes(-minutes));
            player.Currencies["gold"] =
                new("gold", rechargeRate: 60_000, amount, max: 20) { LastRecharge = tick, DischargeRate = 120_000, LastDecrement = tick };
            Assert.Equal(expected, player.AmountOf("gold"));
            Assert.Equal(amount, player.Currencies["gold"].Amount);
        });
    }

    [Fact]
    public void Energy_recharges_although_the_clock_was_ahead_once()
    {
        using var game = TestGame.Start();
        game.Server.Clock.Shift = TimeSpan.FromDays(300);
        game.Change(player => player.TryPay("stamina", 20));
        game.Server.Clock.Shift = TimeSpan.Zero;
        game.Poll();
        // Quests that have restarted may have paid some.
        long left = 0;
        game.Change(player => left = player.AmountOf("stamina"));
        game.Server.Clock.Shift = TimeSpan.FromMinutes(26);
        game.Change(player => Assert.Equal(left + 5, player.AmountOf("stamina")));
    }

    [Fact]
    public void Stamina_that_was_full_for_hours_does_not_refill_at_once()
    {
        using var game = TestGame.Start();
        game.Server.Clock.Shift += TimeSpan.FromHours(10);
        var full = game.AmountOf("stamina");
        game.Change(static player => player.TryPay("stamina", 10));
        Assert.Equal(full - 10, game.AmountOf("stamina"));
    }

    [Fact]
    public void Reading_a_full_balance_changes_nothing()
    {
        using var game = TestGame.Start();
        // Other members of the profile may change meanwhile, since bots write to the player.
        var balances = Me.Currencies;
        game.Server.Clock.Shift = TimeSpan.FromMinutes(1);
        game.Change(player => Assert.Equal(30, player.AmountOf("stamina")));
        Assert.Same(balances, Me.Currencies);
    }
}
