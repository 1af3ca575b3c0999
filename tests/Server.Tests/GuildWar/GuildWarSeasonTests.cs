using QV.Config;
using QV.Profile;
using QV.Protocol.GuildWar;
using QV.Server;

namespace QV.Tests;

public sealed class GuildWarSeasonTests : IDisposable
{
    private static readonly DateTime Tuesday = new(2026, 1, 6, 15, 0, 0, DateTimeKind.Utc);

    private readonly TestGame _game = new(now: Tuesday);
    private DateTime _now = Tuesday;

    public GuildWarSeasonTests()
    {
        _game.Server.Clock.Source = () => _now;
        _game.SignIn();
    }

    public void Dispose() => _game.Dispose();

    private static Profile.Player Me => ProfileManager.Player!;

    [Fact]
    public void Guilds_have_a_new_match_each_day_against_the_defenders_of_its_beginning()
    {
        _game.Poll();
        Assert.Empty(Me.GuildWars ?? []);
        var first = Me.Heroes!.Keys.First();
        _game.Send(new GuildWarSetTeamRequest([first], []));
        _game.Change(player => Membership.Create(player, new GuildInfo("lamps", DateTimeUTC.Epoc, "The Lamps", "", "", GuildJoinType.InviteOnly, 0, "", "", "", [], [])));
        var match = Me.GuildWars!.Values.Single().CurrentMatch!;
        _game.Send(new GuildWarSetTeamRequest([.. Me.Heroes.Keys.Take(3)], []));
        var details = _game.Send(new GuildWarMatchDetailsRequest(match.MatchId));
        Assert.Equal([first], details.OurPlayers!.Single().Heroes.Select(static hero => hero.HeroId));
        var start = _game.Send(new GuildWarBattleStartRequest(match.MatchId, details.TheirPlayers![0].SocialBasicInfo.GamerId, 0) { GroupIndex = 0 });
        Assert.NotEmpty(start.MissionWaves);

        _now = Tuesday.AddDays(1);
        _game.Poll();
        var info = Me.GuildWars.Values.Single();
        Assert.Equal((match.MatchId, false), (info.PreviousMatchId, info.CurrentMatch!.MatchId == match.MatchId));
        Assert.Equal(3, _game.Send(new GuildWarMatchDetailsRequest(info.CurrentMatch.MatchId)).OurPlayers!.Single().Heroes.Count);
    }

    [Theory]
    [InlineData(1, "won|Victory|knew it")]
    [InlineData(0, "lost|lunch|better")]
    public void The_guild_talks_about_the_result_of_a_match(int loser, string expected)
    {
        _game.Change(static player => player.Game.FindShared<Server.Guild>("house_btns")!.Add(player, GuildMemberType.Member1));
        var match = Me.GuildWars!.Values.Single().CurrentMatch!.MatchId;
        _game.Change(player => player.Game.FindShared<SharedGuildWar>(match)!.Sides[loser].Players[0].HeroesKilled[0] = true);
        _now = Tuesday.AddDays(1);
        _game.Poll();
        _now += TimeSpan.FromMinutes(1);
        _game.Poll();
        Assert.Contains(Me.AllGuildChatMessages, line => System.Text.RegularExpressions.Regex.IsMatch(line.Message, expected));
    }

    [Fact]
    public void Defenders_are_owned_and_stand_in_one_slot()
    {
        var heroes = Me.Heroes!.Keys.Take(2).ToList();
        _game.Send(new GuildWarSetTeamRequest([heroes[0], "stranger", heroes[1], heroes[0]], ["nothing"]));
        Assert.Equal([heroes[0], "empty", heroes[1], "empty", "empty"], Me.GuildWarDefenderTeamInfo!.HeroIds);
        Assert.All(Me.GuildWarDefenderTeamInfo.RelicIds, static relic => Assert.Equal("empty", relic));
        Assert.NotNull(_game.Refusal(new GuildWarSetTeamRequest([.. Enumerable.Repeat("", 6)], [])));
    }
}
