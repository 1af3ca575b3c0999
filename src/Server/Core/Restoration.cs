namespace QV.Server;

/// <summary>How damaged data was replaced.</summary>
/// <param name="DamagedFile">Null if only a part was damaged.</param>
/// <param name="BackupTime">Null if there was no intact backup.</param>
internal sealed record Restoration(string? DamagedFile, DateTime? BackupTime);
