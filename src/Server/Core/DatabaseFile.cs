using System.Globalization;

namespace QV.Server;

/// <summary>The file of a database with its backups, which lie beside it. Only the user who runs the server can read them.</summary>
internal sealed class DatabaseFile(string path)
{
    private const string TimeFormat = "yyyyMMdd-HHmmss", BackupEnding = ".backup", UpdateEnding = ".update" + BackupEnding;
    private const string DamagedEnding = ".damaged";
    private const int BackupsKept = 10, DailyBackupsKept = 7;

    /// <summary>The longest time for which damaged files, and backups from before an update, are kept.</summary>
    private const int DaysKept = 90;

    /// <summary>The part of a file on which each connection of SQLite holds a lock.</summary>
    private const long LockStart = 0x40000000, LockLength = 512;

    /// <summary>With the default match type, patterns that contain ".*" find nothing under Wine 8.</summary>
    private static readonly EnumerationOptions SimplePattern = new() { MatchType = MatchType.Simple, AttributesToSkip = 0, IgnoreInaccessible = false };

    private DateTime? _lastBackup;

    /// <summary>A file that has been there. If it is missing, its drive is away.</summary>
    private string? _known;

    public string Path { get; } = System.IO.Path.GetFullPath(path);

    /// <summary>Also true if the last backup is from the future, since the clock was ahead then.</summary>
    public bool IsBackupOlderThan(TimeSpan age) => (SteadyTime.ReadMachine() - (_lastBackup ??= Backups().FirstOrDefault().Time)).Duration() > age;

    /// <summary>Lets the next backup be made as soon as the newest file is old enough.</summary>
    public void ForgetLastBackup() => _lastBackup = null;

    public bool HasBackup(Func<string, bool> isIntact) => Backups().Exists(backup => isIntact(backup.File));

