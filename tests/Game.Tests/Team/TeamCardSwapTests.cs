using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>The first team has the heroes A to E in its slots. F is in no team.</summary>
public sealed class TeamCardSwapTests : ScreenTest
{
    /// <param name="presses">The cards to press: a digit is a slot of the team, a letter a card of the collection.</param>
    /// <param name="team">The heroes by slot, a dot for a free one.</param>
    [Theory]
    [InlineData("ABCDE", "24", "ABEDC")]
    [InlineData("AB.DE", "42", "ABED.")]
    [InlineData("AB.DE", "24", "ABED.")]
    [InlineData("ABCDE", "F1", "AFCDE")]
    [InlineData("ABCDE", "1F", "AFCDE")]
    [InlineData("ABCDE", "FD", "ABCFE")]
    [InlineData("ABCDE", "AD", "DBCAE")]
    [InlineData(".BCDE", "0C", "CB.DE")]
    [InlineData("A..DE", "12F", "A.FDE")]
    [InlineData("ABCDE", "22", "ABCDE")]
    [InlineData("ABCDE", "FF", "ABCDE")]
    public void Two_presses_exchange_cards(string before, string presses, string team)
    {
        Game.Change(player => player.Grant(new Profile.Reward("r1_fire_seer", Config.LootItemType.Hero, 0)));
        var ids = Me.Heroes!.Keys.ToList();
        var slots = TeamUtil.Instance.GetTeam(0, 0).HeroIds;
        for (var i = 0; i < slots.Count; i++) slots[i] = before[i] == '.' ? "empty" : ids[before[i] - 'A'];

        var model = new TeamCardSwapModel();
        foreach (var press in presses) _ = char.IsDigit(press) ? model.OnTeamCardPressed(press - '0') : model.OnCardPressed(ids[press - 'A']);
        Assert.Equal(team, string.Concat(slots.Select(id => id == "empty" ? '.' : (char)('A' + ids.IndexOf(id)))));
        Assert.False(model.HasSelection);
    }

    [Theory]
    [InlineData("naming")]
    [InlineData("info")]
    public void The_buttons_above_the_team_react_down_to_their_lower_edges(string id)
    {
        Open(new TeamCardSwapModel());
        var button = Driver.Below<DarkenButton>().First(button => button.Object.Name == id);
        World.Tap(World.Pointer.PlaceOf(button.Object) - new Vector2(0, button.Rect.Height * World.Screen.Scale * 0.4f));
        Settle();
        Assert.True(ModalManager.Instance.ModalIsActive || SceneManager.Instance.CurrentScene == Scene.BattleTeamIntel);
    }

    [Fact]
    public void A_card_that_a_release_removes_can_not_be_exchanged()
    {
        Game.Change(static player => player.Grant(new Profile.Reward("r1_fire_seer", Config.LootItemType.Hero, 0)));
        var (gone, team) = (Me.Heroes!.Keys.Last(), TeamUtil.Instance.GetTeam(0, 0).HeroIds.ToList());
        var model = new TeamCardSwapModel();
        model.OnCardPressed(gone);
        Me.Heroes.Remove(gone);
        Assert.False(model.OnTeamCardPressed(1) || model.OnCardPressed(gone));
        Assert.Equal((team[1], 1), (model.SelectedId!, model.SelectedIndex));
        Assert.Equal(team, TeamUtil.Instance.GetTeam(0, 0).HeroIds);
    }

    [Fact]
    public void A_team_edited_on_the_screen_is_stored_by_the_server()
    {
        var previous = Me.TeamGroups![0].Teams[0].HeroIds.ToList();
        Open(new TeamCardSwapModel());
        var view = Driver.Below<ScrollableTeamView>().Single();
        World.Tap(view.CurrentHeroes!.SlotAt(0).Object);
        Driver.Pass(0.6);
        World.Tap(view.CurrentHeroes!.SlotAt(3).Object);
        Driver.Pass(0.6);
        World.Tap(view.CurrentHeroes!.SlotAt(1).Object);
        Driver.Pass(0.6);
        World.Tap(view.CurrentHeroes!.SlotAt(1).RemoveButton!.Object);
        Driver.Pass(0.6);
        Press("Relics");
        Assert.True(Shows("EDIT RELICS"));
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal([previous[3], "empty", previous[2], previous[0], previous[4]], Me.TeamGroups![0].Teams[0].HeroIds);
    }

