using System.Diagnostics;
using System.Globalization;
using Microsoft.Data.Sqlite;
using QV.Protocol.Auth;
using QV.Server;
using QV.Wire;

namespace QV.Tests;

/// <summary>A server whose drive fails to read places of the players' file, for ever or for some time.</summary>
public sealed class UnreadablePlaceTests : IDisposable
{
    private const int ForEver = 1_000_000, PageSize = 4096;

    private readonly string _folder;
    private Process? _server;
    private string _places = "";

    private string Players => Path.Combine(_folder, "players.db");

    private string[] Damaged => Directory.GetFiles(_folder, "*.damaged");

    public UnreadablePlaceTests()
    {
        var hasCompiler = Environment.GetEnvironmentVariable("PATH")!.Split(':').Any(static folder => File.Exists(Path.Combine(folder, "cc")));
        Assert.SkipUnless(OperatingSystem.IsLinux() && hasCompiler, "needs a C compiler on Linux");
        _folder = Directory.CreateTempSubdirectory("vantorial-players-").FullName;
    }

    public void Dispose()
    {
        _server?.Kill();
        _server?.WaitForExit();
        _server?.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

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
        foreach (var backup in Directory.GetFiles(_folder, "*.backup")) File.Delete(backup);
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
        File.Move(Directory.GetFiles(_folder, "*.backup").Single(), $"{Players}.20260101-000000.backup");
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

    [Fact]
    public async Task Backups_leave_out_an_unused_page_that_can_not_be_read()
    {
        Create("Before");
        foreach (var backup in Directory.GetFiles(_folder, "*.backup")) File.Delete(backup);
        Run("CREATE TABLE dropped (value); INSERT INTO dropped VALUES (zeroblob(4000000)); DROP TABLE dropped");
        // SQLite reuses the first and the last ones first.
        Fail(ForEver, new FileInfo(Players).Length - (500 * PageSize));
        using var client = new HttpClient { BaseAddress = Start() };
        Assert.True(await SignIn(client));
        await Until(() => Task.FromResult(Directory.GetFiles(_folder, "*.backup").Length == 1));
    }

    [Fact]
    public async Task A_damaged_record_comes_from_an_older_backup_if_the_newest_one_stays_unreadable()
    {
        using (var client = new HttpClient { BaseAddress = Start() }) Assert.True(await SignIn(client));
        Stop();
        Create("Other");
        var newest = Directory.GetFiles(_folder, "*.backup").Single();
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
        var newest = Directory.GetFiles(_folder, "*.backup").Single();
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
        var backup = Directory.GetFiles(_folder, "*.backup").Single();
        File.Copy(Players, backup, overwrite: true);
        File.WriteAllBytes(Players, new byte[10 * PageSize]);
        Fail(ForEver, new FileInfo(backup).Length - (500 * PageSize), backup);
        Start();
        Assert.Single(Damaged);
    }

    private void Create(string player)
    {
        using var server = GameServer.Start(TestContent.Options with { Players = Players });
        server.Change(game => game.Create().Name = player);
    }

    private object? Run(string sql)
    {
        using var file = new SqliteConnection($"Data Source={Players};Pooling=False");
        file.Open();
        using var command = new SqliteCommand(sql, file);
        return command.ExecuteScalar();
    }

    /// <param name="position">By default, that of the table with responses, which isn't needed to start.</param>
    private void Fail(int times, long position = 10 * PageSize, string? file = null)
    {
        using var stat = Process.Start(new ProcessStartInfo("stat", ["-c", "%i", file ?? Players]) { RedirectStandardOutput = true })!;
        var inode = stat.StandardOutput.ReadToEnd().Trim();
        _places += string.Create(CultureInfo.InvariantCulture, $"{inode} {position} {times}\n");
        File.WriteAllText(Path.Combine(_folder, "new"), _places);
        File.Move(Path.Combine(_folder, "new"), Path.Combine(_folder, "unreadable"), overwrite: true);
    }

    private Uri Start() => Launch() ?? throw new InvalidOperationException("the server has ended");

    /// <returns>The server's address, or null if it doesn't start.</returns>
    private Uri? Launch()
    {
        var library = Path.Combine(_folder, "unreadable.so");
        using (var compiler = Process.Start("cc", ["-shared", "-fPIC", "-o", library, Path.GetFullPath("Databases/unreadable.c"), "-ldl"]))
        {
            compiler.WaitForExit();
            Assert.Equal(0, compiler.ExitCode);
        }
        _server = Process.Start(new ProcessStartInfo("dotnet",
            ["Vantorial.Server.dll", "--players", Players, "--port", "0", "--content", TestContent.Options.Content])
        {
            RedirectStandardOutput = true,
            Environment = { ["LD_PRELOAD"] = library, ["UNREADABLE"] = Path.Combine(_folder, "unreadable") },
        })!;
        return _server.StandardOutput.ReadLine() is { } line ? new(line.Split(' ', ';')[2]) : null;
    }

    private void Stop()
    {
        _server!.Kill();
        _server.WaitForExit();
    }

    /// <returns>Whether the server has accepted it.</returns>
    private static async Task<bool> SignIn(HttpClient client)
    {
        var body = new TTinyProtocol();
        new AuthRequest("dat", "", "", new("", "", "", 0)).Write(body);
        using var content = new ByteArrayContent(TZlibTransport.Deflate(body.Written));
        using var answer = await client.PostAsync($"api/{Protocol_AuthConstants.AuthUrl}", content);
        return answer.Headers.Contains("X-VNT-SUCCESS");
    }

    private static async Task Until(Func<Task<bool>> condition)
    {
        for (var end = Environment.TickCount64 + 100_000; !await condition(); await Task.Delay(100))
            if (Environment.TickCount64 > end) throw new TimeoutException();
    }
}
