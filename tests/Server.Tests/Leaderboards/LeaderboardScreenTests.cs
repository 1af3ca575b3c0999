using QV.Content;
using QV.Protocol.Leaderboard;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class LeaderboardScreenTests : ScreenTest
{
    /// <summary>Moves the clock into the main phase of a masquerade, which begins on Mondays at noon.</summary>
    public LeaderboardScreenTests()
    {
        var today = DateTime.UtcNow.Date;
        var wednesday = today.AddDays(((int)DayOfWeek.Wednesday - (int)today.DayOfWeek + 7) % 7).AddHours(12);
        Game.Server.Clock.Shift = wednesday - DateTime.UtcNow;
        Game.Poll();
    }

    [Fact]
    public void A_long_list_is_fetched_page_by_page_while_the_player_scrolls()
    {
        Game.Server.Change(static state =>
        {
            for (var i = 0; i < 300; i++) state.Create().ScoreDamage(Raids.MothQueen, 40_000 + 97 * i, state.Now);
        });
        Game.Change(player => player.ScoreDamage(Raids.MothQueen, 60_000, player.Game.Now));
        var model = (LeaderboardSceneModel)LeaderboardSceneModel.Open(Leaderboards.HallOfMasks)!;
        Open(model);
        Assert.True(Shows("YOU"));

        var (table, requests) = (Driver.Below<TableRect>().Single(), new HashSet<ThriftServer.Response<LeaderboardFetchResponse>>());
        for (var part = 1f; part >= 0; part -= 0.01f)
        {
            table.VerticalNormalizedPosition = part;
            for (var i = 0; i < 3; i++) Game.Pass(0.05);
            Assert.InRange(model.PlayerLeagueDataSource.Responses.Count(static response => !response.Done), 0, 1);
            requests.UnionWith(model.PlayerLeagueDataSource.Responses);
            Game.Until(() => model.PlayerLeagueDataSource.Responses.All(static response => response.Done), "the page");
        }
        Settle();
        Assert.True(Shows("601"));
        Assert.DoesNotContain("---", Texts());
        // A page has 50 rows, and the first ones lead from the middle to the top.
        Assert.InRange(requests.Count, 601 / 50, 601 / 50 + 12);

        var atRest = model.PlayerLeagueDataSource.Responses.First();
        Game.Pass(5);
        Assert.Same(atRest, model.PlayerLeagueDataSource.Responses.First());
    }

    [Fact]
    public void The_tabs_lead_to_the_top_league_and_to_the_rewards_of_all_leagues()
    {
        Game.Change(static player => player.ScoreBattle(1_000, player.Game.Now));
        Open(LeaderboardSceneModel.Open(Leaderboards.Masquerade)!);
        Assert.True(Shows("YOU") && Shows("Champion"));
        Press("OPAL");
        Assert.False(Shows("YOU"));
        Press("LEAGUES");
        Assert.True(Shows("Ember Quill"));
        Press("TIN");
        Press("Champion");
        Assert.Equal(Scene.LeaderboardLeagueRewards, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void Guilds_have_a_list_of_their_own_with_what_each_member_has_won()
    {
        Game.Change(static player =>
        {
            player.Game.FindGuildByName("Lantern Menders")!.Add(player, Config.GuildMemberType.Member1);
            player.ScoreBattle(1_234, player.Game.Now);
        });
        Open(GuildLeaderboardSceneModel.Open(Leaderboards.Troupes)!);
        Assert.True(Shows("Lantern Menders"));
        Press("YOUR GUILD");
        Assert.True(Shows("1,234"));

        // Screens of a guild war open the same list with the war's own countdown.
        Assert.Contains("Ends:", Navigation().SubtitleText.Text, StringComparison.Ordinal);
        SceneManager.Instance.PopScene();
        Settle();
        var war = (GuildLeaderboardSceneModel)GuildLeaderboardSceneModel.Open(Leaderboards.Troupes)!;
        war.GuildWarActivityId = Me.GuildWars!.Keys.First();
        Open(war);
        Press("YOUR GUILD");
        Assert.Contains("War", Navigation().SubtitleText.Text, StringComparison.Ordinal);

        // Touring troupes are on the list only, and have members as soon as somebody looks.
        Press("GRAND TOUR");
        Press("The Rainy Day Players");
        Assert.Equal(Scene.GuildDetails, SceneManager.Instance.CurrentScene);
        Assert.NotEmpty(Driver.Below<SocialBasicInfoView>());
    }

    private static NavigationBar Navigation() => ChromeManager.Instance.NavigationBarForLayout(NavigationBarLayout.TitleAndSubtitle, "GUILDLEADERBOARD");
}
