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

    public bool HasBackup(Func<string, bool> isIntact) => Backups().Exists(backup => isIntact(backup.File));

    public void Create()
    {
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(Path)!);
        MakePrivate(Path);
    }

    /// <param name="isUpdate">Whether another version is about to change the file. This backup is kept until the next such change.</param>
    public void BackUp(Action<string> copyTo, bool isUpdate = false)
    {
        var now = DateTime.UtcNow;
        _lastBackup = now;
        var partial = Path + ".partial";
        File.Delete(partial);
        MakePrivate(partial);
        copyTo(partial);
        File.Move(partial, $"{Path}.{now.ToString(TimeFormat, CultureInfo.InvariantCulture)}{(isUpdate ? UpdateEnding : BackupEnding)}", overwrite: true);
        DeleteOldBackups(now);
    }

    /// <summary>
    /// Keeps the newest backups, the last one of each day of the week, and for some time damaged files and the backup from before the last update.
    /// </summary>
    private void DeleteOldBackups(DateTime now)
    {
        var backups = Backups().ToLookup(static backup => backup.File.EndsWith(UpdateEnding, StringComparison.Ordinal));
        var (updates, others) = (backups[true], backups[false]);
        var daily = others.Where(backup => backup.Time > now.AddDays(-DailyBackupsKept)).DistinctBy(static backup => backup.Time.Date);
        var oldest = now.AddDays(-DaysKept);
        var outdated = updates.Where((backup, index) => index > 0 || backup.Time < oldest).Concat(others.Skip(BackupsKept).Except(daily))
            .Concat(Find($"{DamagedEnding}*").Where(damaged => damaged.Time < oldest));
        foreach (var (old, _) in outdated) File.Delete(old);
    }

    /// <summary>Renames the damaged file, and puts a copy of the newest intact backup in its place.</summary>
    public Restoration Restore(Func<string, bool> isIntact)
    {
        var damaged = $"{Path}.{DateTime.UtcNow.ToString(TimeFormat, CultureInfo.InvariantCulture)}{DamagedEnding}";
        File.Move(Path, damaged, overwrite: true);
        // The write-ahead log belongs to the damaged file.
        foreach (var companion in new[] { "-wal", "-shm" })
            if (File.Exists(Path + companion)) File.Move(Path + companion, damaged + companion, overwrite: true);
        foreach (var (backup, time) in Backups())
        {
            if (!isIntact(backup)) continue;
            MakePrivate(Path);
            File.Copy(backup, Path, overwrite: true);
            return new(damaged, time);
        }
        return new(damaged, null);
    }

    /// <summary>The backups, newest first. Those from the future come last, since it is unknown when they were made.</summary>
    private List<(string File, DateTime Time)> Backups() => Find(BackupEnding);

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
