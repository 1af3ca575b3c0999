using Microsoft.Data.Sqlite;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Server;

namespace QV.Tests;

/// <summary>Damage inside of stored records, which SQLite doesn't notice.</summary>
public sealed class DamagedRecordTests : IDisposable
{
    private const string Device = "mine", Repaired = "Saved game repaired", IsMine = "player IN (SELECT id FROM players WHERE bot = 0)";

    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-players-").FullName;
    private readonly List<string> _log = [];

    private string Players => Path.Combine(_folder, "players.db");

    private GameServer Start() => GameServer.Start(TestContent.Options with { Players = Players, Log = _log.Add });

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_damaged_record_comes_from_the_newest_backup_that_has_it_intact_and_the_player_is_told_once()
    {
        Play(static player => player.Currencies["gems"].Amount = 50);
        // The clock was ahead.
        BackUp(hoursAgo: -1000);
        Play(static player => player.Currencies["gems"].Amount = 100);
        BackUp(hoursAgo: 3);
        Play(static player => player.Currencies["gems"].Amount = 200);
        BackUp(hoursAgo: 2);
        Play(static player =>
        {
            player.Currencies["gems"].Amount = 300;
            player.Stats.Level = 7;
        });
        Damage("members", $"member = 20 AND {IsMine}");
        BackUp(hoursAgo: 1);

        using var server = Start();
        using (var game = new TestGame(server, device: Device))
        {
            game.StartSignIn();
            game.UntilPopup(Repaired);
            game.Screens.Press("CONTINUE");
            game.Until(() => ProfileManager.Player is not null, "the profile");
            // The other records are newer than the backup.
            Assert.Equal((200, 7), (game.AmountOf("gems"), ProfileManager.Player.Stats!.Level));
        }
        using var again = new TestGame(server, device: Device);
        again.SignIn();
        Assert.Null(again.Screens.Popup);
    }

    [Fact]
    public void A_running_game_learns_of_what_came_from_a_backup()
    {
        Play(static player => player.Currencies["gems"].Amount = 100);
        BackUp(hoursAgo: 2);
        using var server = Start();
        using var game = new TestGame(server, device: Device);
        game.SignIn();
        game.Change(static player => player.Currencies["gems"].Amount = 200);
        Damage("members", $"member = 20 AND {IsMine}");
        game.Queue(new PollSocialDataRequest());
        game.UntilPopup(Repaired);
        game.Screens.Press("CONTINUE");
        game.Poll();
        using var entered = game.World.Enter();
        Assert.Equal((100, 100), (game.AmountOf("gems"), ProfileManager.Player.Currencies!["gems"].Amount));
    }

    [Theory]
    [InlineData("UPDATE members SET value = 'text' WHERE member = 40 AND " + IsMine)]
    [InlineData("UPDATE members SET player = replace(player, substr(player, 5, 3), '###') WHERE member = 40 AND " + IsMine)]
    [InlineData("UPDATE members SET member = 41 WHERE member = 40 AND " + IsMine)]
    [InlineData("UPDATE players SET id = replace(id, substr(id, 5, 3), '###') WHERE bot = 0")]
    [InlineData("UPDATE devices SET token = replace(token, substr(token, 5, 3), '###')")]
    public void Records_with_a_damaged_type_or_key_are_repaired_too(string damage)
    {
        Play(static player => player.Stats.Level = 7);
        var heroes = Play(static player =>
        {
            player.Grant(Reward.FromConfig(LootItemType.Hero, "r4_fire_artificer", 1));
            return player.Heroes.Count;
        });
        BackUp(hoursAgo: 1);
        Run(damage);
        using var server = Start();
        using var game = new TestGame(server, device: Device);
        game.StartSignIn();
        game.UntilPopup(Repaired);
        game.Screens.Press("CONTINUE");
        game.Until(() => ProfileManager.Player is not null, "the profile");
        Assert.Equal((7, heroes), (ProfileManager.Player.Stats!.Level, ProfileManager.Player.Heroes!.Count));
    }

    [Fact]
    public void A_damaged_record_is_repaired_although_bots_fail_in_the_same_request()
    {
        var id = Play(static player => player.Id);
        BackUp(hoursAgo: 1);
        Damage("members", $"player = '{id}' AND member = 40");
        using var server = Start();
        server.Change(game =>
        {
            game.Rules.Talk.Conversations[0].Lines.Clear();
            foreach (var guild in game.Rules.Guilds.Select(static guild => guild.Info.GuildId))
            {
                game.PlanAt<Converse>(guild, due: 0);
                game.PerformDue(guild);
            }
            Assert.NotEmpty(game.Find(id)!.Heroes);
        });
    }

