using QV.Protocol;

namespace QV.Tests;

/// <summary>Tests edits of teams before and while they are sent to the server.</summary>
public sealed class TeamUtilTests : ScreenTest
{
    private static TeamUtil Teams => TeamUtil.Instance;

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
        Game.Until(() => response.Done, "the server");
        Game.Change(player =>
        {
            foreach (var team in player.Profile.TeamGroups![0].Teams) team.LastUsedSituations = team.TeamIndex == 2 ? [raid] : [];
        });
        Assert.Equal((0, 2), Teams.GetTeamIndexForSituation(battle));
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
}
