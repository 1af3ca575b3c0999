using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>The screen moves free slots to the end, so the places on it differ from those that the server stores.</summary>
public sealed class DefenderSlotsTests : ScreenTest
{
    private static List<string> Heroes => [.. Me.GuildWarDefenderTeamInfo!.AsNonNullHeroes.Select(static hero => hero.HeroId)];
    private static List<string> Relics => [.. Me.GuildWarDefenderTeamInfo!.AsNonNullRelics.Select(static relic => relic.RelicId)];

    private DefenderTeamManagementController Screen => Driver.Below<DefenderTeamManagementController>().Single();

    /// <summary>The button on the page of a hero or relic.</summary>
    private DarkenButton Swap => Driver.Below<DarkenButton>().Single(static button =>
        button.Object.ActiveInTree && button.Object.GetBelow<Label>()?.Text.Equals("SWAP", StringComparison.OrdinalIgnoreCase) == true);

    [Fact]
    public void Swap_replaces_the_relic_on_the_page()
    {
        var ids = GrantRelics();
        Tap(Screen.Relics[0].Object);
        Driver.Below<CardPaginatedScrollRect>().Single().GoToPage(1, snap: true);
        Settle();
        Press("SWAP");
        Tap(CardOf(ids[2]));
        Assert.Equal([ids[0], ids[2]], Relics);

        Tap(Screen.Relics[0].Object);
        Press("UNEQUIP");
        Tap(Screen.Relics[0].Object);
        Press("SWAP");
        Tap(CardOf(ids[1]));
        Assert.Equal([ids[1]], Relics);
    }

    [Fact]
    public void A_relic_selected_on_its_page_for_a_free_slot_replaces_no_other()
    {
        var ids = GrantRelics();
        Tap(Screen.Relics[0].Object);
        Press("UNEQUIP");
        Tap(Screen.Relics[1].Object);
        Hold(CardOf(ids[2]));
        Press("SELECT");
        Assert.Equal([ids[1], ids[2]], Relics);
    }

    [Fact]
    public void A_hero_selected_on_the_page_for_a_free_slot_replaces_no_other()
    {
        Game.Change(static player => player.Grant(Data.Heroes.Keys.Take(6).Select(static id => new Reward(id, LootItemType.Hero, 0))));
        var ids = Me.Heroes!.Keys.TakeLast(6).ToList();
        Game.Send(new GuildWarSetTeamRequest(ids[..5], []));
        Game.Send(new GroupSellHeroRequest([ids[1]]));
        Open(new DefenderTeamManagementModel(Data.GuildWarActivities.GetAt(0).Key));
        Tap(Screen.Heroes[4].Object);
        Hold(CardOfHero(ids[5]));
        Press("SELECT");
        Assert.Equal([ids[0], ids[2], ids[3], ids[4], ids[5]], Heroes);
    }

    /// <summary>The player's profile, which opens from any page, also leads to the defenders.</summary>
    [Fact]
    public void Swap_keeps_what_was_changed_since_its_screens_were_opened()
    {
        Game.Change(static player => player.Grant(Data.Heroes.Keys.Take(6).Select(static id => new Reward(id, LootItemType.Hero, 0))));
        var ids = Me.Heroes!.Keys.TakeLast(6).ToList();
        Game.Send(new GuildWarSetTeamRequest(ids[..3], []));
        Open(new DefenderTeamManagementModel(Data.GuildWarActivities.GetAt(0).Key));
        Tap(Screen.Heroes[0].Object);
        Game.Send(new GuildWarSetTeamRequest([ids[0], ids[3], ids[2]], []));
        Press("SWAP");
        Game.Send(new GuildWarSetTeamRequest([ids[0], ids[3], ids[4]], []));
        Tap(CardOfHero(ids[5]));
        Assert.Equal([ids[5], ids[3], ids[4]], Heroes);
    }

