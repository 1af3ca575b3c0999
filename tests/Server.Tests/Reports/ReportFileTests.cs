using System.Text;
using Microsoft.Data.Sqlite;
using QV.Server;

namespace QV.Tests;

/// <summary>Anybody who reaches the server can send reports, so their file must not grow without limit.</summary>
public sealed class ReportFileTests : IDisposable
{
    private const int Rows = 6500;

    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-reports-").FullName;
    private readonly HttpClient _client = new();

    private string File => Path.Combine(_folder, "players.db");

    public void Dispose()
    {
        _client.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Theory]
    [InlineData("INSERT INTO devices (id, first, received, launches, player, json) SELECT 'old' || i, now, now, 1, '', hex(zeroblob(5000)) FROM rows")]
    [InlineData("INSERT INTO purchases SELECT 'old' || i, now, '', hex(zeroblob(5000)) FROM rows")]
    [InlineData("INSERT INTO counts SELECT 'old' || i, '', hex(zeroblob(5000)), 1, now FROM rows")]
    [InlineData("INSERT INTO outside (received, company, json) SELECT now, 'push', hex(zeroblob(5000)) FROM rows")]
    public async Task A_full_file_loses_its_oldest_rows_of_any_table(string fill)
    {
        using (Start()) { }
        Query($"WITH RECURSIVE rows(i, now) AS (SELECT 1, unixepoch() - 3600 UNION ALL SELECT i + 1, now + 0.1 FROM rows WHERE i < {Rows}) {fill}");
        using var server = Start();
        for (var i = 0; i < 5; i++) await Send(server, "collect", $$"""[{"aid":"a","ec":"b","en":"new","cts":"{{i}}"}]""");
        Assert.InRange(Query("SELECT (SELECT page_count FROM pragma_page_count) - (SELECT freelist_count FROM pragma_freelist_count)") * 16384, 1, 90_000_000);
        Assert.Equal(5, Query("SELECT count FROM counts WHERE name = 'new'"));
    }

    [Fact]
    public void Reports_of_three_months_ago_are_gone_after_a_start()
    {
        using (Start()) { }
        foreach (var days in new[] { 89, 91 }) Query($"INSERT INTO outside (received, company, json) VALUES (unixepoch() - {days} * 24 * 60 * 60, 'push', '')");
        using (Start()) { }
        Assert.Equal(1, Query("SELECT count(*) FROM outside"));
    }

    [Fact]
    public async Task Reports_are_stored_again_as_soon_as_the_file_can_be_opened()
    {
        const string launch = """{"did":"d","uid":"","model":""}""";
        var obstacle = Directory.CreateDirectory(Path.ChangeExtension(File, "events.db"));
        using var server = Start();
        Assert.Equal(503, await Send(server, "events/v1/launch", launch));
        obstacle.Delete();
        Assert.Equal(200, await Send(server, "events/v1/launch", launch));
        Assert.Equal(1, Query("SELECT count(*) FROM devices"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(16_384)]
    public async Task A_damaged_file_is_kept_until_the_next_account_is_deleted_or_for_three_months(int position)
    {
        using (Start()) { }
        using (var file = new FileStream(Path.ChangeExtension(File, "events.db"), FileMode.Open) { Position = position })
            file.Write(Enumerable.Repeat((byte)0xA5, 100_000).ToArray());
        string[] Damaged() => Directory.GetFiles(_folder, "*.damaged");
        using (var server = Start())
        {
            Assert.Equal(200, await Send(server, "events/v1/launch", """{"did":"d","uid":"","model":""}"""));
            Assert.Equal(1, Query("SELECT count(*) FROM devices"));
            var damaged = Assert.Single(Damaged());
            System.IO.File.Copy(damaged, $"{Path.ChangeExtension(File, "events.db")}.{DateTime.UtcNow.AddDays(-91):yyyyMMdd-HHmmss}.damaged");
        }
        using var again = Start();
        Assert.Single(Damaged());
        again.Change(static game => game.Delete(game.Create()));
        Assert.Empty(Damaged());
    }

    [Fact]
    public async Task Reports_are_stored_although_damage_was_found_while_an_account_was_deleted()
    {
        using var server = Start();
        using (var file = new FileStream(Path.ChangeExtension(File, "events.db"), FileMode.Open, FileAccess.Write, FileShare.ReadWrite))
            file.Write(Enumerable.Repeat((byte)0xA5, 100_000).ToArray());
        server.Change(static game => game.Delete(game.Create()));
        Assert.Equal(200, await Send(server, "events/v1/launch", """{"did":"d","uid":"","model":""}"""));
    }

    [Theory]
    [InlineData(9_000, 200)]
    [InlineData(11_000, 400)]
    public async Task A_device_can_describe_itself_in_ten_kilobytes(int length, int status)
    {
        using var server = Start();
        Assert.Equal(status, await Send(server, "events/v1/launch", $$"""{"did":"d","uid":"u","model":"{{new string('x', length)}}"}"""));
    }

    private GameServer Start() => GameServer.Start(TestContent.Options with { Players = File, SdkToken = "token", Clock = new() });

    private async Task<int> Send(GameServer server, string path, string report)
    {
        using var content = new ByteArrayContent(Encoding.UTF8.GetBytes(report));
        using var request = new HttpRequestMessage(HttpMethod.Post, new Uri(server.Address, path)) { Content = content };
        request.Headers.Authorization = new("Bearer", "token");
        using var response = await _client.SendAsync(request);
        return (int)response.StatusCode;
    }

    private long Query(string sql)
    {
        using var connection = new SqliteConnection($"Data Source={Path.ChangeExtension(File, "events.db")};Pooling=False");
        connection.Open();
        using var command = new SqliteCommand(sql, connection);
        return command.ExecuteScalar() as long? ?? 0;
    }
}
