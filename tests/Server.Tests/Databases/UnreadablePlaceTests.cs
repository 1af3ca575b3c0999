using System.Diagnostics;
using QV.Server;

namespace QV.Tests;

/// <summary>The players' file can't be read.</summary>
public sealed class UnreadablePlaceTests : UnreadableDrive
{
    [Theory]
    [InlineData(10, false)]
    [InlineData(ForEver, true)]
    public void A_backup_replaces_a_file_only_if_it_stays_unreadable(int failures, bool isReplaced)
    {
        Create("Before");
        Fail(failures);
        Start();
        Assert.Equal(isReplaced ? 1 : 0, Damaged.Length);
        Stop();
        using var again = GameServer.Start(TestContent.Options with { Players = Players });
        Assert.True(again.Query(static game => game.FindByName("Before") is not null));
    }

    /// <summary>SQLite needs the last page, but not the first place that can't be read.</summary>
    [Fact]
    public void An_unused_page_does_not_let_a_backup_replace_a_file_that_can_be_read_again()
    {
        Create("Before");
        Run("CREATE TABLE dropped AS SELECT zeroblob(4000000); CREATE TABLE last AS SELECT zeroblob(40000); DROP TABLE dropped");
        var length = new FileInfo(Players).Length;
        Fail(ForEver, length - (500 * PageSize));
        Fail(times: 10, length - PageSize);
        Start();
        Assert.Empty(Damaged);
    }

    [Fact]
    public async Task Without_a_backup_nothing_replaces_an_unreadable_file()
    {
        Create("Before");
        foreach (var backup in Backups) File.Delete(backup);
        Fail(ForEver);
        Assert.Null(await Task.Run(Launch));
        Assert.Empty(Damaged);
    }

    /// <summary>The server itself doesn't need the place, but has no more backups because of it.</summary>
    [Fact]
    public async Task A_failed_backup_lets_the_next_request_check_the_file_and_others_do_not_wait()
    {
        Create("Before");
        // So old that the first request makes another one.
        File.Move(Backups.Single(), $"{Players}.20260101-000000.backup");
        using var client = new HttpClient { BaseAddress = Start() };
        Fail(ForEver);
        Assert.True(await SignIn(client));
        await Until(async () => !await SignIn(client));
        var start = Stopwatch.GetTimestamp();
        Assert.False(await SignIn(client));
        Assert.InRange(Stopwatch.GetElapsedTime(start).TotalSeconds, 0, 20);
        Assert.Empty(Damaged);
        await Until(() => SignIn(client));
        Assert.Single(Damaged);
    }
}