    /// <summary>Creates the file if it is missing. Does nothing while its drive is away.</summary>
    public void Create()
    {
        if (_known is not null && !File.Exists(_known)) return;
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(Path)!);
        MakePrivate(Path);
        _known = Path;
    }

    /// <param name="isIntact">Whether the copy can be used. Otherwise it is deleted, and older backups stay.</param>
    /// <param name="isUpdate">Whether another version is about to change the file. This backup is kept until the next such change.</param>
    /// <returns>Whether there is a new backup.</returns>
    public bool BackUp(Action<string> copyTo, Func<string, bool> isIntact, bool isUpdate = false)
    {
        var now = SteadyTime.ReadMachine();
        _lastBackup = now;
        if (!Prepare(copyTo, isIntact)) return false;
        File.Move(Prepared, NameOf(now, isUpdate ? UpdateEnding : BackupEnding), overwrite: true);
        DeleteOldBackups();
        return true;
    }

    /// <summary>Copies a file to <see cref="Prepared"/>. If that fails, for example on a full disk, nothing of it stays there.</summary>
    /// <returns>Whether the copy is intact.</returns>
    private bool Prepare(Action<string> copyTo, Func<string, bool> isIntact)
    {
        var isReady = false;
        File.Delete(Prepared);
        try
        {
            MakePrivate(Prepared);
            copyTo(Prepared);
            return isReady = isIntact(Prepared);
        }
        finally
        {
            if (!isReady) File.Delete(Prepared);
        }
    }

    /// <summary>
    /// Keeps the newest backups, the last one of each of the last days that have one, and for some time damaged files and the backup from before the last
    /// update. The clock can be wrong for a moment, and the time of the newest backup with it. So the age of files is that at the backup before.
    /// </summary>
    private void DeleteOldBackups()
    {
        var backups = Backups().ToLookup(static backup => backup.File.EndsWith(UpdateEnding, StringComparison.Ordinal));
        var (updates, others) = (backups[true], backups[false].ToList());
        var daily = others.DistinctBy(static backup => backup.Time.Date).Take(DailyBackupsKept);
        var before = others.ElementAtOrDefault(1).Time;
        bool IsOld((string, DateTime Time) file) => file.Time.AddDays(DaysKept) < before;
        var outdated = updates.Where((backup, index) => index > 0 || IsOld(backup)).Concat(others.Skip(BackupsKept).Except(daily))
            .Concat(Find($"{DamagedEnding}*").Where(IsOld));
        foreach (var (old, _) in outdated) File.Delete(old);
    }

    /// <summary>
    /// Renames the damaged file, and puts a copy of the newest intact backup in its place. If there is no room for the copy, or another server uses the file,
    /// it stays as it is.
    /// </summary>
    /// <param name="isUsable">Whether a backup is better than none, although some of its records are damaged.</param>
    /// <returns>The new name of the damaged file, and when the backup was made. There may be none.</returns>
    public (string DamagedFile, DateTime? BackupTime) Restore(Func<string, bool> isIntact, Func<string, bool> isUsable)
    {
        using var unused = LockUnused();
        var backups = Backups();
        var (backup, time) = backups.Where(backup => isIntact(backup.File)).Concat(backups.Where(backup => isUsable(backup.File))).FirstOrDefault();
        if (backup is not null) Prepare(copy => CopyToDisk(backup, copy), static _ => true);
        // If a later step fails, the next start or request creates an empty file, which is restored in turn.
        var damaged = SetAside();
        if (backup is null) return (damaged, null);
        File.Move(Prepared, Path);
        return (damaged, time);
    }

    /// <summary>Renames the damaged file, and returns its new name.</summary>
    public string SetAside()
    {
        var now = SteadyTime.ReadMachine();
        while (File.Exists(NameOf(now, DamagedEnding))) now = now.AddSeconds(1);
        var damaged = NameOf(now, DamagedEnding);
        File.Move(Path, damaged);
        _known = damaged;
        // These logs belong to the damaged file. If they are left alone, SQLite deletes them when it opens the next one.
        foreach (var companion in new[] { "-wal", "-shm", "-journal" })
            if (File.Exists(Path + companion)) File.Move(Path + companion, damaged + companion, overwrite: true);
        return damaged;
    }

    /// <summary>Deletes damaged files that were renamed before some time.</summary>
    public void DeleteDamaged(DateTime before)
    {
        foreach (var (damaged, _) in Find($"{DamagedEnding}*").Where(file => file.Time < before))
        {
            File.Delete(damaged);
            // While a known file is missing, its drive counts as away.
            if (damaged == _known) _known = null;
        }
    }

    /// <summary>Fails if the drive is away, although the system could still keep the copy in memory.</summary>
    private static void CopyToDisk(string file, string copy)
    {
        Database.CopyTo(file, copy);
        using var written = File.Open(copy, FileMode.Open, FileAccess.Write);
        written.Flush(flushToDisk: true);
    }

    /// <summary>
    /// Keeps other servers from opening or replacing the file. They would go on with the renamed one, and their players would lose what they do. Windows
    /// doesn't rename open files.
    /// </summary>
    /// <exception cref="IOException">Another server uses the file.</exception>
    private FileStream? LockUnused()
    {
        if (!OperatingSystem.IsLinux()) return null;
        var file = File.Open(Path, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite);
        try
        {
            file.Lock(LockStart, LockLength);
            return file;
        }
        catch
        {
            file.Dispose();
            throw;
        }
    }

    /// <summary>The name of a copy until it is complete. The next copy replaces what was left there.</summary>
    private string Prepared => Path + ".partial";

    private string NameOf(DateTime time, string ending) => $"{Path}.{time.ToString(TimeFormat, CultureInfo.InvariantCulture)}{ending}";

    /// <summary>The backups, newest first. Those from the future come last, since it is unknown when they were made.</summary>
    public List<(string File, DateTime Time)> Backups() => Find(BackupEnding);

    /// <inheritdoc cref="Backups"/>
    private List<(string File, DateTime Time)> Find(string ending)
    {
        var now = SteadyTime.ReadMachine();
        return
        [
            .. from file in Directory.GetFiles(System.IO.Path.GetDirectoryName(Path)!, $"{System.IO.Path.GetFileName(Path)}.*{ending}", SimplePattern)
               let time = TimeOf(file)
               where time is not null
               orderby time > now, time descending
               select (file, time.Value),
        ];
    }

    /// <summary>Returns null for files that are no backups.</summary>
    private DateTime? TimeOf(string backup) =>
        DateTime.TryParseExact(backup[(Path.Length + 1)..].Split('.')[0], TimeFormat, CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var time) ? time : null;

    private static void MakePrivate(string file)
    {
        const UnixFileMode mode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        if (OperatingSystem.IsWindows())
        {
            // Other programs may be reading it.
            using var created = File.Open(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete);
            return;
        }
        using (File.Open(file, new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, UnixCreateMode = mode })) { }
        File.SetUnixFileMode(file, mode);
    }
}
