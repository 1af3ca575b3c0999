using QV.Config;
using QV.Protocol.Leaderboard;
using QV.Server;
using Player = QV.Server.Player;

namespace QV.Tests;

/// <summary>Tests the prizes of guild seasons when members change places before everybody is paid.</summary>
public sealed class GuildPrizeTests : IDisposable
{
    private const string First = "first", Second = "second";

    /// <summary>The masquerade begins on Mondays at noon, and lasts six days.</summary>
    private static readonly DateTime Begins = new(2027, 1, 4, 12, 0, 0, DateTimeKind.Utc);

    private readonly GameServer _server = GameServer.Start(TestContent.Options);
    private readonly string _leader, _member;
    private DateTime _now = Begins.AddHours(1);

    public GuildPrizeTests()
    {
        _server.Clock.Source = () => _now;
        (_leader, _member) = _server.Query(state =>
        {
            var (leader, member) = (state.Create(), state.Create());
            leader.Stats.Level = member.Stats.Level = 30;
            Found(First, leader).Add(member, GuildMemberType.CoLeader);
            foreach (var player in new[] { leader, member }) player.ScoreBattle(400_000, _now);
            return (leader.Id, member.Id);
        });
    }

    public void Dispose() => _server.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_leads_a_guild_at_the_end_of_the_season_gets_the_prize_for_leaders(bool isPaidBefore)
    {
        _now = Begins.AddDays(7);
        if (isPaidBefore) PrizesOf(_leader);
        _server.Change(state => new EditMemberType().Handle(new(_member, GuildMemberType.Leader), state.Find(_leader)!));
        Assert.DoesNotContain("raid_tickets", PrizesOf(_member).Single());
        Assert.Contains("raid_tickets", PrizesOf(_leader).Single());
    }

    [Fact]
    public void Who_changes_the_guild_during_a_season_gets_one_prize()
    {
        _server.Change(state =>
        {
            var member = state.Find(_member)!;
            member.LeaveGuild();
            Found(Second, state.Create()).Add(member, GuildMemberType.Member1);
            member.ScoreBattle(10, _now);
        });
        _now = Begins.AddDays(7);
        Assert.Contains("old_crate", PrizesOf(_member).Single());
    }

    /// <param name="daysAway">The days since the member's last visit when the season begins.</param>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(13, 1)]
    [InlineData(60, 0)]
    public void Members_who_have_scored_nothing_get_the_prize_unless_they_have_long_been_away(int daysAway, int prizes)
    {
        var idle = Join();
        _server.Change(state => state.Database.Run("UPDATE players SET active = ?2 WHERE id = ?1", idle, Begins.AddDays(-daysAway).UnixSeconds));
        _now = Begins.AddDays(7);
        Assert.Equal(Enumerable.Repeat(PrizesOf(_member).Single(), prizes), PrizesOf(idle));
    }

    [Fact]
    public void Who_joins_a_guild_when_the_season_is_over_gets_no_prize()
    {
        _now = Begins.AddDays(6).AddMinutes(5);
        var late = Join();
        _now = Begins.AddDays(7);
        Assert.Empty(PrizesOf(late));
        Assert.Single(PrizesOf(_member));
    }

    /// <param name="days">The season lasts six days.</param>
    [Theory]
    [InlineData(1)]
    [InlineData(7)]
    public void Who_has_scored_for_a_guild_gets_the_prize_of_the_season_also_if_it_has_closed(int days)
    {
        _now = Begins.AddDays(days);
        _server.Change(state => new KickMember().Handle(new() { GamerId = _member }, state.Find(_leader)!));
        _server.Change(state => new LeaveGuild().Handle(new(), state.Find(_leader)!));
        Assert.Null(_server.Query(static state => state.FindShared<Guild>(First)));
        _now = Begins.AddDays(7);
        Assert.Contains("old_crate", PrizesOf(_member).Single());
    }

    [Fact]
    public void A_closed_guild_stays_on_the_list_until_the_season_has_paid()
    {
        _server.Change(state => new KickMember().Handle(new() { GamerId = _member }, state.Find(_leader)!));
        _server.Change(state => new LeaveGuild().Handle(new(), state.Find(_leader)!));
        Assert.Equal((400_000L * 2, "Disbanded guild"), FirstPlace());
        _now = Begins.AddDays(7);
        foreach (var player in new[] { _leader, _member }) Assert.Single(PrizesOf(player));

        (long, string) FirstPlace() => _server.Query(state =>
        {
            var request = new GuildLeaderboardFetchPageRequest { GuildLeaderboardId = "masquerade_troupes", GuildLeaderboardLeagueId = "copper" };
            var first = new FetchGuildLeaderboardPage().Handle(request, state.Find(_member)!).Positions[0];
            return (first.Score, first.GuildInfo!.Display);
        });
    }

    /// <summary>Adds a player to the first guild.</summary>
    private string Join() => _server.Query(state =>
    {
        var player = state.Create();
        state.FindShared<Guild>(First)!.Add(player, GuildMemberType.Member1);
        return player.Id;
    });

    private static Guild Found(string id, Player leader) =>
        Membership.Create(leader, new(id, DateTimeUTC.Epoc, $"The {id} troupe", id, "", GuildJoinType.AutoJoin, 0, "", "", "", [], []));

    /// <summary>Returns the rewards of each letter about the season of guilds.</summary>
    private List<string[]> PrizesOf(string id) => _server.Query(state =>
    {
        var player = state.Find(id)!;
        new PollSocialData().Handle(new(), player);
        return player.Profile.InboxMessages!.FindAll(static letter => letter.Title.StartsWith("Masquerade of the Troupes", StringComparison.Ordinal))
            .ConvertAll(static letter => letter.Rewards.Select(static reward => reward.Id).ToArray());
    });
}
