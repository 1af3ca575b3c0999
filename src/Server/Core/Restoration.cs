namespace QV.Server;

/// <summary>How damaged data was replaced.</summary>
/// <param name="IsWhole">Whether the whole file was replaced, not only some of its records.</param>
/// <param name="BackupTime">Null if there was no intact backup.</param>
internal sealed record Restoration(bool IsWhole, DateTime? BackupTime);