    /// <summary>The guild's backup is older than its members.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_damaged_guild_has_the_members_that_it_had_before(bool hasBackup)
    {
        const string house = "house_btns";
        string[] players = [];
        var bots = 0;
        using (var server = Start())
            server.Change(game =>
            {
                players = [game.Create().Id, game.Create().Id, game.Create().Id];
                var guild = game.FindShared<Server.Guild>(house)!;
                bots = guild.Members.Count;
                foreach (var id in players[..2]) guild.Add(game.Find(id)!, GuildMemberType.Member1);
            });
        BackUp(hoursAgo: 1);
        using (var server = Start())
            server.Change(game =>
            {
                game.Find(players[1])!.LeaveGuild();
                game.FindShared<Server.Guild>(house)!.Add(game.Find(players[2])!, GuildMemberType.Member1);
            });
        Damage("shared", $"kind = 'Guild' AND id = '{house}'");
        if (!hasBackup) Array.ForEach(Backups(), File.Delete);
        using var again = Start();
        again.Change(game =>
        {
            Assert.Equal([true, false, true], players.Select(id => game.Find(id)!.FindGuild() is not null));
            var guild = game.FindShared<Server.Guild>(house)!;
            Assert.Equal((bots + 2, bots + 2), (guild.Members.Count, guild.Info.MemberCount));
        });
        Assert.StartsWith($"Guild of {house}", Assert.Single(_log), StringComparison.Ordinal);
    }

    /// <summary>In the backup, the leader is somebody who has left the guild since.</summary>
    [Fact]
    public void A_guild_that_comes_from_a_backup_with_its_members_has_a_leader()
    {
        var (founder, heir, guild) = ("", "", "owls");
        using (var server = Start())
            server.Change(game =>
            {
                (founder, heir) = (game.Create().Id, game.Create().Id);
                Membership.Create(game.Find(founder)!, new(guild, DateTimeUTC.Epoc, "Night Owls", "OWLS", "", GuildJoinType.AutoJoin, 0, "", "", "", [], []))
                    .Add(game.Find(heir)!, GuildMemberType.Member1);
            });
        // The server makes no newer one.
        BackUp(hoursAgo: 0);
        using (var server = Start()) server.Change(game => game.Find(founder)!.LeaveGuild());
        Damage("shared", $"kind = 'Guild' AND id = '{guild}'");
        Damage("members", $"player = '{heir}'");
        using var again = Start();
        again.Change(game =>
        {
            var (id, member) = Assert.Single(game.FindShared<Server.Guild>(guild)!.Members);
            Assert.Equal((heir, game.Config.GuildSettings.GuildLeaderType), (id, member.MemberType));
        });
    }

    [Fact]
    public void A_player_from_a_backup_is_in_the_guild_that_has_the_player_now()
    {
        var id = "";
        using (var server = Start())
            server.Change(game =>
            {
                id = game.Create().Id;
                game.FindShared<Server.Guild>("house_btns")!.Add(game.Find(id)!, GuildMemberType.Member1);
            });
        BackUp(hoursAgo: 1);
        using (var server = Start())
            server.Change(game =>
            {
                game.Find(id)!.LeaveGuild();
                game.FindShared<Server.Guild>("house_lamp")!.Add(game.Find(id)!, GuildMemberType.Member1);
            });
        Damage("members", $"player = '{id}'");
        using var again = Start();
        again.Change(game =>
        {
            Assert.Equal("house_lamp", game.Find(id)!.FindGuild()?.Info.GuildId);
            Assert.DoesNotContain(id, game.FindShared<Server.Guild>("house_btns")!.Members.Keys);
        });
    }

    /// <summary>Each record refers to a text that it doesn't have.</summary>
    [Fact]
    public void Records_that_were_damaged_before_they_had_checksums_lock_nobody_out()
    {
        Play(static player => player.Game.FindShared<Server.Guild>("house_btns")!.Add(player, GuildMemberType.Member1));
        Run("UPDATE players SET card = x'00180500'; UPDATE shared SET value = x'001C18050000' WHERE kind IN ('Guild', 'Agenda')");
        Assert.Equal("house_btns", Play(static player => player.FindGuild()?.Info.GuildId));
        Assert.Contains(_log, static line => line.StartsWith("Guild of house_btns can't be read", StringComparison.Ordinal));
    }

