using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests editing teams on their screens.</summary>
public sealed class TeamTests : ScreenTest
{
    private static Scene Current => SceneManager.Instance.CurrentScene;
    private static List<Profile.Team> Teams => Me.TeamGroups![0].Teams;

    private static string NameOf(string heroId) => $"{Me.Heroes![heroId].ConfigHero.Display}";

    private ScrollableTeamView View => Driver.Below<ScrollableTeamView>().Single();

    [Fact]
    public void A_hero_chosen_for_a_free_slot_is_stored_by_the_server()
    {
        Open(new TeamManagementSceneModel());
        View.ScrollRect.GoToPage(1, snap: true);
        Driver.Pass(0.2);
        World.Tap(Driver.Below<ScrollableTeamView>().Single().CurrentHeroes!.LeaderCardRoot.Object);
        Settle();
        Assert.Equal(Scene.TeamAddHeroSelection, Current);

        var hero = Me.Heroes!.Keys.Last();
        Press(NameOf(hero));
        Assert.Equal(Scene.TeamManagement, Current);
        Assert.Equal(hero, Teams[1].HeroIds[0]);
        // The screen returns to the team that was edited.
        Assert.True(Shows("Team 2"));
    }

    [Fact]
    public void A_hero_of_the_team_changes_places_with_the_one_in_the_slot()
    {
        var (first, second) = (Teams[0].HeroIds[0], Teams[0].HeroIds[1]);
        Open(TeamAddHeroSelectionSceneModel.ModelForTeamHeroEquip(0, 0, 0));
        Press(NameOf(second));
        Assert.Equal([second, first], Teams[0].HeroIds.Take(2));
        Driver.Until(() => Me.LeaderHeroId == second, "the new leader in the player's portrait");
    }

    [Fact]
    public void Before_a_battle_no_enemy_hides_behind_another()
    {
        // A magpie beside a much larger frog.
        Data.Missions["moonlit_meadow_1"].SoloBattlePrepHeaderTemplateIds = ["moonlit_meadow_10_header"];
        Open(new BattlePreparationSceneModel("moonlit_meadow_1"));
        var figures = Driver.Below<MissionCast>().Single().Group.Object.GetAllBelow<Figure>().ToList();
        foreach (var (place, figure) in figures.Index())
            Assert.DoesNotContain(figures.Skip(place + 1), other => other.Bounds.Contains(other.Transform.ToLocal(figure.BonePosition("Focus")).XY()));
    }

    [Fact]
    public void Beside_an_ally_all_enemies_fit_on_the_larger_stage_of_beginners()
    {
        // Three enemies, with a wide one at the edge.
        Data.Missions["moonlit_meadow_1"].SoloBattlePrepHeaderTemplateIds = ["moonlit_meadow_5_header"];
        Open(new BattlePreparationSceneModel("moonlit_meadow_1", new("ally", "Ally", Me.BasicInfo!.LastActivity, 0, 0, 0, 0, "r2_earth_warden", 0)));
        Driver.Pass(1);
        Assert.Single(Driver.Below<NextSlotSign>());
        var stage = Driver.Below<BattlePreparationSceneController>().Single().StageSection;
        foreach (var figure in Driver.Below<MissionCast>().Single().Group.Object.GetAllBelow<Figure>())
        {
            Assert.InRange(figure.Transform.ToSpaceOf(stage, new(figure.Bounds.Left, 0, 0)).X, stage.Box.Left, stage.Box.Right);
            Assert.InRange(figure.Transform.ToSpaceOf(stage, new(figure.Bounds.Right, 0, 0)).X, stage.Box.Left, stage.Box.Right);
        }
    }

    [Fact]
    public void Without_an_ally_the_sign_stands_below_the_enemies_on_the_larger_stage_of_beginners()
    {
        Open(new BattlePreparationSceneModel("moonlit_meadow_1"));
        Assert.Single(Driver.Below<NextSlotSign>());
        var cast = Driver.Below<MissionCast>().Single();
        Assert.True(cast.Sign.Object.Transform.Position.Y < cast.Figures[0].Object.Transform.Position.Y);
    }