    [Fact]
    public void The_profile_shows_them_in_the_same_places()
    {
        var (relics, hero) = (GrantRelics(), Me.Heroes!.Keys.First());
        Game.Send(new GuildWarSetTeamRequest([ProfileConstants.EmptyString, hero], [ProfileConstants.EmptyString, .. relics]));
        Open(PlayerProfileSceneModel.ViewMyProfile());
        var teams = Driver.Below<ScrollableTeamView>().Single();
        teams.ScrollRect.GoToPage(0, snap: true);
        Settle();
        Assert.Equal(hero, teams.ScrollRect.CardAt(0)!.Need<TeamHeroCardView>().Slots[0].Taken.GetBelow<HeroCard>()?.LastConfiguredHero?.HeroId);
        Assert.Equal(relics, teams.RelicsView!.Slots.Where(static slot => slot.Taken.ActiveInTree)
            .Select(static slot => slot.Taken.Need<RelicCard>().LastConfiguredRelic!.RelicId));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_no_longer_defends_can_not_be_swapped(bool isHero)
    {
        var ids = GrantRelics();
        Defend([Me.Heroes!.Keys.First()], ids[..2]);
        Tap(isHero ? Screen.Heroes[0].Object : Screen.Relics[0].Object);
        Assert.False(Swap.Disabled);
        Defend([], ids[1..]);
        Assert.True(Swap.Disabled);

        void Defend(List<string> heroes, List<string> relics)
        {
            Game.Send(new GuildWarSetTeamRequest(heroes, relics));
            SceneManager.Instance.Reopen();
            Settle();
        }
    }

    /// <summary>A new release can lack the defender whose page is open.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Swap_fills_a_free_slot_if_the_defender_has_just_left(bool isHero)
    {
        var (relics, heroes) = (GrantRelics(), Me.Heroes!.Keys.ToList());
        Game.Send(new GuildWarSetTeamRequest(heroes[..2], relics[..2]));
        SceneManager.Instance.Reopen();
        Settle();
        Tap(isHero ? Screen.Heroes[0].Object : Screen.Relics[0].Object);
        Game.Send(new GuildWarSetTeamRequest(heroes[1..2], relics[1..2]));
        Press("SWAP");
        Tap(isHero ? CardOfHero(heroes[2]) : CardOf(relics[2]));
        Assert.Equal(isHero ? heroes[1..3] : relics[1..3], isHero ? Heroes : Relics);
    }

    /// <summary>Grants three relics for defenders, equips two of them, and opens the screen.</summary>
    private List<string> GrantRelics()
    {
        string[] kinds = ["star_lantern", "paper_boat", "puppet_cross"];
        Game.Change(player => player.Grant(kinds.Select(static kind => new Reward(kind, LootItemType.Relic, 0))));
        Data.GearSituations["defence"] = new() { SituationIds = [Data.Settings.DefenderSituationId = "defence"] };
        foreach (var kind in kinds)
        {
            Data.Relics[kind].GearSituationId = "defence";
            Data.Relics[kind].Setup(Data);
        }
        var ids = Me.Relics!.Keys.TakeLast(3).ToList();
        Game.Send(new GuildWarSetTeamRequest([], ids[..2]));
        Open(new DefenderTeamManagementModel(Data.GuildWarActivities.GetAt(0).Key));
        return ids;
    }

    private SceneObject CardOf(string relicId) => Driver.Below<RelicCard>().First(card => card.LastConfiguredRelic?.RelicId == relicId).Object;

    private SceneObject CardOfHero(string heroId) => Driver.Below<HeroCard>().First(card => card.LastConfiguredHero?.HeroId == heroId).Object;

    private void Tap(SceneObject card)
    {
        World.Tap(card);
        Settle();
    }

    private void Hold(SceneObject card)
    {
        var place = World.Pointer.PlaceOf(card);
        World.Press(place);
        Driver.Pass(1);
        World.Release(place);
        Settle();
    }
}
