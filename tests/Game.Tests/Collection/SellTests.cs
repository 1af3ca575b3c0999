using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class SellTests : ScreenTest
{
    private static long Gold => Me.Currencies!["gold"].Amount;

    private static string NameOf(string heroId) => $"{Me.Heroes![heroId].ConfigHero.Display}";

    [Fact]
    public void A_sale_names_the_heroes_and_pays_once_the_player_agrees()
    {
        var hero = Me.Heroes!.Values.Last();
        var (name, gold) = (NameOf(hero.HeroId), Gold);
        var wasCalled = false;
        Open(SellSelectionModel.ModelWithHero(hero, () => wasCalled = true));
        Press("SELL");
        Assert.Contains(Driver.Below<Label>(), label => label.Text.StartsWith($"{name} (In Use)\n", StringComparison.Ordinal));
        Press("CANCEL");
        Assert.True(Me.Heroes!.ContainsKey(hero.HeroId));

        Press("SELL");
        Press("SELL");
        Assert.False(Me.Heroes!.ContainsKey(hero.HeroId));
        Assert.DoesNotContain(hero.HeroId, TeamUtil.Instance.GetTeam(0, 0).HeroIds);
        Assert.Equal(gold + hero.Sell, Gold);
        Assert.True(wasCalled);
    }

    [Theory]
    [InlineData("r1_fire_seer", false)]
    [InlineData("r1_dark_moth", true)]
    public void The_main_button_of_the_question_keeps_only_heroes_whom_a_team_needs(string kind, bool isNeeded)
    {
        Game.Change(static player => player.Grant(new Reward("r1_fire_seer", LootItemType.Hero, 0)));
        var hero = Me.Heroes!.Values.Single(hero => hero.ConfigHeroId == kind);
        Open(SellSelectionModel.ModelWithHero(hero));
        Press("SELL");
        World.Type(Key.Enter);
        Settle();
        Assert.Equal(isNeeded, Me.Heroes!.ContainsKey(hero.HeroId));
    }

    [Fact]
    public void The_question_before_a_loss_first_names_what_is_in_use_and_then_what_has_grown()
    {
        Game.Change(static player =>
        {
            foreach (var (level, awakenings) in new[] { (0, 1), (3, 0), (3, 0), (3, 0), (3, 0), (3, 0), (20, 2) })
            {
                player.Grant(new Reward("r1_fire_seer", LootItemType.Hero, level) { Amount2 = awakenings });
                player.Grant(new Reward("music_box", LootItemType.Relic, level));
            }
        });
        var used = TeamUtil.Instance.GetHeroIdsInUse();
        List<Profile.Hero> heroes = [.. Me.Heroes!.Values.Where(hero => hero.ConfigHeroId == "r1_fire_seer"), Me.Heroes[used.First()]];
        List<Profile.Relic> relics = [.. Me.Relics!.Values.Where(static relic => relic.ConfigRelicId == "music_box")];
        Assert.StartsWith($"{heroes[^1].ConfigHero.Display} (In Use), Cinder Poll (level\u00a021, +2), Cinder Poll (level\u00a01, +1), Cinder Poll, ",
            CardLoss.NamesOf(heroes, used), StringComparison.Ordinal);
        Assert.StartsWith("Music Box (level\u00a021), Music Box, ", CardLoss.NamesOf(relics, []), StringComparison.Ordinal);
    }

    [Fact]
    public void Confirming_a_sale_after_its_screen_has_closed_sells_nothing()
    {
        var hero = Me.Heroes!.Values.Last();
        Open(SellSelectionModel.ModelWithHero(hero));
        Press("SELL");
        Open(new MainMenuSceneModel());
        Press("SELL");
        Assert.False(ModalManager.Instance.ModalIsActive);
        Assert.True(Me.Heroes!.ContainsKey(hero.HeroId));
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void The_last_hero_stays()
    {
        Open(SellSelectionModel.ModelWithHero(null));
        var button = Driver.Below<DarkenButton>().Single(button => button.Name == "sell");
        Assert.True(button.Disabled);
        foreach (var hero in Me.Heroes!.Keys.Skip(1)) Press(NameOf(hero));
        Assert.False(button.Disabled);
        Press(NameOf(Me.Heroes.Keys.First()));
        Assert.True(button.Disabled);
    }

    [Fact]
    public void A_filter_that_leaves_few_cards_shortens_the_list()
    {
        Game.Change(static player => player.Grant(Enumerable.Repeat<Profile.Reward>(new("r1_fire_seer", LootItemType.Hero, 0), 30)));
        Open(SellSelectionModel.ModelWithHero(null));
        World.Tap(Driver.Below<NavigationBar>().Single().SortFilterButton.Object);
        Settle();
        Press("Affinity");
        Press("Dark");
        Press("APPLY");
        var (_, _, item) = Assert.Single(((SellSelectionController)SceneManager.Instance.SceneController!).Cards.VisibleCards());
        Assert.Equal("r1_dark_moth", Assert.IsType<Profile.Hero>(item).ConfigHeroId);
    }

    [Fact]
    public void The_question_above_the_heroes_does_not_cover_them()
    {
        Game.Change(static player => player.Grant(Enumerable.Repeat<Profile.Reward>(new(player.Heroes.Values.First().ConfigHeroId, LootItemType.Hero, 0), 60)));
        Open(SellSelectionModel.ModelWithHero(null));
        var table = Driver.Below<TableRect>().Single();
        Assert.NotNull(table.HeaderAt(0));
        table.VerticalNormalizedPosition = 0;
        Settle();
        Assert.Null(table.HeaderAt(0));
    }

    [Fact]
    public void A_filter_can_leave_a_single_hero()
    {
        Open(SellSelectionModel.ModelWithHero(null));
        World.Tap(ChromeManager.Instance.Chrome.Object.GetAllBelow<DarkenButton>().First(static button => button.Name == "sort").Object);
        Settle();
        Press("Only Heroes with Skins");
        Press("APPLY");
        Assert.Empty(Game.Errors());
        Assert.True(Driver.Below<HeroCard>().Count < Me.Heroes!.Count);
    }

    [Fact]
    public void The_question_before_a_sale_of_scrolls_counts_all_copies()
    {
        Game.Change(static player => player.Grant(new Reward("scroll_health", LootItemType.Scroll, 3)));
        Open(SellSelectionModel.ModelWithScroll(Data.Scrolls["scroll_health"]));
        Press("SELL");
        Assert.Contains(Driver.Below<Label>(), static label => label.Text.Contains("sell these 3 Scrolls?", StringComparison.Ordinal));
    }

    [Fact]
    public void Relics_and_scrolls_are_sold_for_their_price()
    {
        var scroll = Data.Scrolls.Keys.First();
        var gambit = Data.Relics.Values.First(relic => relic.EquipType == EquipType.Gambit).RelicId;
        Game.Change(player => player.Grant([new(gambit, LootItemType.Relic, 0), new(scroll, LootItemType.Scroll, 3)]));
        var (relic, gold) = (Me.Relics!.Values.Single(), Gold);
        Game.Send(new GroupSellRelicRequest([relic.RelicId]));
        Game.Send(new GroupSellScrollRequest([scroll], [3]));
        Assert.Empty(Me.Relics!);
        Assert.Equal(gold + relic.Sell + Data.Scrolls[scroll].SellAtAmount(3), Gold);
    }
}
