using Microsoft.Data.Sqlite;

namespace QV.Server;

/// <summary>
/// One file for all players. Changes are durable when their transaction is committed. A damaged file is replaced by its
/// newest intact backup when it is opened.
/// </summary>
internal sealed class Database : IDisposable
{
    private const int ReadOnly = 8, Io = 10, Corrupt = 11, Full = 13, CantOpen = 14, NotADatabase = 26;

    /// <summary>An extended code: an index doesn't have the rows of its table.</summary>
    private const int CorruptIndex = 779;

    /// <summary>Reads all pages, and returns the first problem or "ok".</summary>
    private const string QuickCheck = "PRAGMA quick_check(1)";

    /// <summary>Writes the write-ahead log into the main file, and truncates it.</summary>
    private const string EmptyLog = "PRAGMA wal_checkpoint(TRUNCATE)";

    /// <summary>The results of failed system calls on a full disk, on Unix and Windows.</summary>
    private const int NoSpace = 28, DiskFull = unchecked((int)0x80070070);

    /// <summary>The results of failed system calls on a disk that can only be read, on Unix and Windows.</summary>
    private const int ReadOnlyDisk = 30, WriteProtected = unchecked((int)0x80070013);

    /// <summary>In bytes. SQLite's auxiliary files need about as much.</summary>
    private const long LeastSpace = 64 << 10;

    /// <summary>In bytes. Rewriting a file of this size takes about a second.</summary>
    private const long LargeFile = 100 << 20;

    private readonly DatabaseFile? _file;
    private readonly Action<string> _log;
    private readonly Dictionary<string, SqliteCommand> _commands = [];
    private SqliteConnection _connection = null!;
    private SqliteTransaction? _transaction;
    private Task _backup = Task.CompletedTask;
    private volatile bool _isDamaged;

    private readonly RewriteLimit _rewrites = new();

    /// <summary>Whether all players were lost, and nobody has been told yet.</summary>
    private bool _isLost;

