using System.Diagnostics;
using System.Globalization;
using Microsoft.Data.Sqlite;
using QV.Protocol.Auth;
using QV.Server;
using QV.Wire;

namespace QV.Tests;

/// <summary>A server whose drive fails to read places of the players' file or its backups, for ever or for some time.</summary>
public abstract class UnreadableDrive : IDisposable
{
    protected const int ForEver = 1_000_000, PageSize = 4096;

    private readonly string _folder;
    private Process? _server;
    private string _places = "";

    protected string Players => Path.Combine(_folder, "players.db");

    protected string[] Backups => Directory.GetFiles(_folder, "*.backup");

    protected string[] Damaged => Directory.GetFiles(_folder, "*.damaged");

    protected UnreadableDrive()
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

    protected void Create(string player)
    {
        using var server = GameServer.Start(TestContent.Options with { Players = Players });
        server.Change(game => game.Create().Name = player);
    }

    protected object? Run(string sql)
    {
        using var file = new SqliteConnection($"Data Source={Players};Pooling=False");
        file.Open();
        using var command = new SqliteCommand(sql, file);
        return command.ExecuteScalar();
    }

    /// <param name="position">By default, that of the table with responses, which isn't needed to start.</param>
    protected void Fail(int times, long position = 10 * PageSize, string? file = null)
    {
        using var stat = Process.Start(new ProcessStartInfo("stat", ["-c", "%i", file ?? Players]) { RedirectStandardOutput = true })!;
        var inode = stat.StandardOutput.ReadToEnd().Trim();
        _places += string.Create(CultureInfo.InvariantCulture, $"{inode} {position} {times}\n");
        File.WriteAllText(Path.Combine(_folder, "new"), _places);
        File.Move(Path.Combine(_folder, "new"), Path.Combine(_folder, "unreadable"), overwrite: true);
    }

    protected Uri Start() => Launch() ?? throw new InvalidOperationException("the server has ended");

    /// <returns>The server's address, or null if it doesn't start.</returns>
    protected Uri? Launch()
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

    protected void Stop()
    {
        _server!.Kill();
        _server.WaitForExit();
    }

    /// <returns>Whether the server has accepted it.</returns>
    protected static async Task<bool> SignIn(HttpClient client)
    {
        var body = new TTinyProtocol();
        new AuthRequest("dat", "", "", new("", "", "", 0)).Write(body);
        using var content = new ByteArrayContent(TZlibTransport.Deflate(body.Written));
        using var answer = await client.PostAsync($"api/{Protocol_AuthConstants.AuthUrl}", content);
        return answer.Headers.Contains("X-VNT-SUCCESS");
    }

    protected static async Task Until(Func<Task<bool>> condition)
    {
        for (var end = Environment.TickCount64 + 100_000; !await condition(); await Task.Delay(100))
            if (Environment.TickCount64 > end) throw new TimeoutException();
    }
}
