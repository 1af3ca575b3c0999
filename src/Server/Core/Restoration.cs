namespace QV.Server;

/// <summary>How a damaged database was replaced.</summary>
/// <param name="BackupTime">Null if there was no intact backup.</param>
internal sealed record Restoration(string DamagedFile, DateTime? BackupTime);
