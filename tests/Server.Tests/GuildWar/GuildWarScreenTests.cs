using QV.Config;
using QV.Profile;
using QV.Server;

namespace QV.Tests;

public sealed class GuildWarScreenTests : ScreenTest
{
    private const string War = "battle_of_lamps";

    public GuildWarScreenTests()
    {
        // The next Tuesday at 15:00 is in the middle of a match.
        var now = DateTime.UtcNow;
        var tuesday = now.Date.AddDays((DayOfWeek.Tuesday - now.DayOfWeek + 7) % 7).AddHours(15);
        Game.Server.Clock.Shift = (tuesday < now ? tuesday.AddDays(7) : tuesday) - now;
        Game.Change(static player => player.Game.FindShared<Guild>("house_btns")!.Add(player, GuildMemberType.Member1));
        Open(new MainMenuSceneModel());
    }

    [Fact]
    public void An_attack_starts_from_the_overview()
    {
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Press("BATTLE NOW!");
        Assert.True(Shows("CURRENT BATTLE"));
        var match = ((GuildWarPlayerListModel)SceneManager.Instance.CurrentSceneModel!).MatchDetails;
        Press(match.TheirPlayers.Where(static player => player.IsAvailableForAttack).MaxBy(static player => player.DefenseTeamPower)!.SocialBasicInfo.Display);
        Press("ATTACK");
        Assert.Equal(Scene.BattleTraversal, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void A_result_comes_before_the_next_battle()
    {
        Game.Server.Clock.Shift += TimeSpan.FromDays(1);
        Game.Poll();
        Open(NavigationUtil.Need($"GuildWarOverview/{War}"));
        Assert.Equal(Scene.GuildWarMatchResult, SceneManager.Instance.CurrentScene);
        Press("CONTINUE");
        Assert.True(Shows("BATTLE NOW!"));
    }

    [Theory]
    [InlineData(0, new[] { 1, 0, 2 })]
    [InlineData(2, new[] { 1, 2, 3 })]
    [InlineData(4, new[] { 2, 4, 3 })]
    [InlineData(-1, new[] { 1, 0, 2 })]
    public void The_own_guild_stands_in_the_middle(int own, int[] expected)
    {
        var positions = new OrderedMap<int, GuildLeaderboardPositionInfo>();
        for (var place = 0; place < 5; place++)
            positions[place] = new(0) { GuildInfo = new($"{place}", DateTimeUTC.Epoc, "", "", "", GuildJoinType.AutoJoin, 0, "", "", "", [], []) };
        Assert.Equal(expected, GuildWarUtils.ArrangePlaces(positions, $"{own}"));
    }
}
