using QV.Protocol;

namespace QV.Tests;

/// <summary>Tests edits of teams before and while they are sent to the server.</summary>
public sealed class TeamUtilTests : ScreenTest
{
    private static TeamUtil Teams => TeamUtil.Instance;

    /// <summary>The name of the first team.</summary>
    private string NameOnServer => Game.Server.Query(state => state.Find(Game.Transport.ActiveSession!.GamerId)!.Profile.TeamGroups![0].Teams[0].Display);

    [Theory]
    [InlineData(0, 2, "BACDE")]
    [InlineData(3, 1, "ADBCE")]
    [InlineData(1, 5, "ACDEB")]
    [InlineData(2, 2, "ABCDE")]
    public void A_team_moves_before_the_one_that_it_is_dropped_on(int from, int to, string order)
    {
        foreach (var (index, team) in Teams.GetTeamGroup(0).Teams.Index()) team.Display = $"{(char)('A' + index)}";
        Teams.MoveTeamInGroup(from, to, groupIndex: 0);
        Assert.Equal(order, string.Concat(Teams.GetTeamGroup(0).Teams.Select(team => team.Display)));
        Assert.Equal([0, 1, 2, 3, 4], Teams.GetTeamGroup(0).Teams.Select(team => team.TeamIndex));
    }

    [Fact]
    public void Each_kind_of_battle_keeps_its_last_team_until_the_server_changes_it()
    {
        var raid = Data.Situations.Keys.First();
        var battle = new Config.Mission { SituationIds = [raid] };
        Assert.Equal((0, 0), Teams.GetTeamIndexForSituation(battle));
        Teams.SetTeamGroupForSituation(0, 3, battle, sync: true);
        UIPreferences.Instance.DefaultTeamIndex = 1;
        Assert.Equal((0, 3), Teams.GetTeamIndexForSituation(battle));
        Assert.Equal((0, 1), Teams.GetTeamIndexForSituation(new Config.Mission { SituationIds = [] }));

        var response = Teams.SyncServerIfNeeded()!;
        Assert.Null(Teams.SyncServerIfNeeded());
        Driver.Until(() => response.Done, "the server");
        Game.Change(player =>
        {
            foreach (var team in player.Profile.TeamGroups![0].Teams) team.LastUsedSituations = team.TeamIndex == 2 ? [raid] : [];
        });
        Assert.Equal((0, 2), Teams.GetTeamIndexForSituation(battle));
    }

