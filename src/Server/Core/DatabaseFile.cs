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

    private DateTime? _lastBackup;

    public string Path { get; } = System.IO.Path.GetFullPath(path);

    /// <summary>Also true if the last backup is from the future, since the clock was ahead then.</summary>
    public bool IsBackupOlderThan(TimeSpan age) => (DateTime.UtcNow - (_lastBackup ??= Backups().FirstOrDefault().Time)).Duration() > age;

    /// <summary>Lets the next backup be made as soon as the newest file is old enough.</summary>
    public void ForgetLastBackup() => _lastBackup = null;

    public bool HasBackup(Func<string, bool> isIntact) => Backups().Exists(backup => isIntact(backup.File));

    public void Create()
    {
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(Path)!);
        MakePrivate(Path);
    }

    /// <param name="isIntact">Whether the copy can be used. Otherwise it is deleted, and older backups stay.</param>
    /// <param name="isUpdate">Whether another version is about to change the file. This backup is kept until the next such change.</param>
    /// <returns>Whether there is a new backup.</returns>
    public bool BackUp(Action<string> copyTo, Func<string, bool> isIntact, bool isUpdate = false)
    {
        var now = DateTime.UtcNow;
        _lastBackup = now;
        var partial = Path + ".partial";
        File.Delete(partial);
        MakePrivate(partial);
        copyTo(partial);
        if (!isIntact(partial))
        {
            File.Delete(partial);
            return false;
        }
        File.Move(partial, $"{Path}.{now.ToString(TimeFormat, CultureInfo.InvariantCulture)}{(isUpdate ? UpdateEnding : BackupEnding)}", overwrite: true);
        DeleteOldBackups();
        return true;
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

    /// <summary>Renames the damaged file, and puts a copy of the newest intact backup in its place.</summary>
    /// <param name="isUsable">Whether a backup is better than none, although some of its records are damaged.</param>
    /// <returns>The new name of the damaged file, and when the backup was made. There may be none.</returns>
    public (string DamagedFile, DateTime? BackupTime) Restore(Func<string, bool> isIntact, Func<string, bool> isUsable)
    {
        var damaged = $"{Path}.{DateTime.UtcNow.ToString(TimeFormat, CultureInfo.InvariantCulture)}{DamagedEnding}";
        // The write-ahead log belongs to the damaged file. It goes first, so that it is never left alone if the server is killed here.
        foreach (var companion in new[] { "-wal", "-shm" })
            if (File.Exists(Path + companion)) File.Move(Path + companion, damaged + companion, overwrite: true);
        File.Move(Path, damaged, overwrite: true);
        var backups = Backups();
        if (backups.Where(backup => isIntact(backup.File)).Concat(backups.Where(backup => isUsable(backup.File))).FirstOrDefault() is not ({ } file, var time))
            return (damaged, null);
        MakePrivate(Path);
        File.Copy(file, Path, overwrite: true);
        return (damaged, time);
    }

    /// <summary>The backups, newest first. Those from the future come last, since it is unknown when they were made.</summary>
    public List<(string File, DateTime Time)> Backups() => Find(BackupEnding);

    /// <inheritdoc cref="Backups"/>
    private List<(string File, DateTime Time)> Find(string ending)
    {
        var now = DateTime.UtcNow;
        return
        [
            .. from file in Directory.GetFiles(System.IO.Path.GetDirectoryName(Path)!, $"{System.IO.Path.GetFileName(Path)}.*{ending}")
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
            using var created = File.Open(file, FileMode.OpenOrCreate);
            return;
        }
        using (File.Open(file, new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, UnixCreateMode = mode })) { }
        File.SetUnixFileMode(file, mode);
    }
}
