using Microsoft.Data.Sqlite;
using QV.Config;
using QV.Content;
using QV.Profile;
using QV.Protocol;
using QV.Server;

namespace QV.Tests;

public sealed class DatabaseTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-players-").FullName;
    private readonly List<string> _log = [];

    private string File => Path.Combine(_folder, "players.db");

    private GameServer Start() => GameServer.Start(TestContent.Options with { Players = File, Log = _log.Add });

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private void Run(string sql)
    {
        using var connection = new SqliteConnection($"Data Source={File};Pooling=False");
        connection.Open();
        using var command = new SqliteCommand(sql, connection);
        command.ExecuteNonQuery();
    }

    public static TheoryData<string> Versions => [.. Directory.GetFiles("Databases", "*.sql").Select(file => Path.GetFileName(file))];

    /// <summary>
    /// Each file is the dump of a database of an earlier version, followed by its <c>PRAGMA user_version</c>, which dumps lack. Its player has changed the name
    /// to Élodie, and has 57 gems, two bouquets and six heroes.
    /// </summary>
    [Theory]
    [MemberData(nameof(Versions))]
    public void Databases_of_earlier_versions_are_migrated(string file)
    {
        Run(System.IO.File.ReadAllText(Path.Combine("Databases", file)));
        using var server = Start();
        server.Change(state =>
        {
            var player = state.FindByName("ÉLODIE")!;
            Assert.Equal(("Élodie", 57, 2, 6), (player.Name, player.AmountOf("gems"), player.AmountOf(LootItemType.Gift, "bouquet"), player.Heroes.Count));
            Assert.All(player.Heroes.Values, hero => Assert.True(hero.Attack > 0));
            player.ScoreRaidBoss(Raids.MothQueen, 10, state.Now);
            Assert.Equal(10, player.Profile.Leaderboards![Leaderboards.HallOfMasks].YourScore);
        });
        Assert.Empty(_log);
    }

    [Fact]
    public void The_winner_of_a_raid_boss_of_an_earlier_version_gets_the_rewards()
    {
        Run(System.IO.File.ReadAllText(Path.Combine("Databases", "8.sql")));
        using var server = Start();
        foreach (var (day, letters) in new[] { (17, 0), (18, 1), (19, 1) })
        {
            server.Clock.Source = () => new(2026, 1, day, 0, 0, 0, DateTimeKind.Utc);
            server.Change(state =>
            {
                state.Create().UpdateRaidBosses();
                Assert.Equal(letters, state.FindByName("Élodie")!.InboxMessages.Count(static letter => letter.Title == "Loose Sock: your share"));
            });
        }
    }

    /// <summary>Ten guilds fill a list. In earlier versions, the next one had no rivals.</summary>
    [Fact]
    public void A_season_that_runs_during_an_update_keeps_its_rivals()
    {
        var last = "";
        using (var server = Start())
        {
            for (var i = 0; i < 11; i++)
                server.Change(state =>
                {
                    var leader = state.Create();
                    last = leader.Id;
                    Membership.Create(leader, new(last, state.Time, last, last, "", GuildJoinType.InviteOnly, 0, "", "", "", [], []));
                    leader.ScoreBattle(100, state.Now);
                });
            Assert.InRange(CountGuilds(server), 8, 10);
        }
        Run("ALTER TABLE divisions DROP COLUMN has_few_rivals; PRAGMA user_version = 15");
        using var updated = Start();
        Assert.Equal(1, CountGuilds(updated));

        int CountGuilds(GameServer server) => server.Query(state =>
        {
            var leader = state.Find(last)!;
            leader.UpdateStandings();
            return leader.FindGuild()!.Info.GuildLeaderboards["masquerade_troupes"].TotalGuilds;
        });
    }

    [Fact]
    public void Players_of_earlier_versions_are_found_by_rank_and_meet_new_bots()
    {
        Run(System.IO.File.ReadAllText(Path.Combine("Databases", "4.sql")));
        using (var first = Start()) Assert.Equal(65, first.Query(state => state.Bots.Count()));
        using var server = Start();
        server.Change(state =>
        {
            var player = Assert.Single(state.FindActivePlayers(0, 5, DateTime.UnixEpoch, 10));
            Assert.Equal("Élodie", state.FindCard(player)!.Display);
            // This one had four heroes, and no place.
            var osric = state.Find("bot_osric")!.Profile;
            Assert.Equal((5, "prompt_box"), (osric.Heroes!.Count, osric.Bio!.LocationId));
            Assert.Equal(12, state.FindGuildByName("the night shift")!.Members.Count);
        });
    }

    [Fact]
    public void Names_that_have_become_equal_get_a_number()
    {
        Run(System.IO.File.ReadAllText(Path.Combine("Databases", "1.sql")));
        Run("INSERT INTO players VALUES ('other', 'élodie', 1, x'0000')");
        using var server = Start();
        Assert.Equal(["Élodie", "élodie2"],
            server.Query(state => new[] { state.FindByName("élodie")!.Name, state.Find("other")!.Name }.OrderBy(name => name.Length)));
    }

    [Fact]
    public void A_player_survives_records_that_lack_fields_or_are_damaged()
    {
        Run(System.IO.File.ReadAllText(Path.Combine("Databases", "1.sql")));
        // Stats without fields, and a truncated list of heroes.
        Run("UPDATE members SET value = x'00bc0000' WHERE member = 11; UPDATE members SET value = substr(value, 1, 40) WHERE member = 40");
        using var server = Start();
        server.Change(state =>
        {
            var player = state.FindByName("Élodie")!;
            Assert.Equal((0, 57, 5), (player.Stats.Level, player.AmountOf("gems"), player.Heroes.Count));
        });
        Assert.StartsWith("40 of", Assert.Single(_log), StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("overwritten", 0)]
    [InlineData("overwritten", 5000)]
    [InlineData("emptied")]
    [InlineData("missing")]
    public void A_damaged_or_missing_file_is_replaced_by_its_backup_and_the_player_is_told(string damage, int position = 0)
    {
        string name;
        using (var server = Start())
        using (var game = new TestGame(server, device: "mine"))
        {
            game.SignIn();
            name = ProfileManager.Player.BasicInfo!.Display;
            using var other = new TestGame(server, device: "other");
            other.SignIn();
        }
        foreach (var early in Directory.GetFiles(_folder, "*.backup")) System.IO.File.Delete(early);
        System.IO.File.Copy(File, $"{File}.{DateTime.UtcNow:yyyyMMdd-HHmmss}.backup");
        if (damage == "missing") System.IO.File.Delete(File);
        else
        {
            using var file = System.IO.File.OpenWrite(File);
            if (damage == "emptied") file.SetLength(0);
            else
            {
                file.Position = position;
                file.Write(Enumerable.Repeat((byte)0xA5, 20_000).ToArray());
            }
        }
        using var again = Start();
        using var same = new TestGame(again, device: "mine");
        same.StartSignIn();
        same.UntilPopup("Saved game repaired");
        same.Screens.Press("CONTINUE");
        same.Until(() => ProfileManager.Player is not null, "the profile");
        Assert.Equal(name, ProfileManager.Player.BasicInfo!.Display);
        Assert.Single(Directory.GetFiles(_folder, "*.damaged"));
        using var mate = new TestGame(again, device: "other");
        mate.StartSignIn();
        mate.UntilPopup("Saved game repaired");
    }

    [Fact]
    public void A_damaged_index_is_rebuilt_and_nothing_is_lost()
    {
        using (var server = Start()) server.Change(static game => game.Create().Name = "Before");
        // A row that its index lacks.
        Run("""
            CREATE TEMP TABLE kept AS SELECT * FROM sqlite_schema WHERE name = 'players_by_level';
            PRAGMA writable_schema = ON;
            DELETE FROM sqlite_schema WHERE name = 'players_by_level';
            PRAGMA writable_schema = RESET;
            UPDATE players SET level = 7 WHERE name = 'Before';
            PRAGMA writable_schema = ON;
            INSERT INTO sqlite_schema SELECT * FROM kept;
            """);
        using var again = Start();
        again.Change(static game => game.FindByName("Before")!.Name = "After");
        Assert.True(again.Query(static game => game.FindByName("After") is not null));
        Assert.Contains("index", Assert.Single(_log), StringComparison.Ordinal);
    }

    /// <summary>SQLite would write the pages of the log into the backup.</summary>
    [Fact]
    public void The_log_of_a_damaged_file_is_not_applied_to_its_backup()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows can't rename open files");
        string[] killed = [File, $"{File}-wal", $"{File}-shm"];
        using (var server = Start()) server.Change(static game => game.Create().Name = "Before");
        System.IO.File.Copy(File, $"{File}.{DateTime.UtcNow:yyyyMMdd-HHmmss}.backup", overwrite: true);
        using (var server = Start())
        {
            server.Change(static game => game.FindByName("Before")!.Name = "After");
            // As a killed server leaves them.
            foreach (var file in killed) System.IO.File.Copy(file, $"{file}.left");
        }
        foreach (var file in killed) System.IO.File.Move($"{file}.left", file, overwrite: true);
        // SQLite deletes the log itself, unless another program has the file open.
        using var other = new SqliteConnection($"Data Source={File};Pooling=False");
        other.Open();
        using (var query = new SqliteCommand("SELECT count(*) FROM players", other)) query.ExecuteScalar();
        using (var file = System.IO.File.OpenWrite(File))
        {
            file.Position = 4096;
            file.Write(Enumerable.Repeat((byte)0xA5, 200_000).ToArray());
        }
        using var again = Start();
        Assert.Equal((true, true), again.Query(static game => (game.FindByName("Before") is not null, game.FindByName("After") is null)));
    }

    [Fact]
    public async Task A_change_that_has_begun_is_saved_before_the_server_closes()
    {
        Task change;
        using (var server = Start())
        using (var began = new ManualResetEventSlim())
        {
            change = Task.Run(() => server.Change(state =>
            {
                began.Set();
                Thread.Sleep(200);
                state.Create().Name = "Late";
            }));
            began.Wait();
        }
        await change;
        using var again = Start();
        Assert.True(again.Query(static state => state.FindByName("Late") is not null));
    }

    [Fact]
    public void Backups_are_made_again_after_a_clock_that_was_ahead()
    {
        using (Start()) { }
        System.IO.File.Move(Directory.GetFiles(_folder, "*.backup").Single(), $"{File}.29990101-000000.backup");
        using (Start()) { }
        Assert.Equal(2, Directory.GetFiles(_folder, "*.backup").Length);
    }

    [Fact]
    public void Backups_of_a_busy_week_keep_one_of_each_day_and_the_one_from_before_the_update()
    {
        Run(System.IO.File.ReadAllText(Path.Combine("Databases", "7.sql")));
        using (Start()) { }
        var now = DateTime.UtcNow;
        var update = $"{File}.{now.AddDays(-30):yyyyMMdd-HHmmss}.update.backup";
        System.IO.File.Move(Directory.GetFiles(_folder, "*.update.backup").Single(), update);
        foreach (var recent in Directory.GetFiles(_folder, "*.backup").Except([update])) System.IO.File.Delete(recent);
        for (var hours = 1; hours < 9 * 24; hours++) System.IO.File.WriteAllText($"{File}.{now.AddHours(-hours):yyyyMMdd-HHmmss}.backup", "");
        using (Start()) { }
        var left = Directory.GetFiles(_folder, "*.backup").Except([update]).ToList();
        Assert.True(System.IO.File.Exists(update));
        Assert.InRange(left.Count, 15, 16);
        Assert.Equal(7, left.DistinctBy(static file => Path.GetFileName(file)["players.db.".Length..][..8]).Count());
    }

    [Fact]
    public void Damaged_files_and_the_backup_from_before_an_update_go_after_three_months()
    {
        string Name(int days, string ending) => $"{File}.{DateTime.UtcNow.AddDays(-days):yyyyMMdd-HHmmss}.{ending}";
        string[] old = [Name(92, "damaged"), Name(92, "damaged-wal"), Name(92, "update.backup")];
        var recent = Name(89, "damaged");
        foreach (var file in old.Append(recent).Append(Name(1, "backup"))) System.IO.File.WriteAllText(file, "");
        using (Start()) { }
        Assert.Equal([recent], old.Append(recent).Where(System.IO.File.Exists));
    }

    [Fact]
    public void One_backup_with_a_wrong_clock_deletes_nothing_that_is_needed()
    {
        // As if the clock were a hundred days ahead. At noon, since the backups of the next minutes belong to the same day.
        var now = DateTime.UtcNow.Date.AddDays(-100).AddHours(12);
        string Name(DateTime time, string ending) => $"{File}.{time:yyyyMMdd-HHmmss}.{ending}";
        string[] needed = [.. Enumerable.Range(0, 6).Select(day => Name(now.AddDays(-day), "backup")), Name(now, "damaged"), Name(now, "update.backup")];
        foreach (var file in Enumerable.Range(1, 10).Select(minute => Name(now.AddMinutes(minute), "backup")).Concat(needed))
            System.IO.File.WriteAllText(file, "");
        Assert.True(new DatabaseFile(File).BackUp(static copy => System.IO.File.WriteAllText(copy, ""), static _ => true));
        Assert.All(needed[1..], static file => Assert.True(System.IO.File.Exists(file)));
    }

    [Fact]
    public void The_main_file_alone_has_the_player_after_the_first_sign_in()
    {
        using var server = Start();
        using var game = TestGame.Start(server);
        var copy = $"{File}.copy";
        System.IO.File.Copy(File, copy);
        using var connection = new SqliteConnection($"Data Source={copy};Pooling=False");
        connection.Open();
        using var devices = new SqliteCommand("SELECT count(*) FROM devices", connection);
        Assert.Equal(1L, devices.ExecuteScalar());
    }

    [Fact]
    public void An_ally_returns_while_game_and_server_are_closed_and_pays_once()
    {
        StartAllyMissionRequest send = new("fetch_props", "bot_osric");
        using (var server = Start())
        using (var game = new TestGame(server, device: "mine"))
        {
            game.SignIn();
            game.Change(player => player.Stats.Level = 5);
            game.Send(new PollSocialDataRequest());
            Assert.Null(game.Refusal(send));
        }
        using var again = Start();
        again.Clock.Shift += TimeSpan.FromMinutes(31);
        using var same = new TestGame(again, device: "mine");
        same.SignIn();
        using var entered = same.World.Enter();
        var player = ProfileManager.Player;
        Assert.Equal(AllyMissionManager.AllyMissionState.Completed, AllyMissionManager.Instance.GetCurrentState("fetch_props"));
        var gold =
            player.Currencies!["gold"].Amount + player.AllyMissions!["fetch_props"].Rewards!.Where(reward => reward.Id == "gold").Sum(reward => reward.Amount);
        for (var i = 0; i < 2; i++) same.Send(new ClaimAllyMissionRequest("fetch_props", thankAlly: true));
        Assert.Equal((gold, 10), (player.Currencies["gold"].Amount, player.Currencies["honor"].Amount));
    }

    [Fact]
    public void The_file_holds_no_session_token_and_is_private()
    {
        using var server = Start();
        using var game = TestGame.Start(server);
        game.Send(new ProfileEditRequest(new Bio("", "x", InvitationType.Allow)));
        server.Dispose();
        Assert.DoesNotContain(game.Transport.ActiveSession!.SessionToken, System.IO.File.ReadAllText(File), StringComparison.Ordinal);
        if (OperatingSystem.IsWindows()) return;
        foreach (var file in Directory.GetFiles(_folder)) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, System.IO.File.GetUnixFileMode(file));
    }
}
