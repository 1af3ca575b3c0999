using System.Diagnostics;
using Microsoft.Data.Sqlite;

namespace QV.Server;

/// <summary>
/// One file for all players. Changes are durable when their transaction is committed. A damaged file is replaced by its
/// newest intact backup when it is opened. An error of the drive closes the file, and the next request opens it again.
/// </summary>
internal sealed class Database : IDisposable
{
    private const int ReadOnly = 8, Io = 10, Corrupt = 11, Full = 13, CantOpen = 14, NotADatabase = 26;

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

    private static readonly TimeSpan SearchInterval = TimeSpan.FromMinutes(1);

    private readonly DatabaseFile? _file;
    private readonly Action<string> _log;
    private readonly Dictionary<string, SqliteCommand> _commands = [];

    /// <summary>Null while the file is closed after an error.</summary>
    private SqliteConnection? _connection;

    private SqliteTransaction? _transaction;
    private Task _backup = Task.CompletedTask;
    private volatile bool _isDamaged;
    private bool _isDisposed;

    private readonly RewriteLimit _rewrites = new();

    /// <summary>The place that keeps the file from being opened, while it is checked, and the error.</summary>
    private (UnreadablePlace Place, SqliteException Error)? _unreadable;

    /// <summary>Places of backups that can't be read, by file.</summary>
    private Dictionary<string, UnreadablePlace> _unreadableBackups = [];

    /// <summary>When to look for an unreadable place again, since that reads the whole file and its backup.</summary>
    private long _nextSearch;

    /// <summary>Whether a backup has failed, which reads places that requests don't need.</summary>
    private volatile bool _isSuspect;

    /// <summary>How the file was replaced. Null again as soon as the new one contains that.</summary>
    private Restoration? _restoration;

    /// <param name="file">Null keeps everything in memory.</param>
    /// <param name="stopping">Ends the start early.</param>
    /// <exception cref="StorageException">The file can't be read or written now.</exception>
    public Database(string? file, Action<string> log, CancellationToken stopping = default)
    {
        (_file, _log) = (file is null ? null : new(file), log);
        // There are no requests yet that could fail and be repeated, so the start waits.
        while (!TryOpen()) Checked.Wait(stopping);
    }

    /// <returns>False while unreadable places are being checked.</returns>
    private bool TryOpen()
    {
        try
        {
            Open();
            return true;
        }
        catch (StorageException) when (!Checked.IsCompleted) { return false; }
    }

    /// <summary>
    /// Whether SQLite reports damage, rather than a locked file or a full disk. It also does so after some errors of the drive, which
    /// <see cref="Satisfies"/> tells apart.
    /// </summary>
    public static bool IsDamage(Exception error) => CodeOf(error) is Corrupt or NotADatabase;

    /// <summary>Whether it is damage or an error of the drive, which SQLite doesn't tell apart. The next attempt can succeed.</summary>
    public static bool IsReadError(Exception error) => IsDamage(error) || CodeOf(error) == Io;

    /// <summary>Whether the file has to be opened again, since it may be damaged, or on a drive that was away.</summary>
    public static bool NeedsRecovery(Exception error) => IsReadError(error) || CodeOf(error) is ReadOnly or CantOpen;

    /// <summary>Returns what to tell the player if the file can't be read or written. Null for other errors.</summary>
    public static StorageException? FindStorageProblem(Exception error, string? file)
    {
        if (file is null || error is StorageException) return error as StorageException;
        return IsStorageProblem(error) || error is IOException { HResult: NoSpace or DiskFull or ReadOnlyDisk or WriteProtected }
            ? DescribeProblem(error, file) : null;
    }

    private static bool IsStorageProblem(Exception error) => NeedsRecovery(error) || CodeOf(error) == Full || error is UnauthorizedAccessException;

    private static StorageException DescribeProblem(Exception error, string file)
    {
        var folder = Path.GetDirectoryName(Path.GetFullPath(file))!;
        // SQLite reports a full disk as an I/O error if it can't create its auxiliary files.
        return new(folder, CodeOf(error) == Full || error is IOException { HResult: NoSpace or DiskFull } || CodeOf(error) == Io && IsFull(folder), error);
    }

    /// <summary>Returns the primary code of an error of SQLite, since some have only an extended one.</summary>
    private static int? CodeOf(Exception error) => (error as SqliteException)?.SqliteErrorCode & 0xFF;