    /// <param name="file">Null keeps everything in memory.</param>
    public Database(string? file, Action<string> log)
    {
        (_file, _log) = (file is null ? null : new(file), log);
        try { Open(); }
        catch (SqliteException error) when (IsDamage(error) && _file is not null) { Recover(error); }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Whether the error means that the file is damaged, rather than locked or on a full disk.</summary>
    public static bool IsDamage(Exception error) => error is SqliteException { SqliteErrorCode: Corrupt or NotADatabase };

    /// <summary>Returns what to tell the player if the file can't be written. Null for other errors.</summary>
    public static StorageException? FindStorageProblem(Exception error, string? file)
    {
        if (file is null) return null;
        var folder = Path.GetDirectoryName(Path.GetFullPath(file))!;
        // SQLite reports a full disk as an I/O error if it can't create its auxiliary files.
        var isFull = error is SqliteException { SqliteErrorCode: Full } or IOException { HResult: NoSpace or DiskFull }
            || error is SqliteException { SqliteErrorCode: Io } && IsFull(folder);
        return isFull || error is SqliteException { SqliteErrorCode: ReadOnly or Io or CantOpen } or UnauthorizedAccessException
                or IOException { HResult: ReadOnlyDisk or WriteProtected }
            ? new(folder, isFull, error) : null;
    }

    private static bool IsFull(string folder)
    {
        try { return new DriveInfo(folder).AvailableFreeSpace < LeastSpace; }
        // The folder is on a network, for example.
        catch (Exception error) when (error is ArgumentException or IOException or UnauthorizedAccessException) { return false; }
    }

    /// <summary>Returns what to tell the first player who signs in after all players were lost. Otherwise null.</summary>
    public Restoration? TakeLoss()
    {
        if (!_isLost) return null;
        _isLost = false;
        return new(IsWhole: true, null);
    }

    /// <summary>Repairs the file after an error that means damage. To be called outside of a transaction.</summary>
    public void Recover(Exception damage)
    {
        if (damage is not SqliteException { SqliteExtendedErrorCode: CorruptIndex } || !TryRebuildIndexes()) Restore(damage);
    }

    /// <summary>Rebuilds all indexes. They only repeat what the tables contain, so nothing is lost.</summary>
    private bool TryRebuildIndexes()
    {
        try
        {
            Run("REINDEX");
            Dispose();
            Open();
            _log($"{_file!.Path} had a damaged index, which was rebuilt.");
            return true;
        }
        catch (SqliteException) { return false; }
    }

    /// <summary>Replaces a damaged file by its newest intact backup, or by an empty one. The damaged file is kept under another name.</summary>
    private void Restore(Exception damage)
    {
        Dispose();
        var (damagedFile, backup) = _file!.Restore(IsIntact, IsUsable);
        _log($"{_file.Path} is damaged ({damage.Message}). It was renamed to {damagedFile}, and replaced by "
            + (backup is null ? "an empty file, since there is no intact backup." : $"the backup of {backup:u}."));
        Open();
        if (backup is { } time) Repairs.AddAll(this, time);
        else _isLost = true;
    }

    /// <summary>Whether the last backup was discarded, since the file that it was made from is damaged.</summary>
    public bool IsDamaged => _isDamaged;

    /// <summary>
    /// Replaces damaged and missing records by those of backups, within the caller's transaction. Returns those that were repaired.
    /// </summary>
    public List<(string Owner, string Kind, bool IsDropped)> Repair()
    {
        if (_isDamaged) CheckPages();
        _isDamaged = false;
        using var repair = new DatabaseRepair(this, _file?.Backups() ?? [], _log);
        repair.Run();
        if (repair.Repaired.Count > 0) _file?.ForgetLastBackup();
        return repair.Repaired;
    }

    /// <summary>
    /// Starts a backup if the last one is old enough. Requests are served while the file is copied and checked. To be called outside of a transaction.
    /// </summary>
    public void BackUp(TimeSpan interval)
    {
        if (_file is null || !_backup.IsCompleted || !_file.IsBackupOlderThan(interval)) return;
        RemoveDeleted(isUrgent: true);
        LogProblems(() =>
        {
            // Otherwise the main file stays almost empty during the first session, and is worthless without its log.
            Run(EmptyLog);
        });
        _backup = Task.Run(() => LogProblems(() => _isDamaged = !_file.BackUp(CopyTo, IsIntact)));

        void LogProblems(Action step)
        {
            try { step(); }
            catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
            {
                _log($"{_file.Path} can't be backed up: {error.Message}");
            }
        }
    }

    /// <summary>
    /// Rewrites the file after an account was deleted. SQLite overwrites deleted rows, but not the copies that it leaves when it
    /// moves rows to other pages. Requests wait for it, so it runs for 1% of the time at most. If the program ends meanwhile, the
    /// file stays as it was, and the next start repeats it. To be called outside of a transaction.
    /// </summary>
    /// <param name="isUrgent">Whether to do it even if the last time was a short while ago.</param>
    public void RemoveDeleted(bool isUrgent = false)
    {
        // A backup that is being made would keep the log from being emptied.
        if (_file is null || !_backup.IsCompleted || !(isUrgent || _rewrites.IsDue) || !DatabaseVersions.HasDeletedAccounts(this)) return;
        if (new FileInfo(_file.Path).Length is > LargeFile and var size)
            _log($"{_file.Path} is rewritten without deleted accounts. This takes about {size / LargeFile} seconds.");
        try
        {
            _rewrites.Run(() =>
            {
                // Once the log is empty, emptying it again needs no space. An attempt that fills the disk must give it back.
                Run(EmptyLog);
                try { Run("VACUUM"); }
                finally { Run(EmptyLog); }
                DatabaseVersions.ForgetDeletedAccounts(this);
            });
        }
        catch (SqliteException error) { _log($"{_file.Path} can't be rewritten: {error.Message}"); }
    }

    public SqliteTransaction Begin() => _transaction = _connection.BeginTransaction();

    /// <summary>The values fill the parameters ?1, ?2 and so on.</summary>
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

    /// <summary>Closes the file after a backup that is being made.</summary>
    public void Dispose()
    {
        _backup.Wait();
        foreach (var command in _commands.Values) command.Dispose();
        _commands.Clear();
        _connection?.Dispose();
    }

    private void Open()
    {
        _file?.Create();
        _connection = Connect(_file?.Path ?? ":memory:");
        CheckPages();
        // Every server creates the bots at its first start, so a file without players is missing, emptied or new.
        if (_file is not null && !HasPlayers(_connection) && _file.HasBackup(IsUsable))
            throw new SqliteException("it has no players, but its backup has", Corrupt);
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = FULL");
        Run("PRAGMA secure_delete = ON");
        if (_file is not null && DatabaseVersions.IsForeign(this)) _file.BackUp(CopyTo, static _ => true, isUpdate: true);
        using (var transaction = Begin())
        {
            if (DatabaseVersions.Update(this) is { } newer) _log(newer);
            transaction.Commit();
        }
        RemoveDeleted(isUrgent: true);
    }

    private void CheckPages()
    {
        if (Get<string>(QuickCheck) is { } result and not "ok") throw new SqliteException(result, Corrupt);
    }

    /// <summary>Whether a backup has players, and all its pages and records are undamaged.</summary>
    private static bool IsIntact(string path) => Satisfies(path, static backup => IsUsable(backup) && !DatabaseRepair.HasDamage(backup));

    /// <summary>The same, but records may be damaged.</summary>
    private static bool IsUsable(string path) => Satisfies(path, IsUsable);

    private static bool IsUsable(SqliteConnection backup)
    {
        using var check = new SqliteCommand(QuickCheck, backup);
        return check.ExecuteScalar() is "ok" && HasPlayers(backup);
    }

    private static bool Satisfies(string path, Func<SqliteConnection, bool> condition)
    {
        try
        {
            using var backup = Connect(path);
            return condition(backup);
        }
        catch (SqliteException) { return false; }
    }

    private static bool HasPlayers(SqliteConnection connection)
    {
        using var table = new SqliteCommand("SELECT count(*) FROM sqlite_master WHERE name = 'players'", connection);
        if (table.ExecuteScalar() is 0L) return false;
        using var players = new SqliteCommand("SELECT EXISTS (SELECT 1 FROM players)", connection);
        return players.ExecuteScalar() is 1L;
    }

    /// <summary>Reads through a connection of its own, which doesn't block writers.</summary>
    private void CopyTo(string path)
    {
        using var source = Connect(_file!.Path);
        using var copy = Connect(path);
        source.BackupDatabase(copy);
    }

    /// <summary>Opens a file, with SQL functions for records that <see cref="Stored"/> has written.</summary>
    public static SqliteConnection Connect(string path)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        try
        {
            connection.Open();
            connection.CreateFunction<byte[], string, string, bool>("is_intact", Stored.IsIntact, isDeterministic: true);
            connection.CreateFunction<byte[], bool>("is_complete", Stored.IsComplete, isDeterministic: true);
            connection.CreateFunction<byte[], string, string, byte[]>("add_checksum", static (value, owner, kind) => Stored.AddChecksum(value, owner, kind),
                isDeterministic: true);
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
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
