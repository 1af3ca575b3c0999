using System.Diagnostics;
using Microsoft.Data.Sqlite;
using QV.Server;

namespace QV.Tests;

/// <summary>The drive of the players fails for a moment. Nobody loses anything, and the server goes on without a restart.</summary>
public sealed class DriveTests : IDisposable
{
    /// <summary>Codes of SQLite. It reports some failed reads as damage.</summary>
    private const int FailedRead = 10, Damage = 11;

    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-players-").FullName;
    private readonly List<string> _log = [];

    private string Players => Path.Combine(_folder, "players.db");

    private GameServer Start() => GameServer.Start(TestContent.Options with { Players = Players, Log = _log.Add });

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData(FailedRead)]
    [InlineData(Damage)]
    public void One_failed_read_changes_nothing(int code)
    {
        using (Start()) { }
        using var server = Start();
        server.Change(static game => game.Create().Name = "Newer than the backup");
        Assert.True(Fail(server, code));
        Assert.Empty(Directory.GetFiles(_folder, "*.damaged"));
        Assert.Contains("opened again", Assert.Single(_log), StringComparison.Ordinal);
    }

    [Fact]
    public void Players_read_that_their_game_can_not_be_saved_while_the_drive_is_away()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows can't move open files");
        // Makes the backup, which could otherwise be written while the folder is moved.
        using (Start()) { }
        using var server = Start();
        using var game = TestGame.Start(server);
        game.Change(static player => player.Currencies["gems"].Amount = 300);
        var drive = $"{_folder}.away";
        Directory.Move(_folder, drive);
        // The folder in which the drive was mounted.
        Directory.CreateDirectory(_folder);
        Assert.Throws<StorageException>(() => Fail(server, FailedRead));
        var poll = game.Queue(new Protocol.PollSocialDataRequest());
        game.UntilPopup("Game Not Saved");
        Assert.Empty(Directory.GetFiles(_folder));
        Directory.Delete(_folder);
        Directory.Move(drive, _folder);
        game.Screens.Press("TRY AGAIN");
        game.UntilAfterRetries(() => poll.Done, "the response");
        Assert.Equal(300, game.AmountOf("gems"));
    }

    [Fact]
    public void A_repair_waits_until_there_is_room_for_it()
    {
        using (var first = Start()) first.Change(static game => game.Create().Name = "Before");
        using var server = Start();
        Overwrite();
        // Like a full disk, it keeps the backup from being copied.
        var obstacle = Directory.CreateDirectory($"{Players}.partial");
        for (var i = 0; i < 2; i++) Assert.Throws<StorageException>(() => Fail(server, Damage));
        Assert.Empty(Directory.GetFiles(_folder, "*.damaged"));
        obstacle.Delete();
        Assert.True(server.Query(static game => game.FindByName("Before") is not null));
        Assert.Single(Directory.GetFiles(_folder, "*.damaged"));
    }

    [Fact]
    public void A_damaged_file_is_not_replaced_while_another_server_uses_it()
    {
        Assert.SkipWhen(OperatingSystem.IsMacOS(), ".NET can't lock parts of files on macOS");
        using (Start()) { }
        using var other = Process.Start(new ProcessStartInfo("dotnet",
            ["Vantorial.Server.dll", "--players", Players, "--port", "0", "--content", TestContent.Options.Content])
        { RedirectStandardOutput = true })!;
        try
        {
            Assert.StartsWith("serving", other.StandardOutput.ReadLine(), StringComparison.Ordinal);
            Overwrite();
            Assert.Throws<StorageException>(Start);
        }
        finally
        {
            other.Kill();
            other.WaitForExit();
        }
        Assert.Empty(Directory.GetFiles(_folder, "*.damaged"));
        using (Start()) { }
        Assert.Single(Directory.GetFiles(_folder, "*.damaged"));
    }

    [Fact]
    public void The_next_start_finishes_a_repair_after_which_only_the_log_was_left()
    {
        var log = $"{Players}-wal";
        using (var server = Start()) server.Change(static game => game.Create().Name = "Before");
        using (var server = Start())
        {
            server.Change(static game => game.FindByName("Before")!.Name = "After");
            File.Copy(log, $"{log}.left");
        }
        File.Move(Players, $"{Players}.20260101-000000.damaged");
        File.Move($"{log}.left", log);
        using var again = Start();
        Assert.Equal((true, false), again.Query(static game => (game.FindByName("Before") is not null, game.FindByName("After") is not null)));
    }

    [Fact]
    public void An_older_backup_does_not_stand_in_for_one_that_can_not_be_read_now()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "links need special rights on Windows");
        using (Start()) { }
        File.Move(Directory.GetFiles(_folder, "*.backup").Single(), $"{Players}.20200101-000000.backup");
        using (var server = Start()) server.Change(static game => game.Create().Name = "Latest");
        var newest = Directory.GetFiles(_folder, "*.backup").Max()!;
        File.Move(newest, $"{newest}.away");
        File.CreateSymbolicLink(newest, $"{newest}.missing");
        Overwrite();
        Assert.Throws<StorageException>(Start);
        File.Move($"{newest}.away", newest, overwrite: true);
        using var again = Start();
        Assert.True(again.Query(static game => game.FindByName("Latest") is not null));
    }

    [Fact]
    public void Without_a_backup_a_new_game_with_all_bots_begins()
    {
        using (Start()) { }
        foreach (var backup in Directory.GetFiles(_folder, "*.backup")) File.Delete(backup);
        using var server = Start();
        Overwrite();
        Fail(server, Damage);
        Assert.Equal(65, server.Query(static game => game.Bots.Count()));
        using var game = new TestGame(server);
        game.StartSignIn();
        game.UntilPopup("Saved game repaired");
    }

    /// <summary>Lets the first attempt of a request fail. Returns whether the second one finds the latest player.</summary>
    private static bool Fail(GameServer server, int code)
    {
        var hasFailed = false;
        return server.Query(game =>
        {
            if (hasFailed) return game.FindByName("Newer than the backup") is not null;
            hasFailed = true;
            throw new SqliteException("", code);
        });
    }

    /// <summary>Damages most pages.</summary>
    private void Overwrite()
    {
        using var file = new FileStream(Players, FileMode.Open, FileAccess.Write, FileShare.ReadWrite) { Position = 4096 };
        file.Write(Enumerable.Repeat((byte)0xA5, 400_000).ToArray());
    }
}
