using QV.Config;
using QV.Protocol.Leaderboard;
using QV.Server;
using Leaderboards = QV.Content.Leaderboards;

namespace QV.Tests;

/// <summary>Tests what the members of a guild score for it, of whom most are bots.</summary>
public sealed class ContributionTests : IDisposable
{
    private const string Home = "house_btns";
    private const long Points = 50;

    /// <summary>The masquerade begins on Mondays at noon, and lasts six days.</summary>
    private static readonly DateTime Begins = new(2027, 1, 4, 12, 0, 0, DateTimeKind.Utc);

    private readonly GameServer _server = GameServer.Start(TestContent.Options);
    private readonly string _player;
    private DateTime _now = Begins.AddDays(3);

    public ContributionTests()
    {
        _server.Clock.Source = () => _now;
        _player = _server.Query(static state =>
        {
            var player = state.Create();
            state.FindShared<Guild>(Home)!.Add(player, GuildMemberType.Member1);
            return player.Id;
        });
    }

    public void Dispose() => _server.Dispose();

    [Fact]
    public void Bots_score_for_their_guild_during_the_whole_season()
    {
        Score();
        var before = 0L;
        for (; _now < Begins.AddDays(6.5); _now += TimeSpan.FromHours(9))
        {
            var (list, total) = (List(), ScoreOfGuild());
            Assert.Equal((total, total), (list.TotalScore, list.Positions.Values.Sum(static row => row.Score)));
            Assert.True(total >= before);
            before = total;
        }
        _now = Begins.AddDays(6);
        // One has been away for a month.
        var idle = Assert.Single(List().Positions.Values, static row => row.Score == 0);
        Assert.Contains(idle.Player!.GamerId, _server.Query(static state => state.Rules.AbsentBots));
    }

    [Fact]
    public void The_first_battle_of_a_player_adds_to_what_the_bots_have_scored()
    {
        var before = List();
        Assert.True(before.TotalScore > 0);
        Score();
        Assert.Equal(before.TotalScore + Points, ScoreOfGuild());
    }

    [Fact]
    public void Bots_bring_nothing_from_the_time_before_they_joined()
    {
        Score();
        var bot = _server.Query(static state => state.FindShared<Guild>("house_stars")!.Members.Keys.First(id => !state.Rules.AbsentBots.Contains(id)));
        _server.Change(state => state.FindShared<Guild>(Home)!.Add(state.Find(bot)!, GuildMemberType.Member1));
        Assert.Equal(0, ScoreOfBot());
        _now = Begins.AddDays(6);
        Assert.True(ScoreOfBot() > 0);

        long ScoreOfBot() => List().Positions.Values.Single(row => row.Player!.GamerId == bot).Score;
    }

    [Fact]
    public void What_a_bot_has_scored_stays_with_the_guild_that_it_leaves()
    {
        Score();
        _now = Begins.AddDays(5);
        var before = List().TotalScore;
        _server.Change(static state =>
        {
            var bot = state.FindShared<Guild>(Home)!.Members.Keys.First(id => state.IsBot(id) && !state.Rules.AbsentBots.Contains(id));
            Membership.Create(state.Create(), new("new", DateTimeUTC.Epoc, "New", "NEW", "", GuildJoinType.AutoJoin, 0, "", "", "", [], []))
                .Add(state.Find(bot)!, GuildMemberType.Member1);
        });
        Assert.Equal((before, before), (List().TotalScore, ScoreOfGuild()));
    }

    private void Score() => _server.Change(state => state.Find(_player)!.ScoreBattle(Points, _now));

    private long ScoreOfGuild() => _server.Query(state =>
    {
        new PollSocialData().Handle(new(), state.Find(_player)!);
        return state.FindShared<Guild>(Home)!.Info.GuildLeaderboards[Leaderboards.Troupes].YourGuildScore;
    });

    private GuildLeaderboardFetchMembersResponse List() =>
        _server.Query(state => new ListContributions().Handle(new(Leaderboards.Troupes, Home), state.Find(_player)!));
}
