using System.Globalization;

namespace QV.Server;

/// <summary>The file of a database with its backups, which lie beside it. Only the user who runs the server can read them.</summary>
internal sealed class DatabaseFile(string path)
{
    private const string TimeFormat = "yyyyMMdd-HHmmss", BackupEnding = ".backup";
    private const int BackupsKept = 10;

    private DateTime? _lastBackup;

    public string Path { get; } = System.IO.Path.GetFullPath(path);

    public bool IsBackupOlderThan(TimeSpan age) => DateTime.UtcNow - (_lastBackup ??= Backups().FirstOrDefault().Time) > age;

    public bool HasBackup(Func<string, bool> isIntact) => Backups().Exists(backup => isIntact(backup.File));

    public void Create()
    {
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(Path)!);
        MakePrivate(Path);
    }

    public void BackUp(Action<string> copyTo)
    {
        var now = DateTime.UtcNow;
        _lastBackup = now;
        var partial = Path + ".partial";
        File.Delete(partial);
        MakePrivate(partial);
        copyTo(partial);
        File.Move(partial, $"{Path}.{now.ToString(TimeFormat, CultureInfo.InvariantCulture)}{BackupEnding}", overwrite: true);
        foreach (var (old, _) in Backups().Skip(BackupsKept)) File.Delete(old);
    }

    /// <summary>Renames the damaged file, and puts a copy of the newest intact backup in its place.</summary>
    public Restoration Restore(Func<string, bool> isIntact)
    {
        var damaged = $"{Path}.{DateTime.UtcNow.ToString(TimeFormat, CultureInfo.InvariantCulture)}.damaged";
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

    /// <summary>The backups, newest first.</summary>
    private List<(string File, DateTime Time)> Backups() =>
    [
        .. from file in Directory.GetFiles(System.IO.Path.GetDirectoryName(Path)!, $"{System.IO.Path.GetFileName(Path)}.*{BackupEnding}")
           let time = file[(Path.Length + 1)..^BackupEnding.Length]
           where DateTime.TryParseExact(time, TimeFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out _)
           orderby time descending
           select (file, DateTime.SpecifyKind(DateTime.ParseExact(time, TimeFormat, CultureInfo.InvariantCulture), DateTimeKind.Utc)),
    ];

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