    [Theory]
    [InlineData(3, 0, 0, 4)]
    [InlineData(5, 2, 0, 6)]
    [InlineData(11, 4, 2, null)]
    [InlineData(30, 6, 3, null)]
    public void Before_a_battle_only_the_next_locked_slot_is_shown(int rank, int gear, int scrolls, int? announcedRank)
    {
        Game.Change(player =>
        {
            player.Grant(new Reward(Data.Settings.XpCurrencyId, LootItemType.Currency, Data.PlayerLevelCurve[rank - 1].Xp));
            while (player.RankUp()) { }
        });
        Open(new BattlePreparationSceneModel("moonlit_meadow_1"));
        Assert.Equal((gear, scrolls), (Shown<TeamRelicCardView>(), Shown<TeamScrollCardView>()));
        Assert.Equal(announcedRank is null ? null : $"At rank {announcedRank}", Driver.Below<NextSlotSign>().SingleOrDefault()?.RankText.Text);

        int Shown<T>() where T : TeamGearRow => Driver.Below<T>().SingleOrDefault()?.Slots.Count(static slot => slot.Object.Active) ?? 0;
    }

    [Fact]
    public void Slots_for_gear_open_with_the_rank_and_the_last_one_takes_a_gambit()
    {
        Game.Change(player => player.Grant([new("loaded_die", LootItemType.Relic, 0), new("music_box", LootItemType.Relic, 0)]));
        Open(new TeamManagementSceneModel());
        void PressGambitSlot()
        {
            World.Tap(Driver.Below<TeamRelicCardView>().Single().Slots[5].Object);
            Settle();
        }
        PressGambitSlot();
        Assert.True(Shows("UNLOCKS AT RANK 12"));
        Press("OK");

        Game.Change(player =>
        {
            player.Grant(new Reward(Data.Settings.XpCurrencyId, LootItemType.Currency, Data.PlayerLevelCurve[11].Xp));
            while (player.RankUp()) { }
        });
        Open(new MainMenuSceneModel());
        Open(new TeamManagementSceneModel());
        PressGambitSlot();
        Assert.False(Shows("Music Box"));
        Press("Loaded Die");
        var (die, box) = (Id("loaded_die"), Id("music_box"));
        Assert.Equal(die, Teams[0].RelicIds[5]);

        // The server doesn't accept relics and gambits in each other's slots.
        var groups = Me.TeamGroups!;
        (groups[0].Teams[0].RelicIds[0], groups[0].Teams[0].RelicIds[5]) = (die, box);
        Game.Send(new EquipTeamGroupsRequest(groups));
        Assert.DoesNotContain(Me.TeamGroups![0].Teams[0].RelicIds, id => id == die || id == box);

        string Id(string kind) => Me.Relics!.Values.Single(relic => relic.ConfigRelicId == kind).RelicId;
    }

    [Fact]
    public void Teams_are_copied_moved_and_exchanged_in_their_list()
    {
        var heroes = Teams[0].HeroIds.ToList();
        TeamUtil.Instance.SetTeamDisplay(0, 0, "Lantern Crew");
        Open(new TeamManagementSceneModel());
        World.Tap(View.TeamListButton!.Object);
        Settle();

        Press("COPY");
        Press("Lantern Crew");
        Press("Team 3");
        Assert.Equal(heroes, Teams[2].HeroIds);

        Press("REORDER");
        Press("Lantern Crew");
        Press("Team 2");
        Press("MOVE BELOW");
        Assert.Equal(["", "Lantern Crew", "Lantern Crew"], Teams.Take(3).Select(team => team.Display));
        Assert.Equal([0, 1, 2, 3, 4], Teams.Select(team => team.TeamIndex));
        // The rows have come to rest.
        Driver.Pass(0.5);
        var rows = Driver.Below<DeckListItem>().OrderByDescending(static row => row.Rect.AnchoredPosition.Y).ToList();
        Assert.Equal(["Team 1", "Lantern Crew", "Lantern Crew", "Team 4", "Team 5"], rows.Select(static row => row.DeckName.Text));
        Assert.Single(rows.Zip(rows.Skip(1), static (upper, lower) => MathF.Round(upper.Rect.AnchoredPosition.Y - lower.Rect.AnchoredPosition.Y)).Distinct());

        Press("Team 5");
        Assert.True(Shows("Team 5"));
    }

