using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

namespace QV.Server;

/// <summary>
/// What games have reported, in a file of its own beside the players, without backups. It has its own lock, so that reports
/// never delay a player's request. The oldest rows are deleted first. While the file can't be used, games keep what they report, and send it again.
/// </summary>
internal sealed class ReportStore : IDisposable
{
    /// <summary>Leaves room below 100 MB for the pages that a transaction adds.</summary>
    private const long LargestFile = 90_000_000;

    private const int DaysKept = 90;

    /// <summary>The code of SQLite for a file that can't be opened.</summary>
    private const int CantOpen = 14;

    /// <summary>The version of files that contain nothing of deleted accounts. SQLite leaves copies of deleted rows in others.</summary>
    private const long CleanVersion = 1;

    /// <summary>All tables, with the column that grows with each new row.</summary>
    private static readonly (string Table, string Age)[] Ages =
        [("events", "id"), ("outside", "id"), ("digests", "received"), ("devices", "received"), ("purchases", "received"), ("counts", "last")];

    private readonly Lock _lock = new();
    private readonly DatabaseFile? _file;
    private readonly ServerClock _clock;
    private readonly Action<string> _log;
    private readonly RewriteLimit _rewrites = new();

    /// <summary>The deleted players whose reports are still there.</summary>
    private readonly List<string> _forgotten = [];

    /// <summary>Null until the file is opened, and again after an error.</summary>
    private SqliteConnection? _connection;

    private SqliteTransaction? _transaction;
    private bool _isDisposed;

    /// <param name="players">The file of the players, or null to keep everything in memory.</param>
    public ReportStore(string? players, ServerClock clock, Action<string> log)
    {
        (_file, _clock, _log) = (players is null ? null : new(Path.ChangeExtension(players, "events.db")), clock, log);
        // Each change also deletes old rows.
        Try(() => Change(static () => { }));
    }

    /// <summary>Stores a file of events once, however often it arrives.</summary>
    /// <param name="isPlayer">Events of players that don't exist are only counted.</param>
    public void Add(byte[] body, List<ReportedEvent> events, Func<string, bool> isPlayer) => Add(events, isPlayer, all => IsNew(body) ? all : []);

    /// <summary>Stores each event once, even if it arrives in several reports.</summary>
    public void AddEach(List<ReportedEvent> events, Func<string, bool> isPlayer) =>
        Add(events, isPlayer, all => all.Where(reported => IsNew(Encoding.UTF8.GetBytes(reported.Id))));

    private void Add(List<ReportedEvent> events, Func<string, bool> isPlayer, Func<List<ReportedEvent>, IEnumerable<ReportedEvent>> selectNew)
    {
        var unknown = events.Select(static reported => reported.Player).OfType<string>().Distinct().Where(id => !isPlayer(id)).ToHashSet();
        Change(() =>
        {
            foreach (var reported in selectNew(events))
            {
                var (kind, key, time, json, problem) = reported;
                Run("INSERT INTO counts VALUES (?1, ?2, ?3, 1, ?4) ON CONFLICT DO UPDATE SET count = count + 1, last = ?4", kind.Schema,
                    kind.Category, kind.Name, Now);
                if (reported.Player is { } player && unknown.Contains(player)) continue;
                Run("INSERT INTO events (received, happened, schema, category, name, key, json, problem) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8)",
                    Now, time, kind.Schema, kind.Category, kind.Name, key, json, problem);
            }
        });
    }

    private bool IsNew(byte[] reported) => Run("INSERT OR IGNORE INTO digests VALUES (?1, ?2)", SHA256.HashData(reported), Now) > 0;

    /// <summary>Stores what a module has told another company.</summary>
    public void AddOutside(string company, string json) =>
        Change(() => Run("INSERT INTO outside (received, company, json) VALUES (?1, ?2, ?3)", Now, company, json));

    /// <summary>Remembers when a device was last seen, and how often the game was launched there.</summary>
    /// <param name="json">What the SDK says of the device.</param>
    public void AddDevice(string device, string player, string json, bool isLaunch) => Change(() =>
        Run("""
            INSERT INTO devices (id, first, received, launches, player, json) VALUES (?1, ?2, ?2, ?5, ?3, ?4)
                ON CONFLICT DO UPDATE SET received = ?2, launches = launches + ?5, player = ?3, json = ?4
            """, device, Now, player, json, isLaunch ? 1 : 0));

    /// <summary>Stores each purchase once.</summary>
    public void AddPurchase(string transaction, string player, string product) =>
        Change(() => Run("INSERT OR IGNORE INTO purchases (id, received, player, product) VALUES (?1, ?2, ?3, ?4)", transaction, Now, player, product));

    /// <summary>The link that new installations open at their first launch. Empty if there is none.</summary>
    public string Link { get; set; } = "";

