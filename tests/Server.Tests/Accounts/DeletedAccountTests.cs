using System.Text;
using Microsoft.Data.Sqlite;
using QV.Config;
using QV.Content;
using QV.Protocol;
using QV.Server;

namespace QV.Tests;

/// <summary>What stays of deleted accounts in the files of a running server.</summary>
public sealed class DeletedAccountTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-deleted-").FullName;

    private string File => Path.Combine(_folder, "players.db");

    private GameServer Start() => GameServer.Start(TestContent.Options with { Players = File, SdkToken = "token" });

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>Returns the texts that any of the server's files contains.</summary>
    private List<string> Find(params IEnumerable<string> texts)
    {
        var files = Directory.GetFiles(_folder).Select(Read).ToList();
        return [.. texts.Where(text => files.Exists(file => file.Contains(text, StringComparison.OrdinalIgnoreCase)))];
    }

    /// <summary>Reads a file that the server has open, which Windows only allows to those who let others write.</summary>
    private static string Read(string file)
    {
        using var reader = new StreamReader(System.IO.File.Open(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite), Encoding.Latin1);
        return reader.ReadToEnd();
    }

    [Fact]
    public void Nothing_of_many_deleted_accounts_stays_in_the_files()
    {
        using var server = Start();
        // Enough rows for SQLite to move some of them to other pages, which leaves copies.
        var ids = server.Query(static game => Enumerable.Range(0, 400).Select(_ => game.Create().Id).ToList());
        foreach (var some in ids[..200].Chunk(20)) server.Change(game => Array.ForEach(some, id => new DeleteAccount().Handle(new(), game.Find(id)!)));
        server.Dispose();
        Assert.Equal(200, Find(ids).Count);
    }

    [Fact]
    public void Files_of_earlier_versions_lose_accounts_that_were_deleted_long_ago()
    {
        const string gone = "0123456789abcdef0123456789abcdef";
        Run(System.IO.File.ReadAllText(Path.Combine("Databases", "8.sql")));
        Run($"""
            PRAGMA secure_delete = OFF;
            INSERT INTO redeemed VALUES ('order', '{gone}', 'gems', 1);
            INSERT INTO allowances VALUES ('player {gone}', 500, 1);
            INSERT INTO members SELECT '{gone}', member, revision, value FROM members WHERE player = 'bot_osric';
            DELETE FROM members WHERE player = '{gone}';
            """);
        Assert.Single(Find(gone));
        using var server = Start();
        foreach (var backup in Directory.GetFiles(_folder, "*.update.backup")) System.IO.File.Delete(backup);
        Assert.Empty(Find(gone));
    }

    [Fact]
    public void Others_forget_a_deleted_player_when_they_play()
    {
        const string message = "Come to the attic";
        using var server = Start();
        var (gone, other) = server.Query(static game => (game.Create().Id, game.Create().Id));
        void As(string id, Action<Server.Player> act) => server.Change(game => act(game.Find(id)!));
        As(other, player =>
        {
            player.Stats.Level = 30;
            player.Notes.HelpersToThank["that evening"] = gone;
            // The game was closed in the middle of both battles.
            player.Notes.Mission = new(Members.Complete(new StartMissionResponse()), player.Game.UnixSeconds, continues: 0) { Helper = gone };
            player.Notes.Battle = new("battle", player.Game.UnixSeconds) { GuildWarMatch = "a year ago", Defender = gone };
        });
        As(gone, player =>
        {
            var guild = player.Game.FindShared<Guild>("house_btns")!;
            guild.Add(player, GuildMemberType.CoLeader);
            // Each member has a copy of the list, and bots never ask for a new one.
            foreach (var id in guild.Members.Keys) _ = player.Game.Find(id)!.Profile;
            new SendGuildInvitation().Handle(new(other) { Message = message }, player);
            new InviteFriend().Handle(new(other), player);
        });
        Assert.Equal([gone, message], Find(gone, message));
        As(gone, static player => new LeaveGuild().Handle(new(), player));
        As(gone, static player => new DeleteAccount().Handle(new(), player));
        As(other, static player => new PollSocialData().Handle(new(), player));
        server.Dispose();
        Assert.Empty(Find(gone, message));
    }

    [Fact]
    public async Task Reports_of_a_deleted_player_are_deleted_and_later_ones_refused()
    {
        using var server = Start();
        var (gone, other) = server.Query(static game => (game.Create().Id, game.Create().Id));
        await Report(1, friend: gone);
        Assert.Equal(["device of the deleted", gone], Find("device of the deleted", gone));
        // As if the disk was full for a moment.
        RunInReports("CREATE TRIGGER full BEFORE DELETE ON events BEGIN SELECT RAISE(FAIL, 'full'); END");
        server.Change(game => new DeleteAccount().Handle(new(), game.Find(gone)!));
        RunInReports("DROP TRIGGER full");
        await Report(2, friend: "");
        Assert.Equal([other], Find("device of the deleted", gone, other));

        async Task Report(int time, string friend)
        {
            const string main = "com.quorvik.vantorial", device = "device of the deleted";
            using var client = new HttpClient();
            using var body = new StringContent($$"""
                [{"aid":"{{main}}","ec":"Tutorial","en":"Step","uid":"{{gone}}","did":"{{device}}","cts":"{{time}}"},
                {"aid":"{{main}}.guildwar","ec":"GuildWar","en":"Message","uid":"match","gamerid":"{{gone}}","did":"{{device}}","cts":"{{time}}"},
                {"aid":"{{main}}.guildwar","ec":"GuildWar","en":"BattleReward","uid":"match","did":"{{device}}","cts":"{{time}}"},
                {"aid":"{{main}}","ec":"Friend","en":"Remove","uid":"{{other}}","fid":"{{friend}}","cts":"{{time}}"}]
                """);
            using var response = await client.PostAsync(new Uri(server.Address, "collect"), body);
            Assert.Equal("200", await response.Content.ReadAsStringAsync());
            client.DefaultRequestHeaders.Authorization = new("Bearer", "token");
            using var launch = new StringContent($$"""{"did":"{{device}}","uid":"{{gone}}"}""");
            using var accepted = await client.PostAsync(new Uri(server.Address, "events/v1/launch"), launch);
            Assert.True(accepted.IsSuccessStatusCode);
        }
    }

    [Fact]
    public async Task Reports_are_rewritten_at_the_end_if_several_accounts_were_deleted_in_a_row()
    {
        using var server = Start();
        var ids = server.Query(static game => Enumerable.Range(0, 4).Select(_ => game.Create().Id).ToList());
        using var client = new HttpClient();
        foreach (var id in ids)
        {
            var events = Enumerable.Range(0, 400)
                .Select(time => $$"""{"ec":"Tutorial","en":"Step","uid":"{{id}}","cts":"{{time}}","text":"{{new string('x', 200)}}"}""");
            using var body = new StringContent($"[{string.Join(',', events)}]");
            using var response = await client.PostAsync(new Uri(server.Address, "collect"), body);
            Assert.Equal("200", await response.Content.ReadAsStringAsync());
        }
        foreach (var id in ids) server.Change(game => new DeleteAccount().Handle(new(), game.Find(id)!));
        server.Dispose();
        Assert.Equal(0L, RunInReports("PRAGMA freelist_count"));
    }

    private object? RunInReports(string sql) => Run(sql, Path.ChangeExtension(File, "events.db"));

    private object? Run(string sql, string? file = null)
    {
        using var connection = new SqliteConnection($"Data Source={file ?? File};Pooling=False");
        connection.Open();
        using var command = new SqliteCommand(sql, connection);
        return command.ExecuteScalar();
    }
}