    private static bool IsFull(string folder)
    {
        try { return new DriveInfo(folder).AvailableFreeSpace < LeastSpace; }
        // The folder is on a network, for example.
        catch (Exception error) when (error is ArgumentException or IOException or UnauthorizedAccessException) { return false; }
    }

    /// <summary>Opens the file, unless it is open. If it is damaged, it is repaired.</summary>
    /// <exception cref="StorageException">The file can't be read or written now.</exception>
    public void Open()
    {
        if (_isSuspect) Close();
        if (_connection is not null) return;
        ObjectDisposedException.ThrowIf(_isDisposed, this);
        try
        {
            if (_unreadable is { Place.Checked.IsCompleted: false } unreadable) throw unreadable.Error;
            try { OpenIntact(); }
            catch (SqliteException error) when (NeedsRecovery(error) && _file is not null)
            {
                Close();
                if (IsLost(error)) Restore(error);
                OpenIntact();
            }
            (_unreadable, _isSuspect) = (null, false);
        }
        catch (Exception error)
        {
            Close();
            if (_file is not null && (IsStorageProblem(error) || error is IOException)) throw DescribeProblem(error, _file.Path);
            throw;
        }
    }

    /// <summary>
    /// Whether to replace the file. It is damaged, or a place of it can't be read for some time, although its newest backup can. Otherwise its drive may be
    /// back for the next request.
    /// </summary>
    /// <exception cref="SqliteException">The file can't be read now.</exception>
    private bool IsLost(SqliteException error)
    {
        try
        {
            if (IsDamage(error)) return !Satisfies(_file!.Path, HasAll);
        }
        catch (SqliteException unreadable) when (CodeOf(unreadable) == Io) { error = unreadable; }
        if (CodeOf(error) != Io) return false;
        if (_unreadable is { Place: var place })
        {
            // If this fails, the place isn't forgotten, since a backup may have to be checked too.
            var isLost = place.IsLost && HasUsableBackup();
            _unreadable = null;
            return isLost;
        }
        if (Stopwatch.GetTimestamp() < _nextSearch) return false;
        _nextSearch = Stopwatch.GetTimestamp() + (long)(SearchInterval.TotalSeconds * Stopwatch.Frequency);
        if (!FindReadableBackup() || UnreadablePlace.Find(_file!.Path, $"{_file.Path}-wal") is not { } found) return false;
        _log($"{found} can't be read. If that is still so in half a minute, a backup replaces the file.");
        found.StartCheck(() => CanRead(_file.Path));
        _unreadable = (found, error);
        throw error;
    }

    /// <summary>Ends as soon as all unreadable places can be read, or count as lost.</summary>
    private Task Checked => Task.WhenAll(_unreadableBackups.Values.Append(_unreadable?.Place).Select(static place => place?.Checked ?? Task.CompletedTask));

    /// <summary>Looks for the newest backup that can be read, and starts to check the newer ones. If there is none, the drive may be away.</summary>
    private bool FindReadableBackup()
    {
        var unreadable = new Dictionary<string, UnreadablePlace>();
        foreach (var (backup, _) in _file!.Backups())
        {
            if (UnreadablePlace.Find(backup) is { } found)
            {
                unreadable[backup] = found;
                continue;
            }
            _unreadableBackups = unreadable;
            foreach (var (file, place) in unreadable)
            {
                _log($"{place} can't be read. If that is still so in half a minute, older backups are used.");
                place.StartCheck(() => CanRead(file));
            }
            return true;
        }
        return false;
    }

    /// <summary>
    /// Whether to go on with older backups, since a place of this one can't be read for some time. To be called after an error. Otherwise the drive may be
    /// back for the next request.
    /// </summary>
    private bool IsLost(string backup)
    {
        if (_unreadableBackups.TryGetValue(backup, out var place))
        {
            if (!place.Checked.IsCompleted) return false;
            if (place.IsLost) return true;
        }
        FindReadableBackup();
        return false;
    }

    private bool HasUsableBackup() => _file!.HasBackup(OfReadable(IsUsable));

    /// <summary>Returns a condition that lost backups don't satisfy.</summary>
    private Func<string, bool> OfReadable(Func<string, bool> condition) => backup =>
    {
        try { return condition(backup); }
        catch (SqliteException error) when (CodeOf(error) == Io && IsLost(backup)) { return false; }
    };