    [Fact]
    public void Missions_and_dungeons_keep_their_team_while_other_battles_use_another()
    {
        var mission = Data.Missions.Values.First();
        Teams.SetTeamGroupForSituation(0, 3, mission, sync: true);
        Teams.SetTeamGroupForSituation(0, 1, Data.PracticeBattleSettings, sync: true);
        Assert.Equal((0, 3), Teams.GetTeamIndexForSituation(mission));
        Assert.Equal((0, 3), Teams.GetTeamIndexForSituation(Data.DungeonQuests.Values.First()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_team_chosen_for_a_battle_that_never_starts_stays_out_of_the_profile(bool hasUpdate)
    {
        if (hasUpdate) Game.Change(static player => player.Profile.TeamGroups![0].Teams[4].LastUsedSituations = []);
        Teams.SetTeamGroupForSituation(0, 3, new Config.Mission { SituationIds = [Data.Situations.Keys.First()] }, sync: false);
        Assert.Empty(Me.TeamGroups![0].LastUsedSituations);
        Assert.Null(Me.TeamGroups[0].Teams[3].LastUsedSituations);
    }

    [Fact]
    public void Edits_survive_a_response_that_changes_other_teams()
    {
        var hero = Me.Heroes!.Values.First();
        Teams.EquipHero(0, 1, 2, hero);
        Teams.SetTeamDisplay(0, 1, "Lantern Crew");
        Game.Change(player => player.Profile.TeamGroups![0].Teams[4].Display = "Understudies");
        Assert.Equal("Lantern Crew", Teams.GetTeam(0, 1).Display);
        Assert.True(Teams.NeedsServerSync);
        Game.Send(new EquipTeamGroupsRequest(Teams.TeamGroupList));
        Assert.Equal(hero.HeroId, Me.TeamGroups![0].Teams[1].HeroIds[2]);
    }

    [Fact]
    public void Edits_are_sent_although_the_player_stays_on_the_screen()
    {
        Teams.SetTeamDisplay(0, 0, "Lantern Crew");
        Driver.Pass(0.5);
        Assert.Equal("", NameOnServer);
        Driver.Until(() => NameOnServer == "Lantern Crew", "the edit on the server");
        Assert.False(Teams.NeedsServerSync);
    }

    [Fact]
    public void Edits_are_sent_when_the_game_is_closed()
    {
        Teams.SetTeamDisplay(0, 0, "Lantern Crew");
        var isSaved = World.Service<Features>().Closing();
        Assert.False(isSaved());
        Driver.Until(isSaved, "the server");
        Assert.Equal("Lantern Crew", NameOnServer);
    }

    [Fact]
    public void An_edit_during_a_sync_is_neither_sent_with_it_nor_undone_by_its_response()
    {
        var heroes = Me.Heroes!.Values.ToList();
        Teams.EquipHero(0, 1, 0, heroes[0]);
        var first = Teams.SyncServerIfNeeded()!;
        Teams.EquipHero(0, 1, 0, heroes[1]);
        var second = Teams.SyncServerIfNeeded()!;
        Driver.Until(() => first.Done, "the server");
        Assert.Equal((heroes[0].HeroId, heroes[1].HeroId), (Me.TeamGroups![0].Teams[1].HeroIds[0], Teams.GetTeam(0, 1).HeroIds[0]));
        Driver.Until(() => second.Done, "the server");
        Assert.Equal(heroes[1].HeroId, Me.TeamGroups![0].Teams[1].HeroIds[0]);
    }

    [Fact]
    public void A_new_level_of_the_subscription_brings_its_teams_at_once()
    {
        Game.Change(static player =>
        {
            (player.Profile.VipInfo ??= new()).Active = true;
            player.Grant(new Profile.Reward(Data.VipSettings.VipXpCurrencyId, Config.LootItemType.Currency, Data.VipLevelCurve[2].Xp));
        });
        Assert.Equal((1, 5), (Teams.TeamGroupList.Count, Teams.GetTeamGroup(0).Teams.Count));
        var older = Teams.TeamGroupList.ConvertAll(static group => group.Clone());
        Game.Send(new Protocol.Vip.VipClaimLevelUpRequest());
        Assert.Equal((2, 6), (Teams.TeamGroupList.Count, Teams.GetTeamGroup(0).Teams.Count));

        // A sync that was queued before doesn't know the new teams.
        older[0].Teams[0].Display = "Lantern Crew";
        Game.Send(new EquipTeamGroupsRequest(older));
        Assert.Equal((2, 6, "Lantern Crew"), (Me.TeamGroups!.Count, Me.TeamGroups[0].Teams.Count, Me.TeamGroups[0].Teams[0].Display));
    }

    [Fact]
    public void An_edit_that_the_server_has_refused_ends_with_the_restart()
    {
        Teams.SetTeamDisplay(0, 0, new('a', 99));
        Teams.SyncServerIfNeeded();
        Press("RETRY");
        Driver.Until(static () => Teams.GetTeam(0, 0).Display == "", "the teams of the server");
        Assert.False(Teams.NeedsServerSync);
    }

    [Theory]
    [InlineData(true, 0, "Unlocks at VIP Rank 3", "This takes level 3 in the Royal Box.", "ROYAL BOX")]
    [InlineData(false, 0, "Requires Active VIP", "This takes level 3 in the Royal Box.", "ROYAL BOX")]
    [InlineData(false, 2, "Requires Active VIP", "This is for guests with a seat there.", "€4.99")]
    public void A_subscription_is_only_sold_for_a_locked_group_that_it_brings(bool isSubscribed, int level, string reason, string explanation, string way)
    {
        Game.Change(player =>
        {
            player.StartVipTrial();
            if (!isSubscribed) player.EndVip();
            player.Stats.VipLevel = level;
        });
        ModalManager.Instance.PushModal(new TeamGroupModalModel(0));
        Settle();
        Press(reason);
        Assert.Equal((true, true), (Shows(explanation), Shows(way)));
    }

    [Fact]
    public void The_page_about_levels_of_the_subscription_opens_in_place_of_the_groups()
    {
        ModalManager.Instance.PushModal(new TeamGroupModalModel(0));
        Settle();
        Press("Requires Active VIP");
        Press("ROYAL BOX");
        Settle();
        Assert.Equal((Scene.VipDetails, false), (SceneManager.Instance.CurrentScene, ModalManager.Instance.ModalIsActive));
    }
}
