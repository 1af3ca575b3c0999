using QV.Config;
using QV.Content;
using QV.Protocol;
using QV.Protocol.Guild;
using QV.Server;

namespace QV.Tests;

public sealed class BotTests
{
    [Fact]
    public void All_bots_have_a_complete_profile_that_a_client_can_show()
    {
        using var game = TestGame.Start();
        var (data, bots) = (ConfigManager.Data, game.Server.Query(static state => state.Rules.Bots.Select(static bot => bot.BasicInfo!.GamerId).ToList()));
        Assert.Equal(65, bots.Count);
        Assert.All(bots, id =>
        {
            var player = game.Send(new ProfileFetchRequest(id)).Player;
            player.Setup(data);
            Assert.True(player.Bio!.DescriptionDisplay.Length > 0 && data.Locations.ContainsKey(player.Bio.LocationId)
                && player.BasicInfo!.Created is not null);
            Assert.Equal(5, player.TeamGroups![0].Teams[0].HeroIds.Count(player.Heroes!.ContainsKey));
            Assert.Contains(player.FeaturedHeroes!, player.Heroes!.ContainsKey);
            Assert.All(player.Heroes!.Values,
                static hero => Assert.True(hero.ConfigHero is not null && hero.Level < hero.ConfigHero.LevelMax && hero.Attack > 0));
            Assert.All(player.TeamGroups[0].Teams[0].RelicIds, relic => Assert.True(relic == "empty" || player.Relics![relic].ConfigRelic is not null));
        });
        Assert.DoesNotContain(game.Log, static line => line.StartsWith("Error", StringComparison.Ordinal));
    }

    [Fact]
    public void There_are_guilds_of_all_sizes_and_ways_to_join_each_with_members_of_all_levels()
    {
        using var game = TestGame.Start();
        var guilds = game.Server.Query(static state => state.Rules.Guilds.Select(static guild => guild.Info.Display).ToList())
            .ConvertAll(name => game.Send(new GuildSearchRequest(name)).Guild!);
        Assert.Equal([12, 11, 10, 9, 8, 7], guilds.Select(static guild => guild.MemberCount));
        Assert.Equal([2, 3, 1], Enum.GetValues<GuildJoinType>().Select(type => guilds.Count(guild => guild.JoinType == type)));
        Assert.All(guilds, guild =>
        {
            var members = game.Send(new GuildMembersListRequest(guild.GuildId)).Members;
            Assert.Equal(guild.MemberCount, members.Count);
            Assert.True(members.Min(static member => member.LeaderLevel) < 20 && members.Max(static member => member.LeaderLevel) > 40);
        });
    }

    [Fact]
    public void Somebody_is_always_online_in_a_guild_and_one_member_never()
    {
        using var game = TestGame.Start();
        for (var hour = 0; hour < 24; hour++, game.Server.Clock.Shift += TimeSpan.FromMinutes(61))
        {
            var now = game.Server.Query(static state => state.Now);
            var ages = game.Send(new GuildMembersListRequest("house_btns")).Members.ConvertAll(member => now - member.LastActivity.ToDateTime());
            Assert.InRange(ages.Count(static age => age < TimeSpan.FromMinutes(15)), 2, 5);
            Assert.Single(ages, static age => age > TimeSpan.FromDays(30));
        }
    }

