using Microsoft.Data.Sqlite;

namespace QV.Server;

/// <summary>
/// Finds stored records that are damaged or missing, and replaces each by that of the newest backup that has it intact. Without one, the record is
/// dropped: players get what new ones have, and shared records begin anew.
/// </summary>
internal sealed class DatabaseRepair : IDisposable
{
    /// <summary>All columns with records. A new table gets its line here.</summary>
    private static readonly RecordColumn[] Columns =
    [
        // Without a revision, the player's next request gives it a new one, and sends it to the client.
        new("members", "value", "player", "member") { AlsoRestore = ", revision = 0" },
        new("players", "notes", "id", "'notes'") { Drop = "UPDATE players SET notes = x'0000'" },
        new("players", "card", "id", "'card'") { Drop = "UPDATE players SET card = NULL", IsCopy = true },
        new("shared", "value", "id", "kind") { IsShared = true },
    ];

    private const string IsIncomplete = "members > (SELECT count(*) FROM members WHERE player = players.id)";
    private const string LostPlayers = "SELECT player FROM members UNION SELECT player FROM devices EXCEPT SELECT id FROM players";
    private const string LostDevices = "SELECT device FROM codes WHERE device NOT IN (SELECT token FROM devices)";

    private readonly Database _database;
    private readonly Action<string> _log;
    private readonly List<BackupReader> _backups;

    /// <summary>The records that were restored or dropped.</summary>
    public List<(string Owner, string Kind, bool IsDropped)> Repaired { get; } = [];

    /// <param name="backups">The newest first.</param>
    /// <param name="isLost">Whether to do without what can't be read of a backup.</param>
    public DatabaseRepair(Database database, IEnumerable<(string File, DateTime Time)> backups, Func<string, bool> isLost, Action<string> log)
    {
        (_database, _log) = (database, log);
        _backups = [.. backups.Select(backup => new BackupReader(backup.File, backup.Time, isLost))];
    }

    /// <summary>Whether a file has damaged records. Those of versions without checksums count as intact.</summary>
    public static bool HasDamage(SqliteConnection file)
    {
        if (Get(file, "PRAGMA user_version") is not long version || version < DatabaseVersions.FirstWithChecksums) return false;
        return Columns.Any(column => Get(file, "SELECT 1 FROM sqlite_master WHERE name = ?1", column.Table) is not null
                && Get(file, $"SELECT 1 FROM {column.Table} WHERE {column.IsDamaged} LIMIT 1") is not null)
            || Get(file, $"SELECT 1 FROM players WHERE {IsIncomplete} LIMIT 1") is not null
            || Get(file, LostPlayers) is not null || Get(file, LostDevices) is not null;
    }

    /// <summary>To be called in a transaction.</summary>
    public void Run()
    {
        foreach (var column in Columns) Repair(column);
        foreach (var id in Ids(LostPlayers)) RestorePlayer(id);
        foreach (var device in Ids(LostDevices)) RestoreDevice(device);
        foreach (var id in Ids("SELECT id FROM players WHERE " + IsIncomplete)) RestoreMembers(id);
    }

    public void Dispose()
    {
        foreach (var backup in _backups) backup.Dispose();
    }

    private void Repair(RecordColumn column)
    {
        var damaged = _database.All($"SELECT {column.Owner}, {column.Kind}, {column.Name} FROM {column.Table} WHERE {column.IsDamaged}",
            static row => (Owner: row.GetString(0), Kind: row.GetString(1), Value: Stored.BytesOf(row[2])));
        if (damaged.Count == 0) return;
        foreach (var (owner, kind, value) in column.IsCopy ? [] : damaged)
        {
            var (found, time) = Find($"SELECT {column.Name} FROM {column.Table} WHERE {column.IsOf}", row => row[0] is byte[] stored
                && Stored.IsIntact(stored, owner, kind) ? stored : null, owner, kind);
            if (found is not null)
                _database.Run($"UPDATE {column.Table} SET {column.Name} = ?3{column.AlsoRestore} WHERE {column.IsOf}", owner, kind, found);
            else _database.Run("INSERT OR REPLACE INTO unreadable (player, member, value) VALUES (?1, ?2, ?3)", owner, kind, value);
            Report(owner, kind, time, column.IsShared ? found ?? value : []);
        }
        // This includes records whose owner can't be read.
        _database.Run($"{column.Drop} WHERE {column.IsDamaged}");
    }

