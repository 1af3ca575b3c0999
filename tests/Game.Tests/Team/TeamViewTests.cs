using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests the parts of screens that describe a team.</summary>
public sealed class TeamViewTests : ScreenTest
{
    private static Profile.Hero Hero(string id) => Profile.Hero.TempHero(Data, id, 0, 0, 0, null);

    private SceneObject Make(string template)
    {
        Open(new HeroBookSceneModel());
        return SceneManager.Instance.SceneController!.SceneObject.Make(template);
    }

    [Fact]
    public void An_enemy_is_shown_with_each_kind_of_hero_that_counters_it()
    {
        var heroes = Data.Heroes.Keys.Select(Hero).ToList();
        var skill = Data.EnemySkills.Values.First(skill => skill.FilterHeroesWithCounters(heroes).Count > 0);
        var (helper, other) = (skill.FilterHeroesWithCounters(heroes)[0], heroes.First(hero => skill.FilterHeroesWithCounters([hero]).Count == 0));
        var enemy = other.ConfigHero;
        enemy.DefenderSkillIds = [skill.EnemySkillId!];
        enemy.Setup(Data, enemy.HeroId!);

        var view = Make("team/counter").Need<TeamHeroCounterView>();
        view.AddHeroCard(ChromeManager.Instance.Cards.MediumCardForHero(other));
        view.Setup(other, [], [helper, other, Hero(helper.ConfigHeroId)], isKilled: true);
        Assert.Equal($"{helper.ConfigHero.Display}", view.CounterText!.Text.Text);
        Assert.Equal((true, false, true), (view.Checkmark!.Active, view.EmptyCounterText!.Active, view.KilledStatus!.Active));

        var another = skill.FilterHeroesWithCounters(heroes)[^1];
        another.Skin = "r2_fire_warden_frost";
        view.Setup(other, [], [helper, another], isKilled: false);
        Assert.Equal($"{helper.ConfigHero.Display} · Frost Wick", view.CounterText.Text.Text);

        view.Setup(other, [], [other], isKilled: false);
        Assert.Equal((false, true, false), (view.CounterText.Object.Active, view.ErrorX!.Active, view.KilledStatus.Active));
    }

    [Fact]
    public void The_strength_of_a_team_counts_everybody_and_everything_in_it()
    {
        var stats = Make("team/stats").Need<TeamStats>();
        var (fire, water, relic) = (Hero("r1_fire_seer"), Hero("r1_water_mage"), Profile.Relic.TempRelic(Data, Data.Relics.Keys.First(), 0, 4));
        stats.LoadWithHeroes([fire], water, [relic], [], defenderTeam: false, hidePower: false);
        Assert.Equal($"PWR {fire.Power + water.Power + relic.DisplayPower:N0}", stats.TeamPower!.Text);
        Assert.Equal(($"{fire.Attack:N0}", $"{water.Attack:N0}", "0"),
            (stats.FireOutlet!.Attack.Text, stats.WaterOutlet!.Attack.Text, stats.DarkOutlet!.Attack.Text));
        Assert.Equal($"{fire.Recovery + water.Recovery:N0}", stats.RecoveryOutlet!.Attack.Text);

        stats.LoadWithHeroes([fire], water, [relic], [], defenderTeam: true, hidePower: false);
        Driver.Pass(0.3);
        Assert.Equal($"PWR {fire.DefensivePower([relic]):N0}", stats.TeamPower.Text);
    }

    [Fact]
    public void Parts_of_the_views_of_teams_can_be_left_out()
    {
        var page = Make("team/stats");
        var (name, fire) = (page.GetAllBelow<Label>()[0], page.GetAllBelow<AffinityOutlet>()[0]);
        var stats = new SceneObject("stats", page).Add(new TeamStats { TeamDisplay = name, FireOutlet = fire });
        var team = Me.TeamGroups![0].Teams[0];
        team.Display = "The Understudies";
        stats.LoadWithTeam(team, Me, [], helper: null);
        var attack = team.GetEquippedHeroes(Me.Heroes!).Where(static hero => hero.ConfigHero.AffinityId == AffinityID.Fire).Sum(static hero => hero.Attack);
        Assert.Equal(("The Understudies", $"{attack:N0}"), (name.Text, fire.Attack.Text));

        var counter = new SceneObject("counter", page).Add(new TeamHeroCounterView { HeroCardAnchor = page, ErrorX = name.Object });
        counter.Setup(Hero("r1_fire_seer"), [], [], isKilled: true);
        Assert.True(name.Object.Active);
    }

