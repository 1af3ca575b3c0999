using QV.Protocol;
using QV.Config;
using QV.Profile;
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
        Assert.True(Shows("TEAM 2"));
    }

    [Fact]
    public void A_hero_of_the_team_changes_places_with_the_one_in_the_slot()
    {
        var (first, second) = (Teams[0].HeroIds[0], Teams[0].HeroIds[1]);
        Open(TeamAddHeroSelectionSceneModel.ModelForTeamHeroEquip(0, 0, 0));
        Press(NameOf(second));
        Assert.Equal([second, first], Teams[0].HeroIds.Take(2));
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
        World.Tap(View.TeamListButton.Object);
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

        Press("Team 5");
        Assert.True(Shows("TEAM 5"));
    }

    [Fact]
    public void Teams_of_two_groups_can_only_be_exchanged()
    {
        var heroes = Teams[0].HeroIds.ToList();
        Game.Change(static player => player.Profile.TeamGroups!.Add(new("2", [.. Enumerable.Range(0, 5).Select(static index => new Profile.Team(index, $"Cast {index}", [.. Enumerable.Repeat("empty", 5)], [])) ], [])));
        Open(new TeamManagementSceneModel());
        World.Tap(View.TeamListButton.Object);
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
        Data.TutorialStates[Config_TutorialConstants.gacha_2_leader] = new(Config_TutorialConstants.gacha_2_leader, TutorialPriority.Main, starting: false, "");
        Me.TutorialStates = [Config_TutorialConstants.gacha_2_leader];
        Open(TeamAddHeroSelectionSceneModel.ModelForTeamHeroEquip(0, 1, 0));
        Assert.Equal(Me.Heroes!.Values.Count(static hero => hero.ConfigHero.RarityId == Data.TutorialOverrides.TutorialLeaderSelectRarity), Framed());

        // The cards return to their pool without the frames.
        Me.TutorialStates = [];
        SceneManager.Instance.PopScene();
        Open(TeamAddHeroSelectionSceneModel.ModelForTeamHeroEquip(0, 1, 0));
        Assert.Equal(0, Framed());
    }
}