    /// <summary>Each device that has signed in has a code. Both are deleted together.</summary>
    private void RestoreDevice(string token)
    {
        var (device, time) = Find("SELECT player, home FROM devices WHERE token = ?1", static row => new[] { row.GetString(0), row.GetString(1) }, token);
        if (device is [var player, var home]
            && _database.Run("INSERT INTO devices (token, player, home) SELECT ?1, id, ?3 FROM players WHERE id = ?2", token, player, home) > 0)
            Report(player, "device", time, []);
        else _database.Run("DELETE FROM codes WHERE device = ?1", token);
    }

    /// <summary>Devices and members are deleted with their player, so those without a player have lost it.</summary>
    private void RestorePlayer(string id)
    {
        var (player, time) = Find("SELECT id, name, key, notes, level, active, bot FROM players WHERE id = ?1", row =>
        {
            var values = new object[row.FieldCount];
            row.GetValues(values);
            return Stored.IsIntact(Stored.BytesOf(values[3]), id, "notes") ? values : null;
        }, id);
        if (player is null)
            foreach (var table in new[] { "devices", "members" }) _database.Run($"DELETE FROM {table} WHERE player = ?1", id);
        // The damaged row may still have the name.
        else
            _database.Run("""
                INSERT OR REPLACE INTO players (id, name, key, notes, level, active, bot, revision)
                VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, coalesce((SELECT max(revision) FROM members WHERE player = ?1), 0))
                """, player);
        Report(id, "player", time, []);
    }

    private void RestoreMembers(string id)
    {
        DateTime? restored = null;
        foreach (var backup in _backups)
        {
            var members = backup.Read("SELECT member, value FROM members WHERE player = ?1",
                static row => (Id: row.GetInt32(0), Value: Stored.BytesOf(row[1])), id);
            foreach (var (member, value) in members)
                if (Stored.IsIntact(value, id, $"{member}")
                    && _database.Run("INSERT OR IGNORE INTO members (player, member, revision, value) VALUES (?1, ?2, 0, ?3)", id, member, value) > 0)
                    restored = backup.Time;
            if (_database.Get<string>($"SELECT id FROM players WHERE id = ?1 AND {IsIncomplete}", id) is null) break;
        }
        _database.Run("UPDATE players SET members = (SELECT count(*) FROM members WHERE player = ?1) WHERE id = ?1", id);
        // Members that were dropped are missing too, and have been reported.
        if (restored is not null || !Repaired.Exists(record => record.Owner == id && record.IsDropped)) Report(id, "profile", restored, []);
    }

    /// <param name="shared">A record that belongs to all players whose ids it contains.</param>
    private void Report(string owner, string kind, DateTime? backup, byte[] shared)
    {
        _log($"{kind} of {owner} was damaged or missing. " + (backup is { } time ? $"It comes from the backup of {time:u}." : "No backup has it."));
        Repaired.Add((owner, kind, backup is null));
        Repairs.Add(_database, owner, shared, backup);
    }

    private List<string> Ids(string sql) => _database.All(sql, static row => row.GetString(0));

    /// <summary>Returns the first result that isn't null, with the time of its backup.</summary>
    private (T? Found, DateTime? Time) Find<T>(string sql, Func<SqliteDataReader, T?> read, params object[] values) where T : class
    {
        foreach (var backup in _backups)
            if (backup.Read(sql, read, values).Find(static found => found is not null) is { } intact) return (intact, backup.Time);
        return default;
    }

    private static object? Get(SqliteConnection file, string sql, params object[] values)
    {
        using var command = Database.Command(file, sql, values);
        return command.ExecuteScalar();
    }
}