    [Fact]
    public void A_row_with_another_slot_shows_the_helper_and_can_have_its_own_cards()
    {
        var five = Make("team/page").Need<TeamHeroCardView>();
        var row = new SceneObject("row", five.Object).Add(new TeamHeroCardView
        {
            Slots = [.. five.Slots, five.Object.Make("team/heroSlot").Need<TeamSlot>()], LeaderBadge = five.LeaderBadge, LockedView = five.LockedView,
            LockedText = five.LockedText, HeroCardOverrideTemplate = World.Service<Assets>().Get<ObjectTemplate>("templates/cards/hero"),
        });
        List<(string?, int)> presses = [];
        row.HeroCardPressed += (hero, position) => presses.Add((hero, position));
        var (helper, team) = (Hero("r1_water_mage"), Me.TeamGroups![0].Teams[0]);
        foreach (var borrowed in new[] { null, helper })
        {
            row.LoadWithTeam(team, Me, helper: borrowed);
            row.Slots[^1].Button.HandleOnClick(trackAnalytics: false);
            Assert.Equal((borrowed is null, false), (row.Slots[^1].Free.Active, row.Slots[^1].PlusImage.ActiveInTree));
        }
        Assert.Equal((helper.HeroId, Profile.Team.HeroCount), presses[^1]);
        Assert.Equal("r1_water_mage", row.Slots[^1].Taken.NeedBelow<HeroCard>().LastConfiguredHero!.ConfigHeroId);
        Assert.All(row.Slots.SelectMany(static slot => slot.Taken.GetAllBelow<HeroCard>()), static card => Assert.Null(card.Pool));
    }

    [Fact]
    public void A_team_whose_relics_have_no_effect_in_a_mission_is_not_said_to_have_none()
    {
        Game.Change(static player => player.Grant(new Profile.Reward("thunder_sheet", LootItemType.Relic, 0)));
        var relic = Me.RelicsIter.Single();
        Open(new BattleTeamIntelSceneModel(Me, new(0, "", [], [relic.RelicId])) { SituationProvider = Data.Missions["moonlit_meadow_1"] });
        Assert.Equal((false, true), (Shows("This team has no relics."), Shows("The relics of this team have no effect here.")));
    }

    [Fact]
    public void A_scroll_that_is_taken_along_is_not_offered_on_its_page()
    {
        Game.Change(static player => player.Grant(new Profile.Reward("scroll_fire", LootItemType.Scroll, 3)));
        Open(new BattleTeamIntelSceneModel(Me, Me.TeamGroups![0].Teams[0]) { Scrolls = [Data.Scrolls["scroll_fire"]], ShowScrollsSection = true });
        World.Tap(Driver.Below<ScrollCard>().Single().Object);
        Settle();
        Assert.Equal((Scene.ScrollDetails, true, false), (SceneManager.Instance.CurrentScene, Shows("YOU HAVE"), Shows("YOU GET")));
    }

    [Fact]
    public void A_team_page_that_slides_away_ignores_taps()
    {
        Open(new TeamManagementSceneModel());
        var view = Driver.Below<ScrollableTeamView>().Single();
        var leaving = view.CurrentHeroes!;
        view.ScrollRect.GoToPage(1, snap: false);
        Driver.Pass(0.03);
        World.Tap(leaving.LeaderCardRoot.Object);
        Settle();
        Assert.Equal((Scene.TeamManagement, 1), (SceneManager.Instance.CurrentScene, view.SelectedPage));
    }

    [Fact]
    public void The_configuration_decides_which_slots_are_for_gambits()
    {
        (Data.RelicUnlockRanks, Data.GambitUnlockRanks) = ([0, 0, 0, 0], [0, 0]);
        Open(new TeamManagementSceneModel());
        Assert.Equal(["Relic", "Relic", "Relic", "Relic", "Gambit", "Gambit"], KindsOfSlots());
        Open(new TeamCardSwapModel { Mode = TeamCardSwapModel.SwapMode.Relic });
        Assert.Equal(["Relic", "Relic", "Relic", "Relic"], KindsOfSlots());

        IEnumerable<string> KindsOfSlots() =>
            Driver.Below<TeamRelicCardView>().First(static row => row.Object.ActiveInTree).Slots.Where(static slot => slot.Object.Active)
                .Select(static slot => slot.Free.NeedBelow<Label>().Text);
    }

    /// <param name="fire">The number of cordials for the hero with the most stars.</param>
    [Theory]
    [InlineData(900, "r2_fire_warden")]
    [InlineData(0, "r1_water_mage")]
    public void The_best_hero_has_cordials_to_grow_with_and_the_most_stars(int fire, string best)
    {
        Game.Change(player => player.Grant([new("potion_fire", LootItemType.Currency, fire), new("potion_water", LootItemType.Currency, 9000)]));
        var slots = Make("team/page").Need<TeamHeroCardView>();
        slots.LoadWithHeroes([Hero("r2_dark_warden"), Hero("r2_fire_warden"), Hero("r1_water_mage")], showPlusOverlay: true);
        Assert.Equal(best, slots.BestCardRoot.Taken.NeedBelow<HeroCard>().LastConfiguredHero!.ConfigHeroId);
    }

    [Fact]
    public void Slots_of_another_player_can_not_be_filled()
    {
        var slots = Make("team/page").Need<TeamHeroCardView>();
        var other = new Profile.Player { BasicInfo = new() { GamerId = "somebody" }, Heroes = [] };
        foreach (var (player, canFill) in new[] { (Me, true), (other, false) })
        {
            slots.LoadWithTeam(new(0, "", ["empty", "gone"], []), player);
            Assert.Equal((canFill, canFill), (slots.LeaderCardRoot.PlusImage.Active, slots.LeaderCardRoot.Button.Enabled));
            Assert.False(slots.LeaderBadge.Active);
        }
    }
}