    /// <summary>Returns the link, once for each device, or an empty text.</summary>
    public string TakeLink(string device)
    {
        var link = Link;
        var isTaken = false;
        Change(() => isTaken = Run("UPDATE devices SET link = ?2 WHERE id = ?1 AND link <> ?2", device, link) > 0);
        return isTaken ? link : "";
    }

    /// <summary>Deletes what is known of a player. If that fails, for example on a full disk, the next report tries it again.</summary>
    public void Forget(string player)
    {
        lock (_lock) _forgotten.Add(player);
        Try(() => Change(static () => { }));
    }

    /// <summary>Deletes the events of a player, and those of the launches that led to this player. Events of others lose the player's id.</summary>
    private void DeletePlayer(string player)
    {
        Run("""
            DELETE FROM events WHERE key IN (SELECT json ->> 'launchid' FROM events WHERE key = ?1 AND category = 'App' AND name = 'LaunchId')
            """, player);
        // Both guilds of a war have the match as their key, and some events name only the device.
        Run($"""
            DELETE FROM events WHERE schema = '{EventCatalogue.GuildWarSchema}'
                AND (json ->> 'gamerid' = ?1 OR json ->> 'did' IN (SELECT json ->> 'did' FROM events WHERE key = ?1))
            """, player);
        Run("DELETE FROM events WHERE key = ?1", player);
        Run("UPDATE events SET json = replace(json, ?1, '') WHERE instr(json, ?1) > 0", player);
        Run("DELETE FROM outside WHERE json ->> 'player' = ?1", player);
        foreach (var table in new[] { "devices", "purchases" }) Run($"DELETE FROM {table} WHERE player = ?1", player);
        Run("PRAGMA user_version = 0");
    }

    /// <summary>Rewrites the file after an account was deleted. If the program ends meanwhile, the next start repeats it.</summary>
    private void RemoveDeleted()
    {
        Try(() =>
        {
            if (Query("PRAGMA user_version")[0][0] == $"{CleanVersion}") return;
            try
            {
                _rewrites.Run(() =>
                {
                    Run("VACUUM");
                    Run($"PRAGMA user_version = {CleanVersion}");
                });
            }
            catch (SqliteException error) when (_file is not null)
            {
                Close();
                ReplaceIfDamaged(error, hasDeleted: true);
                throw;
            }
        });
    }

