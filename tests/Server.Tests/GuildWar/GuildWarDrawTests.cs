using QV.Config;
using QV.Server;

namespace QV.Tests;

public sealed class GuildWarDrawTests : IDisposable
{
    private const string War = "battle_of_lamps";
    private const int HouseGuilds = 6, DaysOfSeason = 6;

    private static readonly DateTime Monday = new(2026, 1, 5, 15, 0, 0, DateTimeKind.Utc);

    private readonly GameServer _server = GameServer.Start(TestContent.Options);
    private DateTime _now = Monday;

    public GuildWarDrawTests() => _server.Clock.Source = () => _now;

    public void Dispose() => _server.Dispose();

    /// <summary>Guilds of the house have bots, who can fight several matches a day, but only as long as no player has joined.</summary>
    [Fact]
    public void Each_guild_has_a_match_every_day_also_if_players_are_in_all_of_them()
    {
        var players = _server.Query(static game =>
        {
            string[] beginners = [Found(game, "Night Owls", "OWLS"), Found(game, "Stage Mice", "MICE")];
            return MixedGuilds.Create(game, HouseGuilds, HouseGuilds, static _ => { }).Concat(beginners).ToList();
        });
        for (var day = 0; day < DaysOfSeason; day++, _now += TimeSpan.FromDays(1))
            foreach (var id in players)
                _server.Change(game =>
                {
                    var player = game.Find(id)!;
                    player.UpdateGuildWars();
                    Assert.True(player.Profile.GuildWars![War].CurrentMatch is not null, $"{player.Profile.GuildInfo!.Display} has no match on day {day}");
                });
    }

    [Fact]
    public void A_guild_that_plays_after_all_others_has_matches_too()
    {
        var players = _server.Query(static game =>
            MixedGuilds.Create(game, HouseGuilds, HouseGuilds, static _ => { }).Append(Found(game, "Night Owls", "OWLS")).ToList());
        var matches = 0;
        for (var day = 0; day < DaysOfSeason; day++, _now += TimeSpan.FromDays(1))
            foreach (var id in players)
                _server.Change(game =>
                {
                    var player = game.Find(id)!;
                    player.UpdateGuildWars();
                    if (id == players[^1] && player.Profile.GuildWars![War].CurrentMatch is not null) matches++;
                });
        Assert.True(matches >= DaysOfSeason / 3, $"{matches}");
    }

    [Fact]
    public void Nobody_fights_a_guild_that_all_have_left()
    {
        _server.Change(static game => Found(game, "Night Owls", "OWLS"));
        _now += TimeSpan.FromDays(21);
        _server.Change(static game =>
        {
            var player = game.Find(Found(game, "Stage Mice", "MICE"))!;
            player.UpdateGuildWars();
            Assert.NotEqual("Night Owls", player.Profile.GuildWars![War].CurrentMatch!.EnemyGuild.Display);
        });
    }

    /// <summary>Creates an open guild of new players, and returns its leader's id.</summary>
    private static string Found(GameState game, string name, string tag)
    {
        var leader = game.Create();
        var guild = Membership.Create(leader, new(tag, game.Time, name, tag, "", GuildJoinType.AutoJoin, 0, "fly_loft", "", "", [], []));
        while (guild.Members.Count < GuildWarActivity.SmallestGuild) guild.Add(game.Create(), GuildMemberType.Member1);
        return leader.Id;
    }
}