    [Fact]
    public void The_lesson_about_leaders_points_back_once_there_is_a_new_leader()
    {
        Game.Change(static player =>
        {
            player.Grant(new Profile.Reward("r2_light_zealot", Config.LootItemType.Hero, 0));
            player.Profile.TutorialStates = [Config.Config_TutorialConstants.gacha_2_leader];
        });
        Open(new TeamCardSwapModel());
        Exchange(1, SlotAt(2));
        Assert.Empty(Driver.Below<Glide>());
        Exchange(0, Driver.Below<HeroCard>().Last(static card => card.LastConfiguredHero?.ConfigHeroId == "r2_light_zealot").Object);
        Assert.Single(Driver.Below<Glide>());

        SceneObject SlotAt(int slot) => Driver.Below<ScrollableTeamView>().Single().CurrentHeroes!.SlotAt(slot).Object;

        void Exchange(int slot, SceneObject other)
        {
            World.Tap(SlotAt(slot));
            Driver.Pass(0.6);
            World.Tap(other);
            Driver.Pass(0.6);
        }
    }

    [Fact]
    public void Closing_the_list_of_teams_keeps_the_shown_team()
    {
        Open(new TeamCardSwapModel());
        var view = Driver.Below<ScrollableTeamView>().Single();
        view.ScrollRect.GoToPage(1, snap: true);
        Driver.Pass(1);
        World.Tap(view.TeamListButton!.Object);
        Driver.Pass(1);
        ModalManager.Instance.ModalController!.BackButtonCallback();
        Driver.Pass(1);
        Assert.Equal((false, 1), (ModalManager.Instance.ModalIsActive, view.SelectedPage));
    }

    [Fact]
    public void Heroes_and_relics_are_selected_separately()
    {
        var model = new TeamCardSwapModel();
        model.OnTeamCardPressed(1);
        var selected = model.SelectedId;
        model.Mode = TeamCardSwapModel.SwapMode.Relic;
        Assert.False(model.HasSelection);
        model.OnTeamCardPressed(0);
        model.Mode = TeamCardSwapModel.SwapMode.Hero;
        Assert.Equal((1, selected), (model.SelectedIndex, model.SelectedId));

        Game.Change(player => player.RemoveHero(selected!));
        model.CleanseSelections();
        Assert.False(model.HasSelection);
    }

    /// <summary>The server would empty both slots.</summary>
    [Fact]
    public void A_gambit_can_not_change_places_with_a_relic()
    {
        Game.Change(static player =>
        {
            player.Stats.Level = 39;
            player.Grant([new("star_lantern", Config.LootItemType.Relic, 0), new("loaded_die", Config.LootItemType.Relic, 0)]);
        });
        var (relic, gambit) = (Id("star_lantern"), Id("loaded_die"));
        var gambitSlot = Data.RelicUnlockRanks!.Count;
        TeamUtil.Instance.EquipRelic(0, 0, 0, Me.Relics![relic]);
        TeamUtil.Instance.EquipRelic(0, 0, gambitSlot, Me.Relics[gambit]);

        Open(RelicDetailsSceneModel.ForTeam(0, 0, 0));
        Assert.False(Swap().Disabled);
        SceneManager.Instance.SceneController!.SceneObject.NeedBelow<CardPaginatedScrollRect>().GoToPage(1, snap: true);
        Settle();
        Assert.True(Shows("Gambit Details") && Swap().Disabled);

        var model = new TeamCardSwapModel { Mode = TeamCardSwapModel.SwapMode.Relic };
        model.OnCardPressed(gambit);
        model.OnTeamCardPressed(0);
        Assert.Equal((relic, gambit), (TeamUtil.Instance.GetTeam(0, 0).RelicIds[0], TeamUtil.Instance.GetTeam(0, 0).RelicIds[gambitSlot]));

        static string Id(string kind) => Me.Relics!.Values.First(relic => relic.ConfigRelicId == kind).RelicId;
        DarkenButton Swap() => Driver.Below<DarkenButton>().Single(static button => button.Name == "Swap");
    }

    [Fact]
    public void The_leader_can_be_removed_and_chosen_again_from_the_list()
    {
        var leader = Me.TeamGroups![0].Teams[0].HeroIds[0];
        Open(new TeamCardSwapModel());
        var slot = Driver.Below<ScrollableTeamView>().Single().CurrentHeroes!.LeaderCardRoot;
        World.Tap(slot.Object);
        Driver.Pass(0.6);
        World.Tap(slot.RemoveButton!.Object);
        Driver.Pass(0.6);
        Assert.True(slot.Free.Active);
        Press($"{Me.Heroes![leader].ConfigHero.Display}");
        World.Tap(slot.Object);
        Driver.Pass(0.6);
        // The card has come to rest in its slot.
        Assert.Equal((System.Numerics.Vector2.Zero, System.Numerics.Vector3.One), (slot.Taken.Rect.AnchoredPosition, slot.Taken.Rect.LocalScale));
        Assert.Equal(leader, slot.Taken.NeedBelow<HeroCard>().LastConfiguredHero!.HeroId);
    }
}