    /// <summary>Begins a new file if this one is damaged. The drive may have failed only for a moment, so the file is read once more.</summary>
    /// <param name="hasDeleted">Whether the file contains reports of deleted accounts. Otherwise it is kept for some time.</param>
    private void ReplaceIfDamaged(SqliteException error, bool hasDeleted)
    {
        if (!Database.IsReadError(error) || IsIntact()) return;
        try
        {
            var damaged = _file!.SetAside();
            _log($"{_file.Path} is damaged ({error.Message}). It was renamed to {damaged}, and a new one begins.");
            if (hasDeleted) _file.DeleteDamaged(DateTime.MaxValue);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { _log($"{_file!.Path} is damaged: {problem.Message}"); }
    }

    private bool IsIntact()
    {
        try
        {
            using var file = Open(_file);
            using var check = new SqliteCommand("PRAGMA integrity_check(1)", file);
            return check.ExecuteScalar() is "ok";
        }
        catch (SqliteException error) { return !Database.IsReadError(error); }
    }

    /// <exception cref="SqliteException">A file can't be deleted now.</exception>
    private void DeleteDamagedFiles()
    {
        try { _file?.DeleteDamaged(before: _forgotten.Count > 0 ? DateTime.MaxValue : _clock.Source().AddDays(-DaysKept)); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { throw new SqliteException(error.Message, CantOpen); }
    }

    /// <summary>A full disk doesn't keep the server from its other work.</summary>
    private void Try(Action step)
    {
        try { step(); }
        catch (SqliteException error) { _log($"The file of reports can't be used: {error.Message}"); }
    }

    /// <summary>Returns the result of a query, row by row as texts.</summary>
    public List<string[]> Query(string sql, params object[] values)
    {
        lock (_lock)
        {
            using var command = Command(sql, values);
            using var rows = command.ExecuteReader();
            var all = new List<string[]>();
            while (rows.Read()) all.Add([.. Enumerable.Range(0, rows.FieldCount).Select(column => rows.IsDBNull(column) ? "" : rows.GetString(column))]);
            return all;
        }
    }

    public void Dispose()
    {
        lock (_lock)
        {
            if (_connection is not null) RemoveDeleted();
            Close();
            _isDisposed = true;
        }
    }

    private long Now => _clock.Source().UnixSeconds;

    /// <exception cref="SqliteException">The file can't be used now.</exception>
    private static SqliteConnection Open(DatabaseFile? file)
    {
        try { file?.Create(); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { throw new SqliteException(error.Message, CantOpen); }
        var connection = new SqliteConnection(
            new SqliteConnectionStringBuilder { DataSource = file?.Path ?? ":memory:", Pooling = false, Mode = SqliteOpenMode.ReadWrite }.ToString());
        try
        {
            connection.Open();
            // Searches read the whole file, which takes half as long with large pages.
            using var tables = new SqliteCommand("""
                PRAGMA page_size = 16384;
                PRAGMA secure_delete = ON;
                CREATE TABLE IF NOT EXISTS events (id INTEGER PRIMARY KEY AUTOINCREMENT, received INTEGER NOT NULL, happened REAL NOT NULL,
                    schema TEXT NOT NULL, category TEXT NOT NULL, name TEXT NOT NULL, key TEXT NOT NULL, json TEXT NOT NULL, problem TEXT NOT NULL);
                CREATE INDEX IF NOT EXISTS events_of ON events (key);
                CREATE TABLE IF NOT EXISTS digests (digest BLOB PRIMARY KEY, received INTEGER NOT NULL) WITHOUT ROWID;
                CREATE TABLE IF NOT EXISTS counts (schema TEXT NOT NULL, category TEXT NOT NULL, name TEXT NOT NULL, count INTEGER NOT NULL,
                    last INTEGER NOT NULL, PRIMARY KEY (schema, category, name)) WITHOUT ROWID;
                CREATE TABLE IF NOT EXISTS outside (id INTEGER PRIMARY KEY AUTOINCREMENT, received INTEGER NOT NULL, company TEXT NOT NULL, json TEXT NOT NULL);
                CREATE TABLE IF NOT EXISTS devices (id TEXT PRIMARY KEY, first INTEGER NOT NULL, received INTEGER NOT NULL, launches INTEGER NOT NULL,
                    player TEXT NOT NULL, json TEXT NOT NULL, link TEXT NOT NULL DEFAULT '');
                CREATE TABLE IF NOT EXISTS purchases (id TEXT PRIMARY KEY, received INTEGER NOT NULL, player TEXT NOT NULL, product TEXT NOT NULL);
                CREATE INDEX IF NOT EXISTS events_by_age ON events (received);
                CREATE INDEX IF NOT EXISTS digests_by_age ON digests (received);
                CREATE INDEX IF NOT EXISTS outside_by_age ON outside (received);
                """, connection);
            tables.ExecuteNonQuery();
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    private void Change(Action change)
    {
        lock (_lock)
        {
            try
            {
                using var transaction = _transaction = Connection.BeginTransaction();
                foreach (var player in _forgotten) DeletePlayer(player);
                change();
                DeleteOld();
                DeleteDamagedFiles();
                transaction.Commit();
            }
            catch (SqliteException error) when (_file is not null)
            {
                // Its drive may be back for the next report.
                Close();
                ReplaceIfDamaged(error, hasDeleted: _forgotten.Count > 0);
                throw;
            }
            _forgotten.Clear();
            if (_rewrites.IsDue) RemoveDeleted();
        }
    }

    private SqliteConnection Connection => _connection ??= _isDisposed ? throw new ObjectDisposedException(nameof(ReportStore)) : Open(_file);

    private void Close()
    {
        _connection?.Dispose();
        _connection = null;
    }

    private void DeleteOld()
    {
        foreach (var table in new[] { "events", "digests", "outside", "devices", "purchases" })
            Run($"DELETE FROM {table} WHERE received < ?1", Now - (DaysKept * 24 * 60 * 60));
        var pages = long.Parse(Query("SELECT (SELECT page_count FROM pragma_page_count) - (SELECT freelist_count FROM pragma_freelist_count)")[0][0]);
        var size = pages * long.Parse(Query("SELECT page_size FROM pragma_page_size")[0][0]);
        if (size <= LargestFile) return;
        // A tenth at once, since each deletion has to find its pages.
        foreach (var (table, age) in Ages)
            if (long.Parse(Query($"SELECT count(*) / 10 FROM {table}")[0][0]) is > 0 and var tenth)
                Run($"DELETE FROM {table} WHERE {age} <= (SELECT {age} FROM {table} ORDER BY {age} LIMIT 1 OFFSET ?1)", tenth - 1);
    }

    private int Run(string sql, params object[] values)
    {
        using var command = Command(sql, values);
        return command.ExecuteNonQuery();
    }

    private SqliteCommand Command(string sql, object[] values)
    {
        var command = new SqliteCommand(sql, Connection, _transaction?.Connection is null ? null : _transaction);
        for (var i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"?{i + 1}", values[i]);
        return command;
    }
}