    [Fact]
    public void Teams_of_two_groups_can_only_be_exchanged()
    {
        var heroes = Teams[0].HeroIds.ToList();
        Game.Change(static player =>
            player.Profile.TeamGroups!.Add(new("2",
                [.. Enumerable.Range(0, 5).Select(static index => new Profile.Team(index, $"Cast {index}", [.. Enumerable.Repeat("empty", 5)], []))], [])));
        Open(new TeamManagementSceneModel());
        World.Tap(View.TeamListButton!.Object);
        Settle();
        Press("REORDER");
        Press("Team 1");
        Press("GROUP 1");
        Press("GROUP 2");
        Press("Cast 3");
        Assert.Equal((true, false), (Shows("SWAP"), Shows("MOVE ABOVE")));
        Press("SWAP");
        Assert.Equal(heroes, Me.TeamGroups![1].Teams[3].HeroIds);
        Assert.Equal(("Cast 3", true), (Teams[0].Display, Teams[0].EmptyHeroes));
    }

    [Fact]
    public void The_lesson_about_the_leader_frames_strong_heroes_in_the_list()
    {
        int Framed() => Driver.Below<HeroCard>().Count(static card => card.Overlays!.Children.Count > 0);
        Game.Change(static player => player.Grant(new Reward("r4_light_duellist", LootItemType.Hero, 0)));
        Me.TutorialStates = [Config_TutorialConstants.gacha_2_leader];
        Open(TeamAddHeroSelectionSceneModel.ModelForTeamHeroEquip(0, 1, 0));
        Assert.Equal(Me.Heroes!.Values.Count(static hero => hero.ConfigHero.RarityId >= Data.TutorialOverrides.TutorialLeaderSelectRarity), Framed());

        // The cards return to their pool without the frames.
        Me.TutorialStates = [];
        SceneManager.Instance.PopScene();
        Open(TeamAddHeroSelectionSceneModel.ModelForTeamHeroEquip(0, 1, 0));
        Assert.Equal(0, Framed());
    }

    [Theory]
    [InlineData("r2_light_zealot")]
    [InlineData("r4_light_duellist")]
    public void A_strong_new_leader_ends_the_lesson_about_leaders(string strong)
    {
        Game.Change(player =>
        {
            player.Grant([new(strong, LootItemType.Hero, 0), new("r1_water_mage", LootItemType.Hero, 0)]);
            player.Profile.TutorialStates = [Config_TutorialConstants.gacha_2_leader];
        });
        void Lead(string configId)
        {
            Open(TeamAddHeroSelectionSceneModel.ModelForTeamHeroEquip(0, 0, 0));
            Press(NameOf(Me.Heroes!.Values.Last(hero => hero.ConfigHeroId == configId).HeroId));
            TeamUtil.Instance.SyncServerIfNeeded();
            Settle();
        }

        Lead("r1_water_mage");
        Assert.Equal([Config_TutorialConstants.gacha_2_leader], Me.TutorialStates);
        Lead(strong);
        Assert.Equal([Config_TutorialConstants.gacha_end, Config_TutorialConstants.fusion_1_upgrade], Me.TutorialStates);
    }

    [Theory]
    [InlineData("moonlit_meadow_5", true)]
    [InlineData("moonlit_meadow_6", false)]
    [InlineData("tide_pool_3", false)]
    public void Players_who_go_on_with_their_old_leader_are_not_asked_for_ever(string mission, bool isAsked)
    {
        Game.Change(player =>
        {
            player.Profile.TutorialStates = [Config_TutorialConstants.gacha_2_leader];
            player.Missions.Win(new() { MissionId = mission, MissionWaves = [] }, moves: 9);
        });
        Assert.Equal(isAsked, Me.TutorialStates!.Contains(Config_TutorialConstants.gacha_2_leader));
    }