    [Fact]
    public void A_release_without_a_bot_neither_locks_out_who_waits_for_its_answer_nor_leaves_its_guild_without_a_leader()
    {
        const string device = "mine", guild = "house_btns";
        var folder = Directory.CreateTempSubdirectory("vantorial-players-");
        try
        {
            var options = TestContent.Options with { Players = Path.Combine(folder.FullName, "players.db") };
            var leader = "";
            using (var server = GameServer.Start(options))
            using (var game = new TestGame(server, device: device))
            {
                game.SignIn();
                leader = LeaderOf(guild, server);
                game.Send(new InviteFriendRequest(leader));
            }
            var book = Book.Write();
            book.Rules.Bots.RemoveAll(bot => bot.BasicInfo!.GamerId == leader);
            book.Rules.Guilds.Find(static home => home.Info.GuildId == guild)!.Members.Remove(leader);
            using var updated = GameServer.Start(options with
            {
                Content = TestContent.Pack(book),
                Clock = new() { Source = static () => TestContent.Noon().AddHours(1) },
            });
            using var again = new TestGame(updated, device: device);
            again.SignIn();
            Assert.Contains(LeaderOf(guild, updated), book.Rules.Bots.Select(static bot => bot.BasicInfo!.GamerId));
        }
        finally { folder.Delete(recursive: true); }

        static string LeaderOf(string guild, GameServer server) => server.Query(state => state.FindShared<Server.Guild>(guild)!.Members
            .Single(member => member.Value.MemberType == state.Config.GuildSettings.GuildLeaderType).Key);
    }

    [Fact]
    public void A_release_can_rename_guilds_of_bots_and_move_their_leaders_without_locking_out_players()
    {
        // A guild war runs.
        using var server = GameServer.Start(TestContent.Options with { Clock = new() { Source = static () => new(2026, 1, 6, 15, 0, 0, DateTimeKind.Utc) } });
        var players = new List<string>();
        server.Change(game =>
        {
            var homes = game.Rules.Guilds;
            for (var i = 0; i < 2; i++)
            {
                var player = game.Create();
                player.Stats.Level = 10;
                players.Add(player.Id);
            }
            game.FindShared<Server.Guild>(homes[^1].Info.GuildId)!.Add(game.Find(players[0])!, GuildMemberType.Member1);

            // The leader of a new guild stays in the former one, whose other bots go on.
            var (leader, heir) = (homes[0].Members.Keys.First(), homes[0].Members.Keys.ElementAt(1));
            var free = game.Rules.Bots.Select(static bot => bot.BasicInfo!.GamerId).First(id => !homes.Exists(home => home.Members.ContainsKey(id)));
            homes[0].Members.Remove(leader);
            homes[0].Members[heir] = GuildMemberType.Leader;
            homes.Insert(0, new(new("house_new", game.Time, "New House", "NEW", "", GuildJoinType.Request, 0, "", "", "", [], []),
                new() { [leader] = GuildMemberType.Leader, [free] = GuildMemberType.Member1 }));
            // The bots of the last one stay with the player.
            foreach (var home in (BotGuild[])[homes[2], homes[^1]])
                (home.Info.GuildId, home.Info.Display, home.Info.DisplayTag) = ($"{home.Info.GuildId}_2", $"{home.Info.Display} 2", $"{home.Info.DisplayTag}2");
            BotAccounts.Update(game);
        });
        for (var hour = 0; hour < 3; hour++, server.Clock.Shift += TimeSpan.FromHours(1))
            foreach (var id in players) server.Change(game => new PollSocialData().Handle(new(), game.Find(id)!));
        Assert.Equal([1, 12, 11, 10, 9, 8, 0], server.Query(static game => game.Rules.Guilds.ConvertAll(home =>
        {
            var members = game.FindShared<Server.Guild>(home.Info.GuildId)?.Members.Values;
            Assert.True(members?.Count(static member => member.MemberType == GuildMemberType.Leader) is null or 1);
            return members?.Count ?? 0;
        })));
    }

    [Fact]
    public void Players_of_all_levels_find_at_least_six_strangers_of_their_strength()
    {
        using var game = TestGame.Start();
        for (var level = 0; level < 60; level += 3)
        {
            game.Change(player => player.Heroes.Values.First().Level = level);
            var strangers = game.Send(new FetchStrangersRequest("moonlit_meadow_1")).Strangers;
            Assert.InRange(strangers.Count, 6, 9);
            Assert.All(strangers, stranger => Assert.InRange(stranger.LeaderLevel, level - 10, level + 6));
        }
    }
}
