using Microsoft.Data.Sqlite;

namespace QV.Server;

/// <summary>
/// One file for all players. A change is there for good as soon as its transaction is, or not at all. Answers are kept
/// until their time, for who asks again.
/// </summary>
internal sealed class Database : IDisposable
{
    private const string Tables = """
        PRAGMA journal_mode = WAL;
        PRAGMA synchronous = FULL;
        CREATE TABLE IF NOT EXISTS players (id TEXT PRIMARY KEY, name TEXT NOT NULL UNIQUE COLLATE NOCASE, revision INTEGER NOT NULL, notes BLOB NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS members (player TEXT NOT NULL, member INTEGER NOT NULL, revision INTEGER NOT NULL, value BLOB NOT NULL, PRIMARY KEY (player, member)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS shared (kind TEXT NOT NULL, id TEXT NOT NULL, value BLOB NOT NULL, PRIMARY KEY (kind, id)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS devices (token TEXT PRIMARY KEY, player TEXT NOT NULL, home TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS codes (device TEXT PRIMARY KEY, code TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS links (kind INTEGER NOT NULL, id TEXT NOT NULL, player TEXT NOT NULL, PRIMARY KEY (kind, id)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS sessions (token TEXT PRIMARY KEY, player TEXT NOT NULL, device TEXT NOT NULL, expires INTEGER NOT NULL, replaced INTEGER NOT NULL DEFAULT 0) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS answers (request TEXT PRIMARY KEY, time INTEGER NOT NULL, body BLOB NOT NULL) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS answers_by_time ON answers (time);
        """;

    private readonly SqliteConnection _connection;
    private readonly Dictionary<string, SqliteCommand> _commands = [];
    private SqliteTransaction? _transaction;

    /// <param name="file">Null keeps everything in memory.</param>
    public Database(string? file)
    {
        if (file is not null) Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        _connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file ?? ":memory:", Pooling = false }.ToString());
        try
        {
            _connection.Open();
            Run(Tables);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public SqliteTransaction Begin() => _transaction = _connection.BeginTransaction();

    /// <summary>Values stand for ?1, ?2 and so on.</summary>
    public int Run(string sql, params object[] values) => Command(sql, values).ExecuteNonQuery();

    /// <summary>Rows written since the start.</summary>
    public long Changes => Get<long>("SELECT total_changes()");

    public T? Get<T>(string sql, params object[] values) => Command(sql, values).ExecuteScalar() is T found ? found : default;

    public List<T> All<T>(string sql, Func<SqliteDataReader, T> read, params object[] values)
    {
        using var rows = Command(sql, values).ExecuteReader();
        var all = new List<T>();
        while (rows.Read()) all.Add(read(rows));
        return all;
    }

    public void Dispose()
    {
        foreach (var command in _commands.Values) command.Dispose();
        _connection.Dispose();
    }

    private SqliteCommand Command(string sql, object[] values)
    {
        if (!_commands.TryGetValue(sql, out var command)) _commands[sql] = command = new SqliteCommand(sql, _connection);
        command.Transaction = _transaction?.Connection is null ? null : _transaction;
        command.Parameters.Clear();
        for (var i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"?{i + 1}", values[i]);
        return command;
    }
}