    [Fact]
    public void The_lesson_about_power_ups_is_skipped_for_players_who_have_made_one()
    {
        Game.Change(static player => player.Profile.TutorialStates = [Config_TutorialConstants.gacha_2_leader]);
        Game.Send(new FusionRequest(Me.LeaderHeroId!, [Me.Heroes!.Keys.First(static id => id != Me.LeaderHeroId)], []));
        Game.Change(static player => player.AdvanceTutorial(player.Game.Rules.NewLeader!));
        Assert.Equal([Config_TutorialConstants.gacha_end, Config_TutorialConstants.fusion_end], Me.TutorialStates);
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void Only_groups_that_the_player_lacks_are_locked(bool hadSubscription, int locked)
    {
        if (hadSubscription) Game.Change(static player => player.Profile.TeamGroups!.Add(player.Profile.TeamGroups[0].Clone()));
        Open(new TeamManagementSceneModel());
        World.Tap(View.TeamGroupButton!.Object);
        Settle();
        var rows = Driver.Below<TeamGroupRow>();
        Assert.Equal(["GROUP 1", "GROUP 2", "GROUP 3"], rows.Select(static row => row.GroupName.Text));
        Assert.Equal(locked, rows.Count(static row => row.LockImage.Active));
    }

    [Fact]
    public void The_hero_who_holds_the_slot_looks_different_from_those_who_can_change_places()
    {
        Open(TeamAddHeroSelectionSceneModel.ModelForTeamHeroEquip(0, 0, 0));
        var marks = Driver.Below<CardMark>().Where(static mark => mark.Text.Text == "In Use").ToList();
        Assert.Equal([Teams[0].HeroIds[0]],
            marks.Where(static mark => mark.Plate!.Opacity < 1).Select(static mark => mark.Object.GetAbove<HeroCard>()!.LastConfiguredHero!.HeroId));
        Assert.Equal(Teams[0].GetEquippedHeroCount(), marks.Count);
    }

    [Fact]
    public void A_defender_relic_chosen_on_its_page_takes_the_slot_that_was_opened()
    {
        string[] kinds = ["star_lantern", "paper_boat"];
        Game.Change(player => player.Grant(kinds.Select(static kind => new Reward(kind, LootItemType.Relic, 0))));
        var (first, second) = (Id(kinds[0]), Id(kinds[1]));
        Data.GearSituations["defence"] = new() { SituationIds = [Data.Settings.DefenderSituationId = "defence"] };
        Data.Relics[kinds[1]].GearSituationId = "defence";
        Data.Relics[kinds[1]].Setup(Data);
        Game.Send(new Protocol.GuildWar.GuildWarSetTeamRequest([], [first]));
        Open(TeamAddHeroSelectionSceneModel.ModelForDefenseTeamRelicEquip(2));
        var card = World.Pointer.PlaceOf(Driver.Below<RelicCard>().First(card => card.LastConfiguredRelic?.RelicId == second).Object);
        World.Press(card);
        Driver.Pass(1);
        World.Release(card);
        Settle();
        Press("SELECT");
        Assert.Equal([first, "empty", second], Me.GuildWarDefenderTeamInfo!.RelicIds.Take(3));

        string Id(string kind) => Me.Relics!.Values.First(relic => relic.ConfigRelicId == kind).RelicId;
    }

    [Theory]
    [InlineData(" Lantern Crew ", "LANTERN CREW", true)]
    [InlineData("  ", "Team 1", false)]
    public void A_team_is_renamed_with_the_keyboard_alone(string typed, string shown, bool isName)
    {
        Open(new TeamManagementSceneModel());
        World.Tap(Driver.Below<DarkenButton>().Single(static button => button.Name == "naming").Object);
        Settle();
        World.Type(typed);
        World.Type(Key.Enter);
        Settle();
        // Without a name, OK is disabled.
        Assert.Equal(!isName, ModalManager.Instance.ModalIsActive);
        Assert.True(Shows(shown));
    }

    [Fact]
    public void A_team_copied_in_the_list_is_shown_before_a_battle()
    {
        Game.Change(static player => player.Stats.Level = 4);
        Open(new BattlePreparationSceneModel("moonlit_meadow_1"));
        Assert.Equal(Teams[0].HeroIds[0], Leader());
        World.Tap(View.TeamListButton!.Object);
        Settle();
        Press("COPY");
        Press("Team 1");
        Press("Team 3");
        Press("Team 3");
        Assert.Equal((2, Teams[0].HeroIds[0]), (View.SelectedPage, Leader()));

        string? Leader() => View.CurrentHeroes!.LeaderCardRoot.Taken.GetBelow<HeroCard>()?.LastConfiguredHero?.HeroId;
    }

    [Fact]
    public void A_team_can_be_selected_in_the_list_while_the_screen_below_closes()
    {
        Game.Change(static player => player.Stats.Level = 4);
        Open(new BattlePreparationSceneModel("moonlit_meadow_1"));
        World.Tap(View.TeamListButton!.Object);
        Settle();
        var row = ModalManager.Instance.ModalController!.SceneObject.GetAllBelow<DeckListItem>().ElementAt(1);
        SceneManager.Instance.PopScene();
        Driver.Until(static () => SceneManager.Instance.SceneController is null, "the end of the screen");
        row.Object.Need<DarkenButton>().SimulateClick(trackAnalytics: false);
        Settle();
        Assert.Equal(1, UIPreferences.Instance.DefaultTeamIndex);
    }
}