    [Fact]
    public void Friends_from_a_backup_are_those_who_are_friends_now()
    {
        string[] players = [];
        using (var server = Start())
            server.Change(game =>
            {
                players = [game.Create().Id, game.Create().Id, game.Create().Id];
                Befriend(game, players[0], players[1]);
            });
        BackUp(hoursAgo: 1);
        using (var server = Start())
            server.Change(game =>
            {
                new RemoveFriend().Handle(new(players[1]), game.Find(players[0])!);
                Befriend(game, players[0], players[2]);
            });
        Damage("members", $"member = 50 AND player = '{players[0]}'");
        using var again = Start();
        Assert.Equal([players[2]], again.Query(game => game.Find(players[0])!.Friends.Keys.ToArray()));

        static void Befriend(GameState game, string first, string second)
        {
            new InviteFriend().Handle(new(second), game.Find(first)!);
            new AcceptFriend().Handle(new(first), game.Find(second)!);
        }
    }

    /// <summary>Otherwise the intact backups would be gone after a week, if nobody needs the record in that time.</summary>
    [Fact]
    public void No_backup_is_kept_of_damaged_records_until_they_are_repaired()
    {
        Play(static _ => { });
        BackUp(hoursAgo: 2);
        Damage("members", "player = 'bot_osric' AND member = 40");
        using var server = Start();
        using var game = new TestGame(server, device: Device);
        game.SignIn();
        game.Until(() =>
        {
            game.Poll();
            return Backups().Length > 1;
        }, "a new backup");
        Assert.StartsWith("40 of bot_osric", Assert.Single(_log), StringComparison.Ordinal);
        server.Dispose();
        File.Copy(Backups().Max()!, Players, overwrite: true);
        _log.Clear();
        using var restored = Start();
        Assert.Equal(5, restored.Query(static state => state.Find("bot_osric")!.Heroes.Count));
        Assert.Empty(_log);
    }

    /// <summary>As if the file was used by an earlier release for a while.</summary>
    [Fact]
    public void Records_without_checksums_count_as_intact()
    {
        Play(static player => player.Stats.Level = 7);
        foreach (var (table, column) in new[] { ("members", "value"), ("players", "notes"), ("players", "card"), ("shared", "value") })
            Run($"UPDATE {table} SET {column} = substr({column}, 1, length({column}) - 4)");
        Assert.Equal(7, Play(static player => player.Stats.Level));
        Assert.Empty(_log);
    }

    private void Play(Action<Server.Player> change) => Play(player =>
    {
        change(player);
        return true;
    });

    /// <summary>Starts a server for one change.</summary>
    private T Play<T>(Func<Server.Player, T> change)
    {
        using var server = Start();
        using var game = new TestGame(server, device: Device);
        game.SignIn();
        using var entered = game.World.Enter();
        var id = game.Transport.ActiveSession!.GamerId;
        return server.Query(state => change(state.Find(id)!));
    }

    private string[] Backups() => Directory.GetFiles(_folder, "*.backup");

    /// <summary>Replaces the backups that the server has made meanwhile.</summary>
    private void BackUp(int hoursAgo)
    {
        foreach (var backup in Backups())
            if (File.GetLastWriteTimeUtc(backup) > DateTime.UnixEpoch) File.Delete(backup);
        var name = $"{Players}.{DateTime.UtcNow.AddHours(-hoursAgo):yyyyMMdd-HHmmss}.backup";
        File.Copy(Players, name);
        File.SetLastWriteTimeUtc(name, DateTime.UnixEpoch);
    }

    /// <summary>Overwrites two bytes in the middle.</summary>
    private void Damage(string table, string condition) => Run($"""
        UPDATE {table} SET value = CAST(substr(value, 1, length(value) / 2) || x'ffff' || substr(value, length(value) / 2 + 3) AS BLOB) WHERE {condition}
        """);

    private void Run(string sql)
    {
        using var connection = new SqliteConnection($"Data Source={Players};Pooling=False");
        connection.Open();
        using var command = new SqliteCommand(sql, connection);
        Assert.NotEqual(0, command.ExecuteNonQuery());
    }
}