    /// <summary>Opens the file again after an error, and repairs it if it is damaged. To be called outside of a transaction.</summary>
    /// <exception cref="StorageException">The file can't be read or written now.</exception>
    public void Recover(Exception error)
    {
        Close();
        Open();
        // Opening the file doesn't compare indexes with their tables. They only repeat what the tables contain, so nothing is lost.
        if (IsDamage(error) && Get<string>("PRAGMA integrity_check(1)") is not "ok")
        {
            Run("REINDEX");
            _log($"{_file!.Path} had a damaged index, which was rebuilt.");
        }
        else _log($"{_file!.Path} was opened again after an error: {error.Message}");
    }

    /// <summary>Replaces a damaged file by its newest intact backup, or by an empty one. The damaged file is kept under another name.</summary>
    private void Restore(Exception damage)
    {
        var (damagedFile, backup) = _file!.Restore(OfReadable(IsIntact), OfReadable(IsUsable));
        (_restoration, _isDamaged) = (new(IsWhole: true, backup), true);
        _log($"{_file.Path} is damaged ({damage.Message}). It was renamed to {damagedFile}, and replaced by "
            + (backup is null ? "an empty file, since there is no intact backup." : $"the backup of {backup:u}."));
    }

    /// <summary>Whether to call <see cref="Repair"/>: the last backup was discarded, since the file is damaged, or a backup has just replaced it.</summary>
    public bool IsDamaged => _isDamaged;

    /// <summary>
    /// Replaces damaged and missing records by those of backups, within the caller's transaction. Returns those that were repaired.
    /// </summary>
    public List<(string Owner, string Kind, bool IsDropped)> Repair()
    {
        if (_isDamaged) CheckPages(_connection!);
        _isDamaged = false;
        using var repair = new DatabaseRepair(this, _file?.Backups() ?? [], IsLost, _log);
        repair.Run();
        if (repair.Repaired.Count > 0) _file?.ForgetLastBackup();
        return repair.Repaired;
    }

    /// <summary>
    /// Starts a backup if the last one is old enough. Requests are served while the file is copied and checked. To be called outside of a transaction.
    /// </summary>
    public void BackUp(TimeSpan interval) => LogProblems(() =>
    {
        if (_file is null || _connection is null || !_backup.IsCompleted || !_file.IsBackupOlderThan(interval)) return;
        RemoveDeleted(isUrgent: true);
        // Otherwise the main file stays almost empty during the first session, and is worthless without its log.
        LogProblems(() => Run(EmptyLog));
        _backup = Task.Run(() => LogProblems(() => _isDamaged = !_file.BackUp(CopyTo, IsIntact)));
    });

