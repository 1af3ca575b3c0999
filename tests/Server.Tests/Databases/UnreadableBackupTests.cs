using QV.Server;

namespace QV.Tests;

/// <summary>Backups that can't be read, and backups of files that can't be read in places.</summary>
public sealed class UnreadableBackupTests : UnreadableDrive
{
    [Fact]
    public async Task Backups_leave_out_an_unused_page_that_can_not_be_read()
    {
        Create("Before");
        foreach (var backup in Backups) File.Delete(backup);
        Run("CREATE TABLE dropped (value); INSERT INTO dropped VALUES (zeroblob(4000000)); DROP TABLE dropped");
        // SQLite reuses the first and the last ones first.
        Fail(ForEver, new FileInfo(Players).Length - (500 * PageSize));
        using var client = new HttpClient { BaseAddress = Start() };
        Assert.True(await SignIn(client));
        await Until(() => Task.FromResult(Backups.Length == 1));
    }

    [Fact]
    public async Task A_damaged_record_comes_from_an_older_backup_if_the_newest_one_stays_unreadable()
    {
        using (var client = new HttpClient { BaseAddress = Start() }) Assert.True(await SignIn(client));
        Stop();
        Create("Other");
        var newest = Backups.Single();
        File.Copy(newest, $"{Players}.20260101-000000.backup");
        Run("UPDATE members SET value = zeroblob(100) WHERE player IN (SELECT player FROM devices)");
        Fail(ForEver, position: 0, newest);
        using (var client = new HttpClient { BaseAddress = Start() })
        {
            Assert.False(await SignIn(client));
            await Until(() => SignIn(client));
        }
        Stop();
        // Records that no backup has are moved there.
        Assert.Equal(0L, Run("SELECT count(*) FROM unreadable"));
    }

    [Fact]
    public void An_older_backup_replaces_a_damaged_file_if_the_newest_one_stays_unreadable()
    {
        Create("Before");
        var newest = Backups.Single();
        File.Copy(newest, $"{Players}.20260101-000000.backup");
        File.WriteAllBytes(Players, new byte[10 * PageSize]);
        Fail(ForEver, position: 0, newest);
        Start();
        Assert.Single(Damaged);
        Stop();
        using var again = GameServer.Start(TestContent.Options with { Players = Players });
        Assert.True(again.Query(static game => game.FindByName("Before") is not null));
    }

    [Fact]
    public void A_backup_replaces_a_damaged_file_although_an_unused_page_of_it_can_not_be_read()
    {
        Create("Before");
        Run("CREATE TABLE dropped AS SELECT zeroblob(4000000); DROP TABLE dropped");
        var backup = Backups.Single();
        File.Copy(Players, backup, overwrite: true);
        File.WriteAllBytes(Players, new byte[10 * PageSize]);
        Fail(ForEver, new FileInfo(backup).Length - (500 * PageSize), backup);
        Start();
        Assert.Single(Damaged);
    }
}