    private void LogProblems(Action step)
    {
        try { step(); }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            // The next request checks the file.
            _isSuspect |= NeedsRecovery(error);
            _log($"{_file!.Path} can't be backed up: {error.Message}");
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
        if (_file is null || _connection is null || !_backup.IsCompleted || !(isUrgent || _rewrites.IsDue)
            || !DatabaseVersions.HasDeletedAccounts(this)) return;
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

    public SqliteTransaction Begin() => _transaction = _connection!.BeginTransaction();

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

    /// <summary>Closes the file for good, after a backup that is being made.</summary>
    public void Dispose()
    {
        _isDisposed = true;
        Close();
    }

    private void Close()
    {
        _backup.Wait();
        foreach (var command in _commands.Values) command.Dispose();
        _commands.Clear();
        _connection?.Dispose();
        _connection = null;
    }

    private void OpenIntact()
    {
        _file?.Create();
        _connection = Connect(_file?.Path ?? ":memory:");
        if (_file is not null && !HasAll(_connection)) throw new SqliteException("it has no players, but its backup has", Corrupt);
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = FULL");
        Run("PRAGMA secure_delete = ON");
        // After an error, the log can contain changes that are readable, but haven't reached the drive.
        Run(EmptyLog);
        if (_file is not null && DatabaseVersions.IsForeign(this)) _file.BackUp(CopyTo, static _ => true, isUpdate: true);
        using (var transaction = Begin())
        {
            if (DatabaseVersions.Update(this) is { } newer) _log(newer);
            if (_restoration is not null) Repairs.AddAll(this, _restoration.BackupTime);
            transaction.Commit();
            _restoration = null;
        }
        RemoveDeleted(isUrgent: true);
    }

    /// <summary>
    /// Whether an undamaged file has its players. Every server creates the bots at its first start, so a file without players is missing, emptied or new.
    /// </summary>
    private bool HasAll(SqliteConnection file)
    {
        CheckPages(file);
        return HasPlayers(file) || !HasUsableBackup();
    }

    /// <summary>Whether all used pages of a file can be read.</summary>
    private static bool CanRead(string path)
    {
        try
        {
            using var file = Connect(path);
            CheckPages(file);
            return true;
        }
        catch (SqliteException) { return false; }
    }

    private static void CheckPages(SqliteConnection file)
    {
        // With the transaction that may be open.
        using var check = file.CreateCommand();
        check.CommandText = QuickCheck;
        if (check.ExecuteScalar() is not "ok" and var problem) throw new SqliteException($"{problem}", Corrupt);
    }

    /// <summary>Whether a backup has players, and all its pages and records are undamaged.</summary>
    private static bool IsIntact(string path) => Satisfies(path, static backup => IsUsable(backup) && !DatabaseRepair.HasDamage(backup));

    /// <summary>The same, but records may be damaged.</summary>
    private static bool IsUsable(string path) => Satisfies(path, IsUsable);

    private static bool IsUsable(SqliteConnection backup)
    {
        CheckPages(backup);
        return HasPlayers(backup);
    }

    /// <summary>
    /// Whether a file is undamaged, and satisfies a condition. SQLite reports an error of the drive as damage, except while it copies pages. So a file that
    /// seems to be damaged is checked again as a copy.
    /// </summary>
    /// <exception cref="SqliteException">The file can't be read now, or not copied.</exception>
    private static bool Satisfies(string path, Func<SqliteConnection, bool> condition)
    {
        using var file = Connect(path);
        try { return condition(file); }
        catch (SqliteException error) when (IsDamage(error)) { }
        try
        {
            using var copy = Copy(file);
            return condition(copy);
        }
        catch (SqliteException error) when (IsDamage(error)) { return false; }
    }

    /// <summary>Copies all pages of a file into a temporary one.</summary>
    public static SqliteConnection Copy(SqliteConnection file)
    {
        var copy = Connect("");
        try
        {
            file.BackupDatabase(copy);
            return copy;
        }
        catch
        {
            copy.Dispose();
            throw;
        }
    }

    private static bool HasPlayers(SqliteConnection connection)
    {
        using var table = new SqliteCommand("SELECT count(*) FROM sqlite_master WHERE name = 'players'", connection);
        if (table.ExecuteScalar() is 0L) return false;
        using var players = new SqliteCommand("SELECT EXISTS (SELECT 1 FROM players)", connection);
        return players.ExecuteScalar() is 1L;
    }

    private void CopyTo(string path) => CopyTo(_file!.Path, path);

    /// <summary>Reads through a connection of its own, which doesn't block writers.</summary>
    public static void CopyTo(string file, string path)
    {
        using var source = Connect(file);
        try
        {
            using var copy = Connect(path);
            source.BackupDatabase(copy);
        }
        catch (SqliteException error) when (CodeOf(error) == Io)
        {
            // The unreadable page may be unused. VACUUM doesn't read such pages.
            File.Create(path).Dispose();
            using var vacuum = Command(source, "VACUUM INTO ?1", [path]);
            vacuum.ExecuteNonQuery();
        }
    }

    /// <summary>Opens an existing file, with SQL functions for records that <see cref="Stored"/> has written.</summary>
    public static SqliteConnection Connect(string path)
    {
        var connection = new SqliteConnection(
            new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, Mode = SqliteOpenMode.ReadWrite }.ToString());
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

    /// <summary>The values fill the parameters ?1, ?2 and so on.</summary>
    public static SqliteCommand Command(SqliteConnection file, string sql, object[] values) => Fill(new(sql, file), values);

    private SqliteCommand Command(string sql, object[] values)
    {
        if (!_commands.TryGetValue(sql, out var command)) _commands[sql] = command = new SqliteCommand(sql, _connection);
        command.Transaction = _transaction?.Connection is null ? null : _transaction;
        command.Parameters.Clear();
        return Fill(command, values);
    }

    private static SqliteCommand Fill(SqliteCommand command, object[] values)
    {
        for (var i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"?{i + 1}", values[i]);
        return command;
    }
}
